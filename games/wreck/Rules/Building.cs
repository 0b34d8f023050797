/*
 * Breaks a building into its pieces and decides when enough of it is down. BuilderBroken gives
 * each rendered part a Debris, then listens to the rope and to contacts: the rope breaks pieces at
 * once, contacts put them in a queue that OnUpdate empties in batches. Debris reports back through
 * Forget and completeNumber, and Builder compares that with fragmentNumber for the progress bar
 * and the win. Rope and contacts count only in GameState.MoveCar and after startBreakTime.
 */
using System.Collections;

namespace RopeWrecker;

/// <summary>A building that breaks: by the rope that presses on it, by what it falls on, and by the hook.</summary>
public sealed class BuilderBroken : Component, IContactHooks
{
    private const float Neighbours = 1.2f, SettlingSeconds = 0.1f, TouchingDistance = 0.8f;
    private const float LeastStretch = 1.01f, FallingStretch = 1.05f;

    /// <summary>Degrees to which the rope bends it before it breaks, and how it trembles there.</summary>
    private const float MostLean = 7, Tremor = 0.6f;

    /// <summary>All that keeps it from falling, but not its height.</summary>
    private const Axes Falling = Axes.MoveX | Axes.MoveZ | Axes.Turn;

    /// <summary>All pieces, with the push that the rope has given each so far.</summary>
    private readonly Dictionary<Debris, float> hadAddForce = [];

    private readonly List<Debris> willBreakDebris = [];
    private readonly List<Debris> childrenDebris = [];
    private HookController hookController = null!;
    private float currentbreakTime;
    private float time;
    private float minDestroyForceGround;
    private float lean;
    private Quaternion upright;

    public float destroyForceRope = 0.2f, destroyForceGround = 0.5f, destroyForceDebris = 0.1f;
    public Body3D myRigidbody = null!;
    public Builder builder = null!;

    /// <summary>Seconds between the pieces that wait to break.</summary>
    public float breakInterTime = 0.05f;

    /// <summary>Of the ground.</summary>
    public string planeName = "Plane";

    /// <summary>
    /// Broken pieces stay in it, so the shares for the bar, the win and the stars have a fixed
    /// base. It is 0 until OnStart has run.
    /// </summary>
    public int fragmentNumber => hadAddForce.Count;

    private static GameManager Game => GameManager.Instance!;

    public void RegisterWillBreakDebris(Debris piece)
    {
        if (!willBreakDebris.Contains(piece)) willBreakDebris.Add(piece);
    }

    /// <summary>It has left the building.</summary>
    public void Forget(Debris piece) => childrenDebris.Remove(piece);

    /// <summary>
    /// A piece breaks when its pushes add up to more than ten times destroyForceRope. With 0.2 that
    /// is 2: contacts of 0.5 break it at the fifth, since the fourth only reaches 2. Contacts
    /// weaker than 0.2 add nothing.
    /// </summary>
    public void OnRopeCollider(IReadOnlyList<RopeTouch> contacts)
    {
        if (Game.currentGameState != GameState.MoveCar) return;
        if (hookController.GetTheStretchOfTheRope() <= LeastStretch || Game.dragTime < Game.startBreakTime) return;
        foreach (var contact in contacts)
        {
            if (contact.Distance >= TouchingDistance || contact.Impulse < destroyForceRope) continue;
            if (contact.Collider.Get<Debris>() is not { weakness: not Weakness.Neighbours } piece || !hadAddForce.ContainsKey(piece)) continue;
            if ((hadAddForce[piece] += contact.Impulse) <= 10 * destroyForceRope || piece.hadBreak) continue;
            // CompleteBreak doubles this and cuts it to a length of 5, so it is mostly the
            // direction that counts: an impulse of 0.5 at distance 0.2 already gives 400.
            piece.force = -contact.Normal * (1 - contact.Distance) * (contact.Impulse * 1000);
            piece.CompleteBreak();
            LetFall();
        }
    }

    public void OnContactStay(Contact contact)
    {
        if (builder.completeNumber < 2 || Game.currentGameState != GameState.MoveCar || Game.dragTime < Game.startBreakTime) return;
        if (hookController.GetTheStretchOfTheRope() <= FallingStretch) return;
        if (contact.Impulse <= (contact.OtherObject.Name == planeName ? destroyForceGround : destroyForceDebris)) return;
        // Break only puts the piece in the queue. CompleteBreak would take it out of
        // childrenDebris through Forget, and changing the list inside this loop throws.
        foreach (var piece in childrenDebris)
        {
            var distance = Vector3.Distance(piece.Middle, contact.Point);
            if (distance < 1) piece.Break(contact.Normal * (contact.Impulse * (1 - distance) / 10));
        }

        LetFall();
    }

    public void OnContactEnter(Contact contact) => OnContactStay(contact);

    protected override void OnStart()
    {
        hookController = VintryToolKit.Below<HookController>(VintryToolKit.GetCurrentLevel<LevelEnter>()!.Object);
        minDestroyForceGround = destroyForceGround;
        // The ground needs three times the impulse at first, 1.5 instead of 0.5. OnUpdate takes
        // off one a second, so after about a second it is back.
        destroyForceGround *= 3;
        foreach (var part in Object.GetAllBelow<MeshRenderer>(true))
        {
            part.Object.Layer = LevelBehaviour.BuildingLayer;
            part.Object.GetOrAdd<BoxCollider>();
            if (part.Object.Get<Debris>() is not { } made) (made = part.Object.Add<Debris>()).builder = builder;
            childrenDebris.Add(made);
        }

        // Only now does every part have its Debris, and a group keeps the list that it finds in
        // Init.
        foreach (var group in Object.GetAllBelow<BigDebris>(true)) group.Init();
        var all = Object.GetAllBelow<Debris>(true);
        foreach (var piece in all)
        {
            hadAddForce[piece] = 0;
            // One-sided for pieces with calculateNearList off: they have neighbours, but are not
            // in the list of any other.
            piece.nearList.AddRange(all.Where(other => other != piece && other is { hadBreak: false, calculateNearList: true }
                && Vector3.Distance(piece.Middle, other.Middle) < Neighbours));
        }

        hookController.ropeActor.Touched += OnRopeCollider;
        myRigidbody.Kind = BodyKind.Dynamic;
        myRigidbody.Frozen = Axes.None;
    }

    protected override void OnUpdate()
    {
        currentbreakTime += Clock.Delta;
        if (currentbreakTime >= breakInterTime)
        {
            currentbreakTime = 0;
            // A batch is a thirtieth of all pieces, but at least ten: 90 pieces give 10, 600 give
            // 20. The range makes a new list, so removing from the old one doesn't disturb the
            // loop.
            foreach (var piece in willBreakDebris[..Math.Min(Math.Clamp(fragmentNumber / 30, 10, 1000), willBreakDebris.Count)])
            {
                willBreakDebris.Remove(piece);
                piece.CompleteBreak();
            }
        }

        if (time <= SettlingSeconds)
        {
            // It may settle freely for a moment. Then it is held fast, and Lean bends it from the
            // rotation it has now.
            if ((time += Clock.Delta) > SettlingSeconds)
            {
                myRigidbody.Frozen = Axes.All;
                upright = Transform.Rotation;
            }
        }
        else Lean();

        if (destroyForceGround > minDestroyForceGround) destroyForceGround -= Clock.Delta;
    }

    /// <summary>
    /// Until this is called the settled building stays at its height, even with pieces gone from
    /// below.
    /// </summary>
    private void LetFall() => myRigidbody.Frozen = Falling;

    /// <summary>It gives way to the rope, more and more, and nods back when that gets loose or tears the first piece off.</summary>
    private void Lean()
    {
        var wanted = builder.completeNumber == 0 ? MostLean * hookController.Strain : 0;
        if (wanted == 0 && lean == 0) return;
        // Blending alone would only creep towards zero. The snap puts it exactly upright once
        // more, and from then on the check above returns early.
        lean = MathF.Abs(lean) < 0.02f && wanted == 0 ? 0 : Maths.Blend(lean, wanted, Clock.Share(6));
        var way = VintryToolKit.GetCurrentLevel<LevelEnter>()!.levelBehaviour.car.Position - Transform.Position;
        var tremor = lean * Tremor / MostLean * MathF.Sin(Clock.Time * 50);
        // The axis lies level, across the way to the car, so it tips along that line. Starting
        // from upright each time keeps the angles from adding up.
        Transform.Rotation = Rotation.About(Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way with { Y = 0 })), lean + tremor) * upright;
    }
}

/// <summary>Counts what came off, and decides the win.</summary>
public sealed class Builder : Component
{
    private const float Farewell = 5, Slowly = 0.4f;

    public BuilderBroken builderBroken = null!;

    /// <summary>Pieces that came off.</summary>
    [NotStored] public int completeNumber;

    /// <summary>Seconds since something was heard to break.</summary>
    [NotStored] public float audioInterTime;

    public IEnumerator GameSuccess()
    {
        // Set before the wait, as OnUpdate would otherwise start this routine again in each frame.
        GameManager.Instance!.hadStartGoSuccess = true;
        GameEntry.Of(World)?.IsWon = true;
        var clock = World.Clock;
        var level = VintryToolKit.GetCurrentLevel<LevelEnter>()!;
        var camera = level.gameCamera.Transform;
        level.levelBehaviour._carController.driver.Feel(Mood.Grin);
        clock.Scale = Slowly;
        camera.MoveBy(new(0, 0.8f, -2.4f), 0.5f).RealTime();
        World.Sounds.Play("collapse", 0.7f);
        this.Count(Slowly, 1, 1.2f, scale => clock.Scale = scale).Delay(0.4f).RealTime();
        yield return Wait.Seconds(Farewell);
        if (RopeWreckerEnter.Instance.State() != GAME_STATE.FINISH) GameManager.Instance.GameOver(true);
    }

    protected override void OnUpdate()
    {
        audioInterTime += Clock.Delta;
        if (builderBroken.fragmentNumber == 0) return;
        // Integer division, and strictly more: of 9 pieces 5 are enough, of 10 it takes 6.
        if (completeNumber > builderBroken.fragmentNumber / 2 && !GameManager.Instance!.hadStartGoSuccess) StartRoutine(GameSuccess());
        UIManager.Instance!.buildDestroyProgressBar.UpdateProgressBar((float)completeNumber / builderBroken.fragmentNumber);
    }
}
