using static Kesh.MiniGameBase.MiniVibration;

namespace InkCarts;

/// <summary>A piece of a chariot: what it touches when the fight begins stays glued to it.</summary>
public abstract class BaseNode : Component
{
    public readonly List<BaseNode> conList = [];
    [NotStored] public bool isCheck;

    /// <summary>How heavy it is, and so where the middle of a chariot lies.</summary>
    public float mass = 2;

    public void LetGo()
    {
        foreach (var node in conList) node.conList.Remove(this);
        conList.Clear();
    }

    /// <summary>All that hang together with this one, itself first.</summary>
    public List<BaseNode> GetBaseNodeNum()
    {
        List<BaseNode> found = [this];
        isCheck = true;
        for (var i = 0; i < found.Count; i++)
            foreach (var next in found[i].conList)
            {
                if (next.isCheck) continue;
                next.isCheck = true;
                found.Add(next);
            }

        foreach (var node in found) node.isCheck = false;
        return found;
    }
}

/// <summary>A ready part. It is pale until a line has touched it; only then it will hold.</summary>
public class BaseItem : BaseNode
{
    /// <summary>Of whatever is touched.</summary>
    public static readonly Color Green = new(0, 1, 0);

    private static readonly Color Pale = Color.White.Fade(0.45f);

    public List<MeshRenderer> HighLightNode = [];

    [NotStored] public bool isset;

    public void SetNodeColor(Color color)
    {
        if (HighLightNode.Count == 0) return;
        var isTouched = color == Green;
        if (isTouched && isset) return;
        foreach (var part in HighLightNode) part.Values.Set("_Color", isTouched ? Color.White : Pale);
        if (!isTouched) return;
        isset = true;
        AudioManager.instance!.PlayAudio(AudioType.bo, false);
        Transform.PunchScale(new(0.1f), 0.3f);
    }

    public void HideHighLight()
    {
        foreach (var part in HighLightNode) part.Values.Set("_Color", Color.White);
    }

    protected override void OnCreate() => isset = HighLightNode.Count == 0;
}

/// <summary>A bead of ink.</summary>
public sealed class ItemBehaviour : BaseNode
{
    private const int Sound = 100;

    private MeshRenderer[] shown = [];

    [field: NotStored] public int HP { get; set; } = Sound;

    /// <summary>Speeds of what hits and of what is hit.</summary>
    public static int DamageOf(float one, float other) => ((int)one + (int)other) * 10;

    public void Hit(float one, float other)
    {
        PlayPreset(PresetType.Selection);
        HP -= DamageOf(one, other);
        if (shown.Length == 0) shown = Object.GetAllBelow<MeshRenderer>();
        foreach (var part in shown) part.Values.Set("_EmissionColor", Color.White * (0.7f * (1 - Math.Clamp(HP / (float)Sound, 0, 1))));
        if (HP < 1) Break();
    }

    /// <summary>Its own, as long as nothing has hit it.</summary>
    public Color GetOClolor() => Object.GetBelow<MeshRenderer>()!.Material!.Color;

    /// <summary>Chips are left of it.</summary>
    public void Break()
    {
        var fight = GameManager._gameManager!;
        var chips = World.Instantiate(fight.suiPrefab, Transform.Position, parent: fight.AllprefabsParent);
        chips.SetActive(true);
        foreach (var chip in chips.Transform)
        {
            foreach (var part in chip.Object.GetAllBelow<MeshRenderer>(true)) part.Mesh = Object.GetBelow<MeshRenderer>()!.Mesh;
            var way = World.Dice.OnSphere();
            chip.Get<Body3D>()!.Velocity = new(way.X, 1.5f + 2 * MathF.Abs(way.Y), 2 * way.Z);
            chip.ScaleTo(0, 1).Delay(5);
        }

        chips.Destroy(7);
        AudioManager.instance!.PlayAudio(AudioType.crash, false);
        World.Effects.Play("burst", Transform.Position, 0.25f);
        Death();
    }

    public void Death()
    {
        var fight = GameManager._gameManager!;
        var chariot = fight.ChariotOf(this);
        var layer = Object.Layer;
        LetGo();
        fight.BallCrash(layer);
        chariot.RemoveItem(this);
        Object.Destroy();
        Object.SetActive(false);
        chariot.Regroup();
    }
}

public sealed class WheelController : BaseItem, IContactHooks
{
    /// <summary>It has touched the ground in this fight.</summary>
    [NotStored] public bool isStart;

    /// <summary>It drives nobody any more.</summary>
    [field: NotStored] public bool isDeath { get; private set; }

    public void SetDeath(bool value) => isDeath = value;

    /// <summary>True as long as it drives and a chain of beads leads to the rider.</summary>
    public bool JudgeDeath() => !isDeath && JudgeBaseNode(this);

    /// <summary>Whether a piece hangs together with the rider.</summary>
    public bool JudgeBaseNode(BaseNode node) => node.GetBaseNodeNum().Exists(static other => other is RoleController);

    public List<BaseNode> GetAllItemNum() => isDeath ? [this] : GetBaseNodeNum();

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (GameManager._gameManager is { state: GameState.Battle } && contact.Other.Object.Tag == RoleController.Ground) isStart = true;
    }

    protected override void OnStart() => GameManager._gameManager!.AddWheel(this);
}

/// <summary>A weapon, or what else reaches out. One that is not free hangs on its mount by a joint of its own, and swings.</summary>
public sealed class ArmController : BaseItem
{
    public bool IsFree = true;

    /// <summary>What it swings on.</summary>
    public BaseNode? mount;

    /// <summary>What held it may have become part of another body.</summary>
    public void Rejoin()
    {
        if (IsFree || mount == null || mount.GetAbove<Body3D>() is not { } body) return;
        if (Get<HingeJoint>() is { } joint)
        {
            if (joint.Other != body) joint.Other = body;
            return;
        }

        Get<Body3D>()!.Kind = BodyKind.Dynamic;
        (joint = Object.Add<HingeJoint>()).Axis = Vector3.UnitX;
        joint.Other = body;
    }

    protected override void OnStart()
    {
        if (!IsFree) GameManager._gameManager!.AddArm(this);
    }
}
