using System.Collections;
using Quib.Fsm;

namespace Quib;

/// <summary>A sound at the end of a level.</summary>
public sealed record EndSound(string Name, float Seconds);

/// <summary>An effect at the end of a level.</summary>
public sealed record EndEffect(string Name, float Seconds, Vector3 Place);

/// <summary>In what the flow of a game differs from that of the others.</summary>
public sealed record FlowRules
{
    /// <summary>Seconds from a win to the moment when the host hears of it.</summary>
    public float WinPause { get; init; }

    public float LossPause { get; init; }

    /// <summary>The host may begin a level anew only so many seconds after the last time.</summary>
    public float ResetGap { get; init; }

    public EndSound? WinSound { get; init; }

    public EndSound? LossSound { get; init; }

    public EndEffect? WinEffect { get; init; }

    /// <summary>Ways between states beside the usual ones.</summary>
    public (string State, string Trigger, string Next)[] More { get; init; } = [];

    /// <summary>Usual ways that this game does not know.</summary>
    public (string State, string Trigger)[] Less { get; init; } = [];

    /// <summary>Layers that pass through each other.</summary>
    public (int A, int B)[] Apart { get; init; } = [];

    /// <summary>The level that begins with the game's tutorial, if there is one.</summary>
    public int Lesson { get; init; } = 1;

    /// <summary>Light from everywhere, for scenes that bring none of their own.</summary>
    public Color Ambient { get; init; } = new(0.75f, 0.82f, 0.86f);
}

/// <summary>
/// Leads a game from its start through its level to a win or loss, and tells the host. Derive it for a game, as <c>ProgressMgr</c>; change
/// its steps where the game has others.
/// </summary>
public abstract class QuibFlow : QuibMonoSingleton
{
    private const float TestPause = 2.5f;

    /// <summary>Between the moment when the host hears of it and play.</summary>
    private const int FramesToPlay = 3;

    private static readonly (string State, string Trigger, string Next)[] Ways =
    [
        ("enter", "tLoaded", "setConfig"), ("setConfig", "tConfigSet", "gamePre"), ("gamePre", "tBeginRun", "transition"),
        ("transition", "tPreTranEnd", "gamePre"), ("transition", "tRunTranEnd", "running"),
        ("running", "tEndRun", "transition"), ("running", "tReset", "transition"), ("running", "tFailRun", "fail"),
        ("running", "tForceFail", "fail"), ("running", "tWinRun", "win"), ("win", "tForceFail", "fail"), ("fail", "tReset", "transition"),
    ];

    /// <summary>For whoever makes levels: they begin again by themselves, and the host hears nothing.</summary>
    public bool isTesting;

    private readonly Queue<Action> qWhenRunning = new();
    private readonly List<SoundSource> cries = [];
    private readonly List<IRecord> changes = [];
    private NFsm? fsm;
    private Routine? ending;
    private double lastReset = double.NegativeInfinity;
    private bool isGamePreDone;

    public string? state => fsm?.State;

    /// <summary>Seconds since play began.</summary>
    public float inGameTiemr { get; private set; }

    protected virtual FlowRules Rules { get; } = new();

    public bool Fire(string trigger) => fsm?.TryFire(trigger) == true;

    public void FireLoaded() => Fire("tLoaded");

    public void FireConfigSet() => Fire("tConfigSet");

    public void FireEndRun() => Fire("tEndRun");

    public void FireBeginRun()
    {
        if (isGamePreDone) Fire("tBeginRun");
    }

    public virtual void FireWinRun()
    {
        if (Rules.WinEffect is { } effect && Root.Any<QuibVfxMgr>() is { } effects) effects.PlayVfxForAWhile(effect.Name, effect.Seconds, effect.Place);
        End("tWinRun", HapticType.Success, Rules.WinSound);
    }

    public virtual void FireFailRun() => End("tFailRun", HapticType.Failure, Rules.LossSound);

    /// <summary>The player gives up.</summary>
    public virtual void FireForceFailRun() => End("tForceFail", HapticType.Failure, Rules.LossSound);

    /// <summary>Begins the level anew, where the present state allows it.</summary>
    public virtual void ResetLua()
    {
        if (Clock.Time - lastReset < Rules.ResetGap) return;
        lastReset = Clock.Time;
        Fire("tReset");
        Tell("ResetLua");
    }

    /// <summary>Does something as soon as the level is played; at once if it is.</summary>
    public void WhenRunning(Action action)
    {
        qWhenRunning.Enqueue(action);
        if (state == "running") RunWaiting();
    }

    public virtual void NWin()
    {
        Log.Info("win");
        Root.onWin.Tell();
        Tell("NWin");
    }

    public virtual void NFail()
    {
        Log.Info("fail");
        Root.onFail.Tell();
        Tell("NFail");
    }

    /// <summary>Forgets an end that the host has not heard of yet, and its sounds.</summary>
    public virtual void KillEndCo()
    {
        if (ending is { IsRunning: true })
        {
            Log.Info("kill end core");
            ending.Stop();
            if (Root.Any<QuibSfxMgr>() is { } sounds) cries.ForEach(sounds.BackSfx);
        }

        ending = null;
        cries.Clear();
    }

    /// <summary>Builds the level, and whatever else must be there before play.</summary>
    protected virtual IEnumerator Prepare()
    {
        if (Root.Any<QuibLevels>() is not { } levels) yield break;
        levels.LoadLevel(Root.levelIndex);
        Tell("LoadLevel");
        yield return levels.GenLevel(Root.levelIndex);
        Tell("GenLevel");
        if (levels.Current is var level && level == null)
        {
            // There is nothing to play; the host shall not wait for ever.
            NFail();
            yield return Wait.Until(static () => false);
        }
        else
        {
            yield return level.InitLevel();
            Tell("InitLevel");
            OnLevelReady(level);
        }
    }

    /// <summary>The level is there, its signs are not.</summary>
    protected virtual void OnLevelReady(QuibLevel level) { }

    /// <summary>Shows the tutorial from its first step on. Once it is over, the game remembers that.</summary>
    protected void Teach()
    {
        if (Root.Any<TutorialMgr>() is not { } teacher) return;
        teacher.Object.SetActive(true);
        teacher.onTutorialFinished = () =>
        {
            if (Root.Any<QuibConfig>() is not { } memory) return;
            memory.playerData.isCompletedTutorialOne = true;
            memory.SavePlayerConfig();
        };
        teacher.BeginTutorial();
    }

    /// <summary>One has seen how it ended, and the host is about to hear of it.</summary>
    protected virtual void OnEnded(bool won)
    {
        if (Root.Any<QuibInterface>() is { } signs) signs.OnGameEndRun(won);
    }

    /// <summary>Another state than before. The usual steps are taken afterwards.</summary>
    protected virtual void OnTran(Transition<string, string> step) { }

    protected override void OnStart()
    {
        foreach (var (a, b) in Rules.Apart) SetTouch(a, b, false);
        Tell("SePhy2DCollisionMask");
        if (World.Find<SceneLight>() == null) World.Drawing.Surroundings.Ambient = Rules.Ambient;
        fsm = new("enter");
        foreach (var (from, trigger, to) in Ways.Where(way => !Rules.Less.Contains((way.State, way.Trigger))).Concat(Rules.More))
            fsm.Configure(from).Permit(trigger, to);
        fsm.OnTransitioned(Follow);
        fsm.Activate();
        Log.Info(fsm.GetGraphString());
        Root.WhenReady(() => StartRoutine(NextFrame(FireLoaded), rests: true));
    }

    protected override void OnUpdate()
    {
        if (state != "running") return;
        inGameTiemr += Clock.Delta;
        RunWaiting();
    }

    protected override void OnDestroy()
    {
        changes.Restore();
        if (FindRoot() is { } root) root.Tell("OnDestroy", this);
        base.OnDestroy();
    }

    protected void Tell(string key) => Root.Tell(key, this);

    /// <summary>Whether two layers touch as long as there is this game; its world may be that of others, too.</summary>
    protected void SetTouch(int a, int b, bool touch) => changes.Add(new CollisionItem(a, b, !touch, World.Layers));

    private static IEnumerator NextFrame(Action action)
    {
        yield return null;
        action();
    }

    private void Follow(Transition<string, string> step)
    {
        Root.running = false;
        var text = $"{step.Source}->{step.Destination} t:{step.Trigger}";
        Log.Info(text);
        Root.Tell(text);
        KillEndCo();
        OnTran(step);
        switch (step.Destination)
        {
            case "setConfig":
                FireConfigSet();
                break;
            case "gamePre":
                if (step.Source == "transition") GameEntry.Of(World)?.PlayAgain();
                isGamePreDone = false;
                StartRoutine(Begin(), rests: true);
                break;
            case "transition" when step.Source == "gamePre":
                StartRoutine(NextFrame(() => Fire("tRunTranEnd")), rests: true);
                break;
            case "transition":
                StartRoutine(GoBack(), rests: true);
                break;
            case "running":
                Root.running = true;
                GameEntry.Of(World)?.IsWon = false;
                inGameTiemr = 0;
                if (step.Source == "transition" && Root.levelIndex == Rules.Lesson) Teach();
                RunWaiting();
                break;
            case "win":
                GameEntry.Of(World)?.IsWon = true;
                ending = StartRoutine(Finish(true, Rules.WinPause), rests: true);
                break;
            case "fail":
                ending = StartRoutine(Finish(false, Rules.LossPause), rests: true);
                break;
        }
    }

    private IEnumerator Begin()
    {
        yield return Prepare();
        if (Root.Any<QuibInterface>() is { } signs) yield return signs.OnGameLoaded();
        Tell("OnGameLoaded");
        Root.onLuaStatePlaying.Tell();
        for (var frame = 0; frame < FramesToPlay; frame++) yield return null;
        isGamePreDone = true;
        Log.Info("游戏开始");
        FireBeginRun();
        Tell("BeginRun");
    }

    /// <summary>From a level that has ended to its next beginning.</summary>
    protected virtual IEnumerator GoBack()
    {
        if (Root.Any<QuibInterface>() is { } signs) yield return signs.OnGameRun();
        yield return isTesting ? TestPause : null;
        Fire("tPreTranEnd");
    }

    private IEnumerator Finish(bool won, float pause)
    {
        if (pause > 0) yield return pause;
        ending = null;
        // The sounds go on.
        cries.Clear();
        OnEnded(won);
        if (won) NWin();
        else NFail();
    }

    private void End(string trigger, HapticType haptic, EndSound? sound)
    {
        if (Root.Any<VibrationMgr>() is { } device) device.PlayPreset(haptic);
        Fire(isTesting ? "tEndRun" : trigger);
        if (sound is not null && Root.Any<QuibSfxMgr>() is { } sounds && sounds.PlaySfxForAWhile(sound.Name, sound.Seconds) is { } cry) cries.Add(cry);
    }

    private void RunWaiting()
    {
        while (state == "running" && qWhenRunning.TryDequeue(out var action)) action.Tell();
    }
}
