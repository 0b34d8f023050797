using System.Globalization;

namespace BriskJuJiJuRen.BriskJuJiJuRen;

public enum TTStateEnum
{
    Default,
    Walk,

    /// <summary>The last shot flies towards it.</summary>
    Die,
}

/// <summary>A giant walks to somebody and treads on them. Armour takes what hits it until it falls off.</summary>
public sealed class TaiTanController : Component
{
    public const string Walking = "走", Jumping = "跳", Crawling = "爬", Struck = "受击", Recoiling = "后起", Stomping = "踩踏", Pounding = "捶地", Lying = "趴";

    private const float Reach = 5, Girth = 20, Elbows = 5, GrowSeconds = 5, PlateSeconds = 8, HealthPerLevel = 100, BrokenArmour = -0.1f, PlateRadius = 3.3f;
    private const float FallSeconds = 0.7f, DustSize = 14, RestSeconds = 1.2f, SinkSeconds = 1.6f, Depth = -45;

    /// <summary>The ends of their names, which mark a hit on them shows, and how often.</summary>
    private static readonly (string[] Parts, int Mark, float Chance)[] Zones =
    [
        (["Head"], 0, 0.3f), (["UpperArm", "Forearm", "Hand"], 1, 0.2f), (["Thigh", "Calf"], 2, 0.2f),
    ];

    /// <summary>For each level; then that of this giant.</summary>
    public float BloodVolume = 200;

    public Animator animator = null!;

    /// <summary>Above 0 it wears armour, and this is what that still bears.</summary>
    public float kjBV = -1;

    /// <summary>They fly off when the armour breaks, or else when it comes down.</summary>
    public List<Transform> Plates = [];

    /// <summary>What flies where it is hit.</summary>
    public SceneObject penjian = null!;

    public Transform Head = null!;

    [field: NotStored] public float defultBV { get; private set; } = 1;
    [NotStored] public float bloodVolume = 1;
    [field: NotStored] public TTStateEnum StartEnum { get; private set; }
    [field: NotStored] public float moveSpeed { get; private set; }

    private Transform? target;

    private static LevelEnter Level => LevelEnter.Instance!;

    public bool IsDown => StartEnum == TTStateEnum.Die || bloodVolume < 0;

    public bool isWalk() => !IsDown && animator.StateName == Walking;

    public bool isMove()
    {
        if (IsDown) return false;
        moveSpeed = animator.StateName switch { Walking => 12, Jumping => 8, _ => 5 };
        return animator.StateName is Walking or Jumping or Crawling;
    }

    /// <summary>Stands still for the last shot.</summary>
    public void Freeze() => (StartEnum, animator.Speed) = (TTStateEnum.Die, 0);

    /// <param name="childObj">Where it was met.</param>
    /// <param name="target">A bullet, named after the harm it does, or a building.</param>
    public void OnCollider(SceneObject childObj, SceneObject target)
    {
        if (IsDown) return;
        if (target.Tag == Tags.Building && isWalk()) animator.Play(World.Dice.Chance(0.5f) ? Pounding : Stomping);
        if (target.Tag != Tags.Bullet) return;
        var harm = float.Parse(target.Name, CultureInfo.InvariantCulture);
        if (kjBV > 0)
        {
            kjBV -= harm;
            if (kjBV < 0) LoseArmour();
            else World.Sounds.Play("block");
            return;
        }

        bloodVolume -= harm;
        React(childObj.Name);
        OnDie();
    }

    public void OnDie()
    {
        if (bloodVolume >= 0) return;
        foreach (var zone in Object.GetAllBelow<TaiTanCollider>()) zone.Object.Destroy();
        Transform.KillTweens();
        Transform.SetParent(Transform.Parent!.Parent);
        animator.Speed = 1;
        Enabled = false;
        animator.Play(Lying);
        Object.Feel(Mood.Sad);
        World.Sounds.Play("collapse");
        CallLater(Thud, FallSeconds);
    }

    /// <summary>It has come down, and everybody feels it.</summary>
    private void Thud()
    {
        World.Effects.Play("dust", Transform.Position + new Vector3(0, 4, -12), DustSize);
        ThrowPlates();
        Level.gameCamera.Transform.Punch(new(0, -0.35f, 0), 0.35f, 4);
        foreach (var person in Level.XiaoRen) person.Object.Get<PeoPleController>()!.Hop();
        // It must not hide those who still come; the last one stays where it fell.
        if (Level.Giants.ChildCount > 0) Transform.MoveYTo(Depth, SinkSeconds).Ease(Ease.QuadIn).Delay(RestSeconds);
    }

    protected override void OnStart()
    {
        var size = World.Dice.Range(1f, 1.2f);
        BloodVolume = defultBV = bloodVolume = size * BloodVolume * Level.LevelId + Level.LevelId * HealthPerLevel;
        if (kjBV > 0) kjBV = defultBV / 2;
        Transform.LocalScale = new(0.01f);
        Transform.ScaleTo(size, GrowSeconds).Ease(Ease.QuintOut);
    }

    protected override void OnUpdate() => move();

    private void move()
    {
        var people = Level.XiaoRen;
        if (IsDown || people.ChildCount == 0) return;
        if (target == null) target = people[World.Dice.Range(0, people.ChildCount)];
        var way = (target.Position - Transform.Position) with { Y = 0 };
        if (way.Length() < Reach)
        {
            target.Object.Get<PeoPleController>()!.Die();
            return;
        }

        Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.Towards(way), Clock.Delta);
        if (!isMove()) return;
        Transform.Position += Transform.Forward * (moveSpeed * Clock.Delta);
        MakeRoom();
    }

    /// <summary>Two who want the same person come side by side, not one in the other.</summary>
    private void MakeRoom()
    {
        foreach (var other in Level.Giants)
        {
            var gap = (Transform.Position - other.Position) with { Y = 0 };
            if (gap.Length() is > 0 and < Girth) Transform.Position += Vector3.Normalize(gap) * (Elbows * Clock.Delta);
        }
    }

    private void LoseArmour()
    {
        kjBV = BrokenArmour;
        ThrowPlates();
        World.Sounds.Play("crash");
        if (isWalk()) animator.Play(Struck);
    }

    private void ThrowPlates()
    {
        foreach (var plate in Plates)
        {
            // The giant's motions go on moving a helmet, so what flies is a thing round it.
            var piece = World.Create(plate.Object.Name, Level.ObjectRoot);
            piece.Transform.Position = plate.Position;
            plate.SetParent(piece.Transform);
            piece.Tag = Tags.Building;
            piece.Add<SphereCollider>().Radius = PlateRadius;
            var away = (plate.Position - Transform.Position) with { Y = 0 };
            var body = piece.Add<Body3D>();
            body.Velocity = away * 3 + new Vector3(0, 9, 0);
            body.Spin = World.Dice.InSphere() * 400;
            piece.Destroy(PlateSeconds);
        }

        Plates.Clear();
    }

    private void React(string zone)
    {
        foreach (var (parts, mark, chance) in Zones)
        {
            // Whoever does not walk cannot be thrown back by a blow on the head.
            if (!parts.Any(part => zone.EndsWith(part, StringComparison.Ordinal)) || (mark == 0 && !isWalk()) || !World.Dice.Chance(chance)) continue;
            PlayingUIManage.Instance!.OnMingzhong(mark);
            World.Sounds.Play("hit hard");
            if (mark == 0) World.Device.Rumble(1, 0.1f);
            if (isWalk()) animator.Play(mark == 0 ? Recoiling : Struck);
        }
    }
}

/// <summary>A part of a giant that can be hit, named after its bone.</summary>
public sealed class TaiTanCollider : Component, ITriggerHooks
{
    public TaiTanController taiTan = null!;

    protected override void OnStart() => Object.Tag = Tags.Giant;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == Tags.Building) taiTan.OnCollider(Object, other.Object);
    }
}
