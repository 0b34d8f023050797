using System.Collections;

namespace DuziRuzIvadu;

/// <summary>Gives each wolf a sheep to hunt, lets them run, and sees how it ends.</summary>
[Order(10)]
public sealed class TempGameManager : ComponentSingleton<TempGameManager>
{
    /// <summary>Those who are slower than this together have given up.</summary>
    private const float AtRest = 0.3f;

    private const int MostChecks = 8;

    /// <summary>All look at their goal for a moment.</summary>
    private const float Breath = 0.4f;

    /// <summary>When the first wolf stands before a fence: time, its seconds, and how much nearer one sees him.</summary>
    private const float Slow = 0.5f, SlowSeconds = 0.5f, Nearer = 0.14f;

    public Transform SheepParent = null!, Enemy = null!;
    public Transform? Rafts;

    private Enemy[] wolves = [];
    private bool hasShown;

    /// <summary>All sheep of the level, also those that have fallen.</summary>
    public Sheep[] Flock { get; private set; } = [];

    public SoundSource Bgm => Get<SoundSource>()!;

    public void GameRun()
    {
        if (GamingModel.GameRun) return;
        ClickBtnTeachEvent.Trigger();
        GameSigns.HideHint(World, forGood: true);
        Log.Info("Game Run");
        GamingModel.GameRun = true;
        LocalMeshBuilder.Instance!.UpdateNavMesh();
        CallLater(CharacterBeginRunEvent.Trigger, Breath);
    }

    public void SetStakeCount(int count)
    {
        GamingModel.StakeCount = count;
        TempUIManager.Instance!.UpdateStakeCount(count);
    }

    /// <summary>All sheep are at their hay: it is won as soon as the wolves have given up.</summary>
    public void GameReadyToWin()
    {
        GamingModel.IsReadyToWin = true;
        StartRoutine(CountToWin());
    }

    /// <summary>A sheep can't get to its hay, unless somebody still makes way for it.</summary>
    public void GameReadyToFail()
    {
        GamingModel.IsReadyToFail = true;
        StartRoutine(CountToFail());
    }

    /// <summary>The fence holds: everybody shall see his face.</summary>
    public void Show(Enemy wolf)
    {
        if (hasShown || GamingModel.GameFinished) return;
        hasShown = true;
        World.Clock.Scale = Slow;
        CallLater(() => World.Clock.Scale = 1, SlowSeconds, realTime: true);
        var eye = World.MainCamera!;
        var place = eye.Transform.Position;
        var half = eye.HalfHeight;
        var room = new Vector2(half * eye.Aspect, half) * Nearer;
        var there = eye.Transform.ToWorld(new(Vector2.Clamp(eye.Transform.ToLocal(wolf.Transform.Position).AsVector2(), -room, room), 0));
        this.Sequence().Append(this.Count(0, 1, 0.1f, Lean)).Wait(0.15f).Append(this.Count(1, 0, 0.3f, Lean));

        void Lean(float share) => (eye.Transform.Position, eye.HalfHeight) = (Vector3.Lerp(place, there, share), half * (1 - Nearer * share));
    }

    public void GameReturn() => new GameReturnCommand().Execute();

    public void GameRestart() => new GameRestartCommand().Execute();

    public void GameWin()
    {
        Log.Info("Win");
        SheepWinEvent.Trigger();
        GameWinAnimeEvent.Trigger();
        DuziRuzIvaduEnter.Instance.Finish();
    }

    public void GameFail()
    {
        if (GamingModel.GameFinished) return;
        Log.Info("Fail");
        GameFailAnimeEvent.Trigger();
        DuziRuzIvaduEnter.Instance.Fail();
    }

    /// <summary>Counts who is there.</summary>
    public void InitGamingModel()
    {
        wolves = Enemy.Object.GetAllBelow<Enemy>();
        Flock = SheepParent.Object.GetAllBelow<Sheep>();
        GamingModel.SheepCount = SheepParent.ChildCount;
        GamingModel.WolfCount = wolves.Length;
        GamingModel.RaftCount = Rafts == null ? 0 : Rafts.ChildCount;
    }

    /// <summary>One sheep for each wolf, then round again.</summary>
    public void AssignTarget()
    {
        Log.Info(Flock.Length == wolves.Length ? "enemies == sheep" : Flock.Length > wolves.Length ? "more sheep, less enemies"
            : Flock.Length == 1 ? "enemies with 1 sheep" : "more enemy, less sheep");
        foreach (var (i, wolf) in wolves.Index())
            if (Flock.Length > 0) wolf.SetEnemyTarget(Flock[i % Flock.Length].Transform);
    }

    protected override void OnStart()
    {
        Bgm.Volume *= DuziRuzIvaduEnter.bgmVolume;
        InitGamingModel();
        AssignTarget();
    }

    private IEnumerator CountToWin()
    {
        const float step = PreDataModel.CountDownTime / 8;
        yield return Wait.Seconds(step);
        for (var check = 0; check < MostChecks; check++)
        {
            if (wolves.Sum(wolf => wolf.Speed) < AtRest)
            {
                Log.Info("All enemy cant reach sheep, game win");
                break;
            }

            yield return Wait.Seconds(step);
        }

        if (!GamingModel.SheepDead && !GamingModel.GameFinished) GameWin();
    }

    /// <summary>Nobody has to watch for long that nothing moves any more.</summary>
    private IEnumerator CountToFail()
    {
        for (var left = PreDataModel.CountDownTime; left > 0 && !IsStill(); left -= 0.5f) yield return Wait.Seconds(0.5f);
        yield return Wait.Seconds(0.8f);
        if (GamingModel.SheepDead || GamingModel.GameFinished) yield break;
        GamingModel.SheepFate = Fate.LockedOut;
        GameFail();
    }

    private bool IsStill() => World.FindAll<Character>().Sum(one => one.Speed) < AtRest;
}
