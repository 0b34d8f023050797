namespace DurOredOza;

/// <summary>The swarm: it runs and shoots while a finger holds it, and goes where the finger goes.</summary>
public sealed class Player : Component
{
    /// <summary>How far one of them reaches forward, and to its side: who only brushes a cube goes on.</summary>
    public const float Reach = 0.3f, Side = 0.1f;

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
    /// <param name="args">Its direction; for a drag also where it is on the screen, and where it was.</param>
    public object? DragOver(object[] args)
    {
        var direction = (MoveDirection)args[0];
        Level.HideStartTips();
        if (currMoveDir == MoveDirection.NONE && direction != MoveDirection.NONE) Play("run", 0.85f);
        if (currMoveDir != MoveDirection.NONE && direction == MoveDirection.NONE) Play("idle", 1);
        currMoveDir = direction;
        if (direction is not (MoveDirection.LEFT or MoveDirection.RIGHT)) return null;
        var eye = Level.cameras.Get<Camera>()!;
        var place = Transform.LocalPosition;
        var depth = eye.WorldToScreen(Transform.Position).Z;
        var way = eye.ScreenToWorld(new((Vector2)args[1], depth)).X - eye.ScreenToWorld(new((Vector2)args[2], depth)).X;
        Transform.LocalPosition = place with { X = Math.Clamp(place.X + way * multiX, -border, border) };
        return null;
    }

    /// <summary>One of them has run into a cube or a roller.</summary>
    private void Lose(Gun member)
    {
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
        Level.GameFail();
    }

    /// <summary>They have come through a gate, or found or met something.</summary>
    /// <param name="args">What it was; then whom of them it has met, the finish itself, or the number that it has.</param>
    public object? ColliderOver(object[] args)
    {
        var num = args[1] as int? ?? 0;
        switch ((ColliderType)args[0])
        {
            case ColliderType.CUBE or ColliderType.WHEEL:
                Lose(((SceneObject)args[1]).Get<Gun>()!);
                break;
            case ColliderType.GUN:
                SoundManager.Ins.PlaySoundByType(SoundType.Gun);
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
                var end = ((SceneObject)args[1]).Transform.Position;
                Level.GameSuccess(end.X, end.Y, end.Z);
                break;
        }

        return null;
    }

    public void ResetPeoplePosition()
    {
        var places = PlacesOf(Members.Count);
        for (var i = 0; i < Members.Count; i++) Members[i].Transform.LocalPosition = places[i];
    }

    protected override void OnCreate() => Object.CollectBelow(Members, false);

    protected override void OnStart()
    {
        EventMgr.RegisterEvent(nameof(EventEnum.ColliderOver), ColliderOver);
        EventMgr.RegisterEvent(nameof(EventEnum.DragOver), DragOver);
        foreach (var member in Members) member.ChangeGun(gunType);
        Tune();
    }

    /// <summary>Nobody would hear the finger go.</summary>
    protected override void OnDisable()
    {
        if (currMoveDir != MoveDirection.NONE && !Object.IsDestroyed) Stand();
    }

    protected override void OnUpdate()
    {
        if (!Level.IsOn) return;
        if (currMoveDir != MoveDirection.NONE) Run();
        // Some of it comes to those who stand.
        for (var i = Level.Things.Count - 1; i >= 0 && i < Level.Things.Count; i--) Level.Things[i].Touch(this);
        for (var i = Level.Cubes.Count - 1; i >= 0 && i < Level.Cubes.Count && Level.IsOn; i--) Level.Cubes[i].Touch(this);
    }

    private void Run()
    {
        currShotSpeed -= Clock.Delta;
        if (currShotSpeed <= 0)
        {
            foreach (var member in Members) member.Shoot(bulletSpeed, bulletDistance, bulletCount);
            World.Sounds.Play("slurp", 0.25f);
            // Not begun anew: at a tenth of a second that would cost every seventh drop.
            currShotSpeed += shotSpeed;
        }

        Transform.LocalPosition += new Vector3(0, 0, moveSpeedZ * Clock.Delta);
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
    private Vector2 startPos;

    public void OnPointerDown(PointerEvent pointer)
    {
        EventMgr.Send(EventEnum.DragOver, MoveDirection.STRAIGHT);
        startPos = pointer.Position;
    }

    public void OnPointerUp(PointerEvent pointer) => EventMgr.Send(EventEnum.DragOver, MoveDirection.NONE);

    public void OnPrepareDrag(PointerEvent pointer) => pointer.UsesThreshold = false;

    public void OnDrag(PointerEvent pointer)
    {
        if (pointer.Position == startPos) return;
        EventMgr.Send(EventEnum.DragOver, pointer.Position.X > startPos.X ? MoveDirection.RIGHT : MoveDirection.LEFT, pointer.Position, startPos);
        startPos = pointer.Position;
    }
}
