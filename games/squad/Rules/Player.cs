namespace DurOredOza;

/// <summary>The swarm: it runs and shoots while a finger holds it, and goes where the finger goes.</summary>
public sealed class Player : Component
{
    public const float Reach = 0.3f;

    private const int Most = 5;
    private const float PerFireRate = -0.0004f, PerDistance = 0.005f;

    private static readonly Vector3[] initThreeList = [new(0, 0.4f, 0), new(1, 0.4f, -0.3f), new(-1, 0.4f, -0.3f)];

    private static readonly Vector3[] initFiveList =
        [new(0, 0.4f, 0), new(0.75f, 0.4f, -0.3f), new(-0.75f, 0.4f, -0.3f), new(1.5f, 0.4f, -0.5f), new(-1.5f, 0.4f, -0.5f)];

    public int gunType = 1;
    public float moveSpeedZ = 7;

    /// <summary>Seconds from drop to drop, and how short and long they can be.</summary>
    public float shotSpeed = 0.4f;

    public Vector2 shotSpeedArea = new(0.1f, 0.4f);
    public float bulletSpeed = 20;

    /// <summary>How far a drop flies, and how short and far it can be.</summary>
    public float bulletDistance = 18;

    public Vector2 distanceArea = new(18, 40);

    /// <summary>So far the swarm goes to each side.</summary>
    public float border = 3.5f;

    /// <summary>1 or 3.</summary>
    public int bulletCount = 1;

    /// <summary>Units of the lane for each that the finger goes over it.</summary>
    public float multiX = 1.5f;

    /// <summary>Louder with each member.</summary>
    public SoundSource Hum = null!;

    private float currShotSpeed = 0.4f;

    public List<Gun> Members { get; } = [];

    public MoveDirection currMoveDir { get; private set; }

    private static DurOredOzaLevelEnter Level => DurOredOzaLevelEnter.Ins;

    /// <summary>Where each stands when there are so many.</summary>
    public static ReadOnlySpan<Vector3> PlacesOf(int members) => members < 4 ? initThreeList : initFiveList;

    /// <summary>A finger came, went on, or left.</summary>
    /// <param name="way">How far it went over the lane.</param>
    public void DragOver(MoveDirection direction, float way = 0)
    {
        if (!Level.IsOn) return;
        Level.HideStartTips();
        if (currMoveDir == MoveDirection.NONE && direction != MoveDirection.NONE) Play("run", 0.85f);
        if (currMoveDir != MoveDirection.NONE && direction == MoveDirection.NONE) Play("idle", 1);
        currMoveDir = direction;
        if (direction is not (MoveDirection.LEFT or MoveDirection.RIGHT)) return;
        var place = Transform.LocalPosition;
        Transform.LocalPosition = place with { X = Math.Clamp(place.X + way * multiX, -border, border) };
    }

    /// <summary>One of them has run into a cube or a roller.</summary>
    /// <param name="left">What one would still have had to shoot.</param>
    public void Lose(Gun member, int left)
    {
        if (!Level.IsOn) return;
        World.Effects.Play("splash", member.Transform.Position + new Vector3(0, 0.3f, 0.4f));
        World.Sounds.Play("splash");
        member.Object.Feel(Mood.Sad);
        if (Members.Count > 1)
        {
            Members.Remove(member);
            member.Stick();
            Tune();
            return;
        }

        Stand();
        member.ChangeAnimator("sad", 1);
        Level.GameFail(left);
    }

    /// <summary>They have come through a gate, or found something.</summary>
    public void ColliderOver(ColliderType type, int num)
    {
        if (!Level.IsOn) return;
        switch (type)
        {
            case ColliderType.GUN:
                World.Sounds.Play("snap");
                gunType = num;
                foreach (var member in Members) member.ChangeGun(num);
                break;
            case ColliderType.DISTANCE:
                bulletDistance = Math.Clamp(bulletDistance + num * PerDistance, distanceArea.X, distanceArea.Y);
                break;
            case ColliderType.FIRERATE:
                shotSpeed = Math.Clamp(shotSpeed + num * PerFireRate, shotSpeedArea.X, shotSpeedArea.Y);
                break;
            case ColliderType.PEOPLE:
                if (Members.Count >= Most) break;
                var next = Level.InitPeople();
                Members.Add(next);
                next.ChangeGun(gunType);
                next.ChangeAnimator("run", 0.85f);
                next.Transform.PunchScale(new(0.4f), 0.4f);
                ResetPeoplePosition();
                Tune();
                break;
            case ColliderType.TRIPLE:
                bulletCount = 3;
                break;
            case ColliderType.END:
                Stand();
                break;
        }
    }

    public void ResetPeoplePosition()
    {
        var places = PlacesOf(Members.Count);
        for (var i = 0; i < Members.Count; i++) Members[i].Transform.LocalPosition = places[i];
    }

    protected override void OnCreate() => Object.CollectBelow(Members, false);

    protected override void OnStart()
    {
        foreach (var member in Members) member.ChangeGun(gunType);
        Tune();
    }

    protected override void OnUpdate()
    {
        if (currMoveDir == MoveDirection.NONE || !Level.IsOn) return;
        currShotSpeed -= Clock.Delta;
        if (currShotSpeed <= 0)
        {
            foreach (var member in Members) member.Shoot(bulletSpeed, bulletDistance, bulletCount);
            World.Sounds.Play("slurp", 0.25f);
            // Not begun anew: at a tenth of a second that would cost every seventh drop.
            currShotSpeed += shotSpeed;
        }

        Transform.LocalPosition += new Vector3(0, 0, moveSpeedZ * Clock.Delta);
        for (var i = Level.Things.Count - 1; i >= 0 && i < Level.Things.Count; i--) Level.Things[i].Touch(this);
        for (var i = Level.Cubes.Count - 1; i >= 0 && Level.IsOn; i--) Level.Cubes[i].Touch(this);
    }

    private void Stand()
    {
        currMoveDir = MoveDirection.NONE;
        Play("idle", 1);
    }

    private void Play(string motion, float speed)
    {
        foreach (var member in Members) member.ChangeAnimator(motion, speed);
    }

    private void Tune() => Hum.Volume = 0.08f * Members.Count;
}

/// <summary>The lane under a finger: holding runs, drawing steers.</summary>
public sealed class MoveControl : Component, IPointerDown, IPointerUp, IPrepareDrag, IDrag
{
    public Player Swarm = null!;

    public void OnPointerDown(PointerEvent pointer) => Swarm.DragOver(MoveDirection.STRAIGHT);

    public void OnPointerUp(PointerEvent pointer) => Swarm.DragOver(MoveDirection.NONE);

    public void OnPrepareDrag(PointerEvent pointer) => pointer.UsesThreshold = false;

    public void OnDrag(PointerEvent pointer)
    {
        var way = OnLane(pointer.Position) - OnLane(pointer.Position - pointer.Movement);
        if (way != 0) Swarm.DragOver(way > 0 ? MoveDirection.RIGHT : MoveDirection.LEFT, way);
    }

    private float OnLane(Vector2 point)
    {
        var eye = World.MainCamera!;
        return eye.ScreenToWorld(new(point, eye.WorldToScreen(Swarm.Transform.Position).Z)).X;
    }
}
