/*
 * Turns the events of a throw into motion, faces and sound. The winch, the miner, the camera and
 * the cart subscribe in OnStart and answer on their own, without calling one another. A throw
 * usually runs from HookThrownEvent to OreCaughtEvent or HookMissedEvent, and a catch ends with
 * OrePaidEvent. The winch also reads MachineCtrl.instance in each late update, since the length of
 * the rope comes without an event. The ground and the sign with its name depend on GI.Data.Level
 * and are chosen when the ground is created and started.
 */
using static ZaviZaror.EventConfig;

namespace ZaviZaror;

/// <summary>What one sees and hears of the rope: it winds off and on, and the fingers of the claw close.</summary>
public sealed class Winch : BaseBehaviour
{
    private const float Shut = 24, FingerTime = 0.08f, DegreesOfUnit = 0.6f;

    public LineRenderer rope = null!;
    public Transform drum = null!, pulley = null!, ring = null!, leftFinger = null!, rightFinger = null!, machine = null!;
    public SoundSource loop = null!;

    private readonly AudioPlayer rattle = new(AudioConfig.Winch) { fixBeginDuration = 0.15f, fixEndDuration = 0.2f };
    /// <summary>
    /// The length in the last frame. It begins at rest, so a hook that has not moved yet counts as
    /// no change.
    /// </summary>
    private float before = MachineCtrl.Rest;

    protected override void OnStart()
    {
        // Comes before the first Init, which begins the sound at once: with this flag it starts at
        // volume 0 and rises over 0.15 seconds.
        rattle.SetStart(gently: true);
        // OnLateUpdate writes to both points by index, so they have to exist before it runs.
        rope.Points = [default, default];
        AddEvent(typeof(HookThrownEvent), _ =>
        {
            World.Sounds.Play("whoosh 2");
            machine.PunchScale(new(0, -0.06f, 0), 0.3f);
            Bend(0);
        });
        AddEvent(typeof(OreCaughtEvent), caught => Pull(((OreCaughtEvent)caught).ore.data.Mass));
        AddEvent(typeof(HookMissedEvent), _ =>
        {
            var hook = MachineCtrl.instance!.line;
            GI.Effect.Create(TemplateConfig.SmallExplosionFire, hook.Position, GameCanvas.Mine.effectRoot);
            World.Sounds.Play("hook catch", 0.4f);
            Pull(0);
        });
    }

    /// <summary>After the hook has moved.</summary>
    protected override void OnLateUpdate()
    {
        // Stands before the early return, because the sound still has to fade out when the rope no
        // longer moves.
        rattle.Tick();
        var claw = MachineCtrl.instance!;
        rope.Points[0] = pulley.Position;
        rope.Points[1] = ring.Position;
        var length = claw.Length;
        // While the hook stays at rest this returns, so the lines at the end run once for each
        // homecoming, in the frame of arrival.
        if (length == before) return;
        // The sign of the difference turns the drum one way for winding off and the other way for
        // winding on: 10 units make 6 degrees.
        drum.Rotate(new Vector3((length - before) * DegreesOfUnit, 0, 0));
        before = length;
        if (length != MachineCtrl.Rest) return;
        rattle.SetStop(gently: true);
        Bend(0);
    }

    /// <summary>
    /// A miss comes with mass 0. Heavier loads sound lower: mass 0 gives 1.4 / 0.8 = 1.75, mass 2
    /// gives 1.4 / 1.6 = 0.875. Init starts the loop afresh, and it runs until the hook is back at
    /// rest.
    /// </summary>
    private void Pull(float mass)
    {
        Bend(Shut);
        loop.Pitch = 1.4f / (0.8f + mass * 0.4f);
        rattle.Init(loop);
    }

    /// <summary>
    /// The fingers mirror each other: Shut turns the left one to 24 degrees and the right one to
    /// -24, and 0 opens them.
    /// </summary>
    private void Bend(float angle)
    {
        leftFinger.LocalTurnTo(new Vector3(0, 0, angle), FingerTime);
        rightFinger.LocalTurnTo(new Vector3(0, 0, -angle), FingerTime);
    }
}

/// <summary>The miner lives through all of it.</summary>
public sealed class MinerFigure : BaseBehaviour
{
    private const float Heavy = 2, SootTime = 2;

    /// <summary>What an explosion leaves on his face.</summary>
    public SceneObject soot = null!;

    protected override void OnStart()
    {
        AddEvent(typeof(HookThrownEvent), _ => Object.Feel(Mood.Smile));
        AddEvent(typeof(HookMissedEvent), _ => Object.Feel(Mood.Sad));
        // The order decides: TNT scares him whatever it weighs, and a squirrel of mass 2 or more
        // would make him grim, not surprised. A squirrel with a diamond is a kind of its own and,
        // if light, gets the grin.
        AddEvent(typeof(OreCaughtEvent), caught => Object.Feel(((OreCaughtEvent)caught).ore.data switch
        {
            { Type: OreKind.TNT } => Mood.Scared,
            { Mass: >= Heavy } => Mood.Grim,
            { Type: OreKind.Squirrel } => Mood.Surprised,
            _ => Mood.Grin,
        }));
        AddEvent(typeof(OrePaidEvent), _ =>
        {
            Object.Feel(Mood.Grin);
            Get<Animator>()!.Play("cheer");
        });
        AddEvent(typeof(GameWinEvent), _ => Object.Feel(Mood.Grin));
        AddEvent(typeof(DieEvent), _ => Object.Feel(Mood.Sad));
        AddEvent(typeof(BoomEvent), _ =>
        {
            soot.SetActive(true);
            Object.Feel(Mood.Surprised);
            StartOnceTimer(_ => soot.SetActive(false), SootTime);
        });
    }
}

/// <summary>Trembles with explosions, and comes nearer for the best catch of all.</summary>
public sealed class MineCamera : BaseBehaviour
{
    private const float ShakeTime = 0.5f, Nearer = 1.15f, LeanTime = 0.6f, NearPart = 0.5f;

    private Camera eye = null!;
    private Vector3 home;
    private float view;

    protected override void OnStart()
    {
        eye = Get<Camera>()!;
        // Lean reckons from this place and this view, not from the present ones, so leaning again
        // and again does not add up.
        home = Transform.Position;
        view = eye.HalfHeight;
        AddEvent(typeof(BoomEvent), _ => Transform.Shake(new(0.14f, 0.14f, 0), ShakeTime));
        AddEvent(typeof(OreCaughtEvent), caught =>
        {
            var ore = ((OreCaughtEvent)caught).ore;
            if (ore.data.Type != OreKind.Squirrel_Diamond) return;
            // Without the test inside, the camera could lean in after the OrePaidEvent that should
            // have sent it back.
            StartOnceTimer(_ =>
            {
                // From the upper burrow it is up sooner.
                if (MachineCtrl.instance!.GrabOre == ore) Lean(Nearer, new(0.6f, 1.4f, 0));
            }, NearPart);
        });
        AddEvent(typeof(OrePaidEvent), _ => Lean(1, default));
    }

    /// <summary>
    /// For nearer = 1.15 the factor is 0.15 / 0.15 = 1 and the whole of aside is added; for 1 it is
    /// 0 and the camera goes home.
    /// </summary>
    private void Lean(float nearer, Vector3 aside)
    {
        // Ordinary ore is paid too, but then the view is still the one from the start and no tween
        // is needed.
        if (eye.HalfHeight == view / nearer) return;
        Transform.MoveTo(home + aside * (nearer - 1) / (Nearer - 1), LeanTime).Ease(Ease.SineInOut);
        Tweens.Make(eye, static e => new(e.HalfHeight), static (e, v) => e.HalfHeight = v.X, new(view / nearer), LeanTime).Ease(Ease.SineInOut);
    }
}

/// <summary>Every few levels another country: its children take turns.</summary>
public sealed class MineGround : Component
{
    private const int Levels = 5;

    protected override void OnCreate()
    {
        // Whole numbers: levels 1 to 5 give 0, 6 to 10 give 1, and with four children level 21
        // gives 4 % 4 = 0 again. At least one child is needed, or the remainder divides by zero.
        var country = (GI.Data.Level - 1) / Levels % Transform.ChildCount;
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i == country);
    }

    /// <summary>Whoever comes to another country reads where he is.</summary>
    protected override void OnStart()
    {
        // True for levels 6, 11, 16 and so on; the first condition leaves out level 1, whose
        // remainder is 1 as well.
        if (GI.Data.Level > Levels && GI.Data.Level % Levels == 1) GI.UIMgr.CreateNode<CountrySign>((GI.Data.Level - 1) / Levels, GI.UIMgr.MainCanvas);
    }
}

/// <summary>The name of a country. It goes by itself.</summary>
[UITemplate(TemplateConfig.CountrySign_path)]
public sealed class CountrySign : UIObject
{
    private const float StayTime = 1.8f;

    /// <summary>
    /// In the order of the children of MineGround. Names and children are wrapped by their own
    /// counts, so both need the same number to stay in step.
    /// </summary>
    private static readonly string[] Names = ["The clay mine", "The ice mine", "The jungle mine", "The moon mine"];

    public override void Init(object? param)
    {
        base.Init(param);
        // The number arrives boxed and must be an int: null or another type fails at this cast.
        Get<UINode>("Name")!.gameObject.Get<Text>()!.Content = Names[(int)param! % Names.Length];
        StartOnceTimer(_ => Close(), StayTime);
    }
}

/// <summary>The cart shows what has come up.</summary>
public sealed class OreCart : BaseBehaviour
{
    private const int Room = 9;

    public TransformGrid heap = null!;
    public SpriteRenderer piece = null!;

    protected override void OnStart() => AddEvent(typeof(OrePaidEvent), paid =>
    {
        Transform.PunchScale(new(0.05f, -0.08f, 0.05f), 0.4f);
        // A full cart still bounces but takes no tenth piece; ore without a picture adds nothing
        // either.
        if (heap.itemList.Count == Room || ((OrePaidEvent)paid).ore.view.Object.GetBelow<SpriteRenderer>() is not { } picture) return;
        var added = World.Instantiate(piece, heap.Transform);
        added.Sprite = picture.Sprite;
        added.Object.SetActive(true);
        heap.AddItem(added.Object);
    });
}
