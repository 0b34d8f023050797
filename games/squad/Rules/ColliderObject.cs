/*
 * Lets the things on the lane act on the swarm and tells the rest of the game through EventMgr. A
 * thing enters the level when enabled and leaves it when disabled, except that a gun inside a cube
 * stays out until Free. Touch looks for the first member in reach and hands it to Take, which
 * sends the message and removes what was taken. Castle works apart from this and only watches how
 * near the swarm is.
 */
namespace DurOredOza;

/// <summary>Gates, guns that lie on the lane, rollers, and the finish: each works once.</summary>
public sealed class ColliderObject : Component
{
    /// <summary>
    /// GateWidth and Depth are measured from the middle to each side, so a gate is 3.6 wide.
    /// </summary>
    private const float GateWidth = 1.8f, Depth = 0.5f, Pop = 2.9f;

    public ColliderType colliderType = ColliderType.GUN;

    /// <summary>What a gate adds, or which gun it is.</summary>
    public int num = 1;

    /// <summary>Goes with it: of two gates one can take one.</summary>
    public ColliderObject? bindObject;

    public TextRenderer? Number;

    private bool hasCollider;

    public void Touch(Player swarm)
    {
        if (hasCollider) return;
        // A roller's own Transform isn't where the roll is, so its place comes from the wheel.
        var place = colliderType == ColliderType.WHEEL ? Get<Wheel>()!.moveObject.Position : Transform.Position;
        if (colliderType == ColliderType.END)
        {
            if (swarm.Transform.Position.Z < place.Z + Depth) return;
            hasCollider = true;
            EventMgr.Send(EventEnum.ColliderOver, ColliderType.END, Object);
            return;
        }

        var half = colliderType is ColliderType.WHEEL or ColliderType.GUN or ColliderType.CUBE ? 1 + Player.Reach : GateWidth;
        foreach (var member in swarm.Members)
        {
            // Height is left out, so a freed gun can be taken while it is still in the air.
            var away = member.Transform.Position - place;
            if (MathF.Abs(away.X) > half || MathF.Abs(away.Z) > Depth + Player.Reach) continue;
            // Set before Take sends its message, so a listener that leads back here finds the
            // thing used.
            hasCollider = true;
            Take(member);
            // Leaves the loop at once, as a listener that changes Members would break the walk
            // through them.
            return;
        }
    }

    /// <summary>The cube round a gun is broken: it turns once in the light, and comes down to be taken.</summary>
    public void Free()
    {
        var level = DurOredOzaLevelEnter.Ins;
        // It leaves the cube so as not to go with it, and is entered by hand because OnEnable
        // passed it over while a NumerCube was above.
        Transform.SetParent(level.Transform);
        level.Enter(this);
        var place = Transform.Position;
        Transform.Position = place with { Y = Pop };
        // Undoes the 0.55 it was given inside the cube.
        Transform.LocalScale = Vector3.One;
        this.Sequence().Append(Transform.SpinBy(new(0, 360, 0), 0.7f)).Append(Transform.MoveYTo(0.9f, 0.3f).Ease(Ease.BounceOut));
        level.Shine(place with { Y = Pop, Z = place.Z + 2 });
        World.Effects.Play("burst", place with { Y = Pop }, 2);
        World.Sounds.Play("power up");
    }

    /// <summary>Nobody can take what is inside a cube.</summary>
    protected override void OnEnable()
    {
        if (Object.GetAbove<NumerCube>() == null) DurOredOzaLevelEnter.Ins.Enter(this);
    }

    protected override void OnDisable()
    {
        // The level can be gone before its things are, so Ins is asked only while there is one.
        if (DurOredOzaLevelEnter.IsInitialized) DurOredOzaLevelEnter.Ins.Leave(this);
    }

    protected override void OnStart()
    {
        // A minus comes with the number itself, so only the plus is added: 500 gives +500, and
        // -1000 stays as it is.
        if (Number != null && colliderType is ColliderType.DISTANCE or ColliderType.FIRERATE) Number!.Text = num > 0 ? $"+{num}" : $"{num}";
    }

    /// <summary>
    /// What goes with the message depends on the type: the member's object for a cube or roller,
    /// num for gates and guns. A roller stays on the lane, used up, while the others are removed.
    /// </summary>
    private void Take(Gun member)
    {
        if (colliderType is ColliderType.CUBE or ColliderType.WHEEL)
        {
            DurOredOzaLevelEnter.Ins.Roll();
            EventMgr.Send(EventEnum.ColliderOver, colliderType, member.Object);
            return;
        }

        var level = DurOredOzaLevelEnter.Ins;
        var place = Transform.Position;
        if (colliderType != ColliderType.GUN) level.InitPass(place.X, place.Y + 1.5f, place.Z, num > 0);
        EventMgr.Send(EventEnum.ColliderOver, colliderType, num);
        if (bindObject != null) level.Remove(bindObject);
        level.Remove(this);
    }
}

/// <summary>At the end of the lane. It opens when they come near.</summary>
public sealed class Castle : Component
{
    /// <summary>
    /// The finish lies 7 before the castle, so the doors begin to open 9 before the line.
    /// </summary>
    private const float Near = 16, Opens = 0.8f;

    [field: NotStored] public bool IsOpen { get; private set; }

    public static Castle? Ins => Only<Castle>.Instance;

    public void PlayAnimation()
    {
        // OnUpdate calls this again and again once the swarm is near, and IsOpen lets only the
        // first call through.
        if (IsOpen) return;
        IsOpen = true;
        Transform.FindDeep("left door")!.LocalTurnTo(Rotation.FromEuler(0, -100, 0), Opens).Ease(Ease.BackOut);
        Transform.FindDeep("right door")!.LocalTurnTo(Rotation.FromEuler(0, 100, 0), Opens).Ease(Ease.BackOut);
        World.Sounds.Play("door");
    }

    protected override void OnCreate() => Only<Castle>.Instance = this;

    protected override void OnUpdate()
    {
        if (DurOredOzaLevelEnter.Ins.player.Transform.Position.Z > Transform.Position.Z - Near) PlayAnimation();
    }
}
