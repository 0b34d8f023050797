/*
 * Runs the claw as a state machine: MachineCtrl owns the swing sequence and the one current state,
 * and each state drives the line while it lasts. A tap in the normal state starts the way out;
 * HookMono sweeps the hook's path and hands a touched ore to the shrink state, while a line that
 * reaches full length goes there with nothing. The way back pays for the catch and returns to the
 * normal state. Money, throws and multiplier live in GI.Data, the ores in the level manager's
 * list. Leaving the shrink state decides whether the level is over.
 */
using Morvane;
using static ZaviZaror.EventConfig;

namespace ZaviZaror;

/// <summary>The claw: it swings, flies out where it points, and comes back with what it has touched first.</summary>
public sealed class MachineCtrl : BaseBehaviour
{
    /// <summary>How long the line is at rest, and at most.</summary>
    public const float Rest = 190, Longest = 1450;

    /// <summary>
    /// The way out is 1450 - 190 = 1260 units in 0.9 seconds, so 1400 units a second. SwingTime is
    /// for one quarter of a swing, and Widest is in degrees to either side.
    /// </summary>
    public const float OutTime = 0.9f, SwingTime = 0.9f, Widest = 60;

    /// <summary>These show where the claw points.</summary>
    public const int GuidedLevels = 5;

    public Transform lineRoot = null!, oreHookRoot = null!;

    /// <summary>With the hook at its lower end, which is where it lies.</summary>
    public Rectangle line = null!;

    /// <summary>Shows where it points.</summary>
    public Transform guideLine = null!;

    /// <summary>The parts of the hook that can be of gold.</summary>
    public Renderer leftHook = null!, rightHook = null!, centerHook = null!;

    private static readonly Color Gold = Color.Rgb(0xFFC63A);

    private Sequence? swingSeq;

    public static MachineCtrl? instance => Only<MachineCtrl>.Instance;

    public MachineStateBase? CurState { get; private set; }

    /// <summary>What hangs on the hook.</summary>
    public OreCtrl? GrabOre => (CurState as MachineState_Shrink)?.m_grabOre;

    /// <summary>Of the hook's tip, in units.</summary>
    public float HookRadius { get; private set; } = HookMono.Radius;

    /// <summary>
    /// False without a sequence and while one is paused; a tap throws only while this is true.
    /// </summary>
    public bool AnimIsPlaying => swingSeq is { IsRunning: true, IsPaused: false };

    /// <summary>Units from the pulley to the hook.</summary>
    public float Length => -line.AnchoredPosition.Y;

    /// <summary>Degrees to the right.</summary>
    public float Angle => (lineRoot.LocalEuler.Z + 180) % 360 - 180;

    /// <param name="times">-1 has no end.</param>
    public void InitSequence(int times, Action? callback = null)
    {
        // The old sequence has to go first, or two would turn lineRoot at once.
        swingSeq?.Kill();
        swingSeq = this.Sequence();
        // Four turns of 0.9 seconds make a round of 3.6, which ends with the claw straight down,
        // so rounds join without a jump.
        foreach (var angle in new[] { -Widest, 0, Widest, 0 }) swingSeq.Append(lineRoot.LocalTurnTo(new Vector3(0, 0, angle), SwingTime).Ease(Ease.Linear));
        swingSeq.Loop(times);
        if (callback is not null) swingSeq.OnDone(callback);
    }

    public void PauseSwingAnim() => swingSeq?.Pause();

    public void PlayForwardSwingAnim() => swingSeq?.Resume();

    /// <summary>The golden hook is larger.</summary>
    /// <param name="flag">Whether it is the usual one.</param>
    public void ChangeHook(bool flag)
    {
        // HookMono reads the radius afresh for its sweep, so a new hook counts from the next frame
        // on.
        HookRadius = flag ? HookMono.Radius : HookMono.GoldenRadius;
        foreach (var part in new[] { leftHook, rightHook, centerHook }) part.Values.Set("_Color", flag ? Color.White : Gold);
        if (!flag) centerHook.Transform.Parent!.PunchScale(new(0.3f), 0.4f);
    }

    /// <param name="parameter">What was caught, for the way back.</param>
    public void SetState<T>(object? parameter = null) where T : MachineStateBase, new()
    {
        // CurState is empty while the old state cleans up, so GrabOre gives null then. The new
        // state is in place before Init, and it is entered even if the old one has just ended the
        // level.
        var left = CurState;
        CurState = null;
        left?.OnDestory();
        CurState = new T { ctrl = this, parameter = parameter };
        CurState.Init();
    }

    protected override void OnCreate()
    {
        Only<MachineCtrl>.Instance = this;
        // The first level starts its swing from MachineState_Normal.Init instead, by way of
        // SwingGuided.
        if (GI.Data.Level != 1) InitSequence(-1);
    }
}

/// <summary>What the claw is doing.</summary>
public abstract class MachineStateBase
{
    public MachineCtrl ctrl { get; init; } = null!;

    public object? parameter { get; init; }

    /// <summary>
    /// Whatever moves the line for this state. It is killed on leaving, so a hit stops the way out
    /// before EndExtend would report a miss.
    /// </summary>
    protected Tween? tween { get; set; }

    public virtual void Init() { }

    /// <summary>Something else comes.</summary>
    public virtual void OnDestory() => tween?.Kill();

    public virtual void OnPointerClick(PointerEvent? pointer) { }

    protected void Tell(BaseEvent news) => ctrl.Tell(news);
}

/// <summary>Swings and waits for a tap.</summary>
public sealed class MachineState_Normal : MachineStateBase
{
    public override void Init()
    {
        ctrl.line.AnchoredPosition = new(0, -MachineCtrl.Rest);
        GameCanvas.Mine.minerAnimator.Trigger("stand");
        ctrl.guideLine.Object.SetActive(GI.Data.Level is > 1 and <= MachineCtrl.GuidedLevels);
        // A swing that already runs goes on undisturbed; after a throw it is paused, and resumes
        // from the angle where it stopped.
        if (ctrl.AnimIsPlaying) return;
        if (GI.Data.Level == 1) GameManager.Instance!.levelManager.SwingGuided();
        else ctrl.PlayForwardSwingAnim();
    }

    public override void OnPointerClick(PointerEvent? pointer)
    {
        // A refused tap still sets a paused swing going again.
        if (!ctrl.AnimIsPlaying || GI.Data.CurState != ZaviZaror.CurState.Play || GI.Data.HookCount == 0)
        {
            ctrl.PlayForwardSwingAnim();
            return;
        }

        ctrl.PauseSwingAnim();
        ctrl.SetState<MachineState_Extend>();
        // Counted only after Extend's Init, so HookThrownEvent goes out with the old count. The
        // last throw leaves 0 here, and the level is judged when that hook is back.
        GI.Data.HookCount--;
    }
}

/// <summary>Flies out.</summary>
public sealed class MachineState_Extend : MachineStateBase
{
    public override void Init()
    {
        ctrl.PauseSwingAnim();
        ctrl.guideLine.Object.SetActive(false);
        GameCanvas.Mine.minerAnimator.Trigger("work");
        Tell(new HookThrownEvent());
        GameManager.Instance!.levelManager.Thrown++;
        ExtendLine();
    }

    private void ExtendLine() =>
        tween = ctrl.line.SlideTo(new(0, -MachineCtrl.Longest), MachineCtrl.OutTime).Ease(Ease.Linear).OnDone(EndExtend);

    /// <summary>
    /// No parameter means an empty hook.
    /// </summary>
    private void EndExtend() => ctrl.SetState<MachineState_Shrink>();
}

/// <summary>Comes back, slowly with what is heavy, and pays for it.</summary>
public sealed class MachineState_Shrink : MachineStateBase
{
    /// <summary>What an explosion reaches.</summary>
    public const float BoomReach = 400;

    private const float FuseTime = 0.4f;

    /// <summary>For a moment one sees what was caught.</summary>
    private const float CatchTime = 0.05f;

    internal OreCtrl? m_grabOre { get; private set; }

    /// <summary>Seconds for a way back.</summary>
    /// <param name="way">Units.</param>
    /// <param name="mass">0 for an empty hook.</param>
    public static float TimeFor(float way, float mass, float speed) => way / 100 / (speed / (mass + 1));

    public override void Init()
    {
        m_grabOre = parameter as OreCtrl;
        if (m_grabOre is null)
        {
            Tell(new HookMissedEvent());
            ShrinkLine();
            return;
        }

        // From here on this state owns the ore and must clear it. Out of the list, a barrel is
        // also not among the victims of its own explosion.
        Level.oreList.Remove(m_grabOre);
        // An empty hook or a squirrel leaves the charge unused. Otherwise the throw is given back:
        // 2 hooks left become 3. A barrel then goes on to burn as usual, anything else crumbles
        // and counts as a miss.
        if (GI.Data.IsArmed && m_grabOre is not Squirrel)
        {
            GI.Data.IsArmed = false;
            GI.Data.HookCount++;
            Level.Thrown--;
            if (m_grabOre.data.Type != OreKind.TNT)
            {
                m_grabOre.view.Crumble();
                World.Current.Sounds.Play("explosion 1");
                // Without it ShrinkLine goes back at empty speed, and OnDestory leaves the
                // crumbling view to destroy itself.
                m_grabOre = null;
                Tell(new HookMissedEvent());
                ShrinkLine();
                return;
            }
        }

        Tell(new OreCaughtEvent(m_grabOre));
        if (m_grabOre.data.Type != OreKind.TNT)
        {
            ShrinkLine();
            return;
        }

        ctrl.StartOnceTimer(_ =>
        {
            // The timer belongs to ctrl, not to this state, so it can fire after another state has
            // taken over.
            if (ctrl.CurState != this) return;
            Boom();
            ShrinkLine();
        }, FuseTime);
    }

    public override void OnDestory()
    {
        base.OnDestory();
        if (m_grabOre is not null) m_grabOre.ClearSelf();
        var data = GI.Data;
        if (data.CurState == ZaviZaror.CurState.End) return;
        // The money of this catch is already in. Reaching the target wins even with throws left;
        // only below it does a count of 0 lose.
        if (data.LevelMoney >= data.TargetMoney) GameManager.Instance!.EndLevel(true);
        else if (data.HookCount == 0) GameManager.Instance!.EndLevel(false);
    }

    private static LevelGManager Level => GameManager.Instance!.levelManager;

    private void Boom()
    {
        var barrel = m_grabOre!;
        m_grabOre = null;
        // ToList makes a copy, since the loop removes from the list. Distances run between
        // centres, and from where the barrel lay. Another barrel in reach crumbles without
        // exploding.
        foreach (var ore in Level.oreList.Where(ore => Vector2.Distance(ore.Place, barrel.Place) <= BoomReach).ToList())
        {
            Level.oreList.Remove(ore);
            // Otherwise the end of its run would put it back into the queue.
            if (ore is Squirrel squirrel) squirrel.KillAnimation();
            ore.view.Crumble();
        }

        GI.Effect.Create(TemplateConfig.Boom11, barrel.view.Transform.Position, GameCanvas.Mine.effectRoot);
        barrel.ClearSelf();
        Tell(new BoomEvent());
    }

    private void ShrinkLine()
    {
        var way = ctrl.Length - MachineCtrl.Rest;
        if (m_grabOre is { } caught)
        {
            GI.AudioMgr!.PlayEffect(AudioConfig.Catch);
            Visrator.Instance.SetVibrator(1);
            (caught as Squirrel)?.KillAnimation();
            caught.view.Get<SquirrelFigure>()?.Hang();
            // Must come before SetParent: the hollow goes to the ore's present parent, and would
            // otherwise travel along with the hook.
            caught.view.LeaveHollow();
            caught.view.Transform.SetParent(ctrl.oreHookRoot);
            // Radius is in hundreds of units, so a radius of 0.5 hangs 50 below the hook root.
            caught.view.Transform.LocalMoveTo(new(0, -100 * caught.data.Radius, 0), 2 * CatchTime);
        }

        // Stopped at 1000, the way is 810 units: at speed 10 that takes 0.81 seconds empty and
        // 1.62 with mass 1.
        tween = ctrl.line.SlideTo(new(0, -MachineCtrl.Rest), TimeFor(way, m_grabOre?.data.Mass ?? 0, GI.Data.defaultSpeed))
            .Ease(Ease.Linear).Delay(m_grabOre is null ? 0 : CatchTime).OnDone(EndShrinkLine);
    }

    private void EndShrinkLine()
    {
        // Pay first: leaving this state compares the money with the target.
        if (m_grabOre is not null) Settlement(m_grabOre);
        ctrl.SetState<MachineState_Normal>();
    }

    private void Settlement(OreCtrl paid)
    {
        GI.AudioMgr!.PlayEffect(AudioConfig.GetCoin);
        if (paid is Squirrel)
        {
            paid.view.Get<SquirrelFigure>()!.Leave();
            // The figure destroys itself after its hop; still held here, it would be cleared at
            // once by OnDestory.
            m_grabOre = null;
        }

        // A plain squirrel pays nothing and leaves the multiplier for a later catch.
        if (paid.data.Type == OreKind.Squirrel) return;
        var worth = paid.data.Value * GI.Data.Multiple;
        GI.Data.LevelMoney += worth;
        var burst = GI.Effect.Create(TemplateConfig.GoldCoinBlast, paid.view.Transform.Position, GameCanvas.Mine.effectRoot);
        burst!.Get<CoinRain>()!.Fall(worth);
        World.Current.Instantiate(TemplateConfig.MoneyFlyTemplate, GameCanvas.Mine.levelMoenyText.Transform)
            .Get<MoneyFly>()!.Begin(paid.data, paid.view.Transform.Position);
        // The multiplier holds for one paid catch, and the golden hook goes with it.
        if (GI.Data.Multiple != 1) ctrl.ChangeHook(true);
        GI.Data.Multiple = 1;
        Tell(new OrePaidEvent(paid));
    }
}

/// <summary>The hook itself. It is so quick that the whole way since the last frame counts.</summary>
public sealed class HookMono : Component
{
    /// <summary>Of its tip, in units.</summary>
    public const float Radius = 20, GoldenRadius = 33;

    private Vector3 before;

    public OreView? oreView { get; private set; }

    private static MachineCtrl Claw => MachineCtrl.instance!;

    protected override void OnLateUpdate()
    {
        var from = before;
        var to = Transform.Position;
        // Kept up in all states, so the first sweep of a throw starts at the last frame's place
        // and not at an old one.
        before = to;
        // Without movement there is no direction to normalize.
        if (Claw.CurState is not MachineState_Extend || from == to) return;
        var scale = Transform.WorldScale.X;
        if (World.Physics2D.Sweep(Probe.Ball(Claw.HookRadius * scale), from, Vector3.Normalize(to - from), Vector3.Distance(from, to)) is not { } hit) return;
        // Pulls the line back to the point of touch. Moved 15 in world units, hit after 5, at
        // scale 0.5: the line gets 20 units shorter.
        Claw.line.AnchoredPosition += new Vector2(0, (Vector3.Distance(from, to) - hit.Distance) / scale);
        before = Transform.Position;
        oreView = hit.Object.Get<OreView>();
        // Something touched that has no OreView counts as a miss.
        Claw.SetState<MachineState_Shrink>(oreView == null ? null : oreView.oreCtrl);
    }
}
