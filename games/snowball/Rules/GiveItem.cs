namespace ZizuVere;

/// <summary>A way that somebody builds with snow, from its near end on. What is built stays.</summary>
public abstract class GiveItem : Component
{
    private const float SnowForLength = 1.5f, Paleness = 0.5f, Flat = 0.12f, RiseTime = 0.18f;

    public PlayerColor itemColor;
    public float thisItemLenth;

    /// <summary>Its blocks, the nearest first. They lie pale until they are built.</summary>
    public List<Transform> louTis = [];

    private int built;
    private float currentRemainNum;

    public float needNum => SnowForLength * thisItemLenth;

    /// <summary>Snow that it still needs.</summary>
    public float CurrentRemainNum
    {
        get => currentRemainNum;
        set
        {
            // The last block closes the way.
            currentRemainNum = value < needNum / louTis.Count * 0.25f ? 0 : value;
            OpenSceneObject();
        }
    }

    public float BuiltLength => thisItemLenth * (1 - CurrentRemainNum / needNum);

    public bool IsDone => CurrentRemainNum <= 0;

    /// <summary>One slides back on it without snow.</summary>
    public virtual bool IsSteep => false;

    /// <summary>One stands on the ball there, and it melts.</summary>
    public virtual bool IsHot => false;

    protected override void OnCreate() => currentRemainNum = needNum;

    /// <summary>Blocks are as good as they are long.</summary>
    public void OpenSceneObject()
    {
        for (var all = (int)MathF.Ceiling(BuiltLength / thisItemLenth * louTis.Count - 0.01f); built < all; built++)
        {
            var block = louTis[built];
            foreach (var part in block.Object.GetAllBelow<MeshRenderer>(true))
                part.Values.Set("_Color", part.Object.Name == "edge" ? GameColors.Of(itemColor) : Color.White);
            block.ScaleTo(block.LocalScale with { Y = 1 }, RiseTime).Ease(Ease.BackOut);
            World.Effects.Play("snow", block.Position + new Vector3(0, 0.5f, 0), 0.4f);
            World.Sounds.Play("snow crunch", 0.7f);
        }
    }

    /// <summary>How a block looks that is not there yet.</summary>
    public static void Fade(SceneObject block, PlayerColor color)
    {
        foreach (var part in block.GetAllBelow<MeshRenderer>(true)) part.Values.Set("_Color", Color.Lerp(GameColors.Of(color), Color.White, Paleness));
        block.Transform.LocalScale = block.Transform.LocalScale with { Y = Flat };
    }
}

/// <summary>Stairs over a brook.</summary>
public sealed class LouTi : GiveItem;

public sealed class ShangPoGiveItem : GiveItem
{
    public override bool IsSteep => true;
}

/// <summary>A narrow pole.</summary>
public sealed class GangGanGiveItem : GiveItem;

/// <summary>Floes.</summary>
public sealed class WaterGiveItem : GiveItem;

public sealed class YanJiang : GiveItem
{
    public override bool IsHot => true;
}

public static class GameColors
{
    public static Color Of(PlayerColor color) =>
        Color.Rgb(color switch { PlayerColor.blue => 0x2F86F0, PlayerColor.purple => 0x7A58D1, PlayerColor.red => 0xE8473F, _ => 0x2CC295 });
}
