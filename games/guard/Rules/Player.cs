using System.Collections;
using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>How the character leaves the round.</summary>
public enum DeathType
{
    /// <summary>Something fell on him.</summary>
    Cry,

    /// <summary>He falls off the stage.</summary>
    Fall,

    /// <summary>Black with soot.</summary>
    Bomb,
}

/// <summary>The one who must be protected.</summary>
public sealed class Player : QuibMono
{
    private const float Hop = 6;
    private const float Flicker = 0.3f;
    private static readonly Color[] Soot = [Color.White, new(0.3f, 0.27f, 0.36f)];

    public ClipPlayer? ani;

    /// <summary>Shines on whoever has been saved.</summary>
    public SceneObject? spotlight;

    public bool IsDead { get; private set; }

    /// <summary>What became of him, once he is out.</summary>
    public DeathType deathType { get; private set; }

    private ShieldGameMgr Game => Root.Any<ShieldGameMgr>()!;

    /// <summary>Something hits him. False if he is already out, or the round is over.</summary>
    public bool Hurt(DeathType type)
    {
        if (IsDead || !Game.IsShowing) return false;
        Death(type);
        return true;
    }

    public void Death(DeathType type)
    {
        (IsDead, deathType) = (true, type);
        if (type == DeathType.Fall)
        {
            Get<Collider2D>()!.IsTrigger = true;
            Get<Body2D>()!.Velocity = new(0, Hop, 0);
        }

        if (type == DeathType.Bomb) StartRoutine(Smoulder());
        ani!.Play(type == DeathType.Cry ? "sad" : "fall", 0.1f);
        Game.Lose();
    }

    public void FailGame() => Object.Feel(Mood.Sad);

    public void SuccessGame()
    {
        ani!.Play("cheer", 0.15f);
        if (spotlight != null) spotlight.SetActive(true);
        Object.Feel(Mood.Grin);
    }

    protected override void OnCreate()
    {
        Object.Layer = LayerUtily.PlayerLayer;
        Object.Feel(Mood.Scared);
    }

    private IEnumerator Smoulder()
    {
        var parts = Object.GetAllBelow<MeshRenderer>().ToArray();
        for (var i = 1; ; i = 1 - i)
        {
            foreach (var part in parts) part.Values.Set("_Color", Soot[i]);
            yield return Flicker;
        }
    }
}
