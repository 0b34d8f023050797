namespace ZiredozEdarazEnter;

/// <summary>Says in the first levels, and wherever something new hangs in the honeycomb, what to try.</summary>
public sealed class Tutorial : Component
{
    /// <summary>The levels that have something to say, and for each what.</summary>
    public int[] levels = [];

    public string[] labels = [];

    /// <summary>Of all levels, in order.</summary>
    public string[] names = [];

    /// <summary>Shows the first pull.</summary>
    public SceneObject picture = null!;

    /// <summary>Beside the count, where cubs are counted.</summary>
    public SceneObject cub = null!;

    /// <summary>In these levels the whole way of a shot is shown.</summary>
    public int guided = 3;

    /// <summary>Before the signs are written.</summary>
    protected override void OnCreate()
    {
        var level = ZiredozEdarazEnter.Instance.levelId;
        var signs = World.Find<GameSigns>()!;
        if (level <= names.Length) signs.Level = $"{level} · {names[level - 1]}";
        var target = LevelData.GetTargetOnLevel(level);
        cub.SetActive(target == TargetType.RescuePets);
        signs.Goal = target switch
        {
            TargetType.Round => "Strip the wheel",
            TargetType.Top => "Clear the top",
            _ => "Free the cubs",
        };
        if (Array.IndexOf(levels, level) is >= 0 and var place) signs.Hint = labels[place];
        if (level == 1) signs.Hand = picture;
        picture.SetActive(level == 1);
        BoostVariables.AimBoost = level <= guided;
    }
}

/// <summary>Where the level plays. What the honeycomb hangs from moves with it.</summary>
public sealed class Background : Component
{
    private const int LevelsOfAPlace = 10, Places = 3;

    protected override void OnStart()
    {
        var place = (ZiredozEdarazEnter.Instance.levelId - 1) / LevelsOfAPlace % Places + 1;
        World.Drawing.IsHidden = true;
        ZiredozEdarazEnter.Instance.LoadRes($"{ZiredozEdarazEnter.Home}prefabs/background{place}.prefab", found =>
        {
            World.Drawing.IsHidden = false;
            if (found == null) return;
            var made = World.Instantiate((SceneObject)found);
            ZiredozEdarazEnter.Instance.InsertTempPool(made);
            var border = made.Transform.Find("TopBorder")!;
            // A wheel hangs from its axle.
            if (creatorBall.IsRound) border.Object.SetActive(false);
            else border.SetParent(creatorBall.Instance!.Meshes, keepPose: false);
        });
    }
}

/// <summary>The cubs' mother: she holds her breath while a bubble flies, and runs to her cubs when all are free.</summary>
public sealed class Bearnadette : Component
{
    private const float Joy = 2.2f, RunTime = 1;

    /// <summary>How many cubs stand in a small heap, and where she stands beside that and beside a large one.</summary>
    private const int FewCubs = 3;

    private const float BesideFew = 1.3f, BesideMany = 0.35f;

    private int caught;
    private float joy;

    protected override void OnStart() => GameEvent.OnStatus += Watch;

    protected override void OnUpdate()
    {
        var cubs = mainscript.Instance!.Cubs.Count;
        if (cubs > caught && float.IsFinite(joy))
        {
            caught = cubs;
            joy = Joy;
            Object.Feel(Mood.Grin);
            Get<ClipPlayer>()!.Play("cheer", 0.15f);
        }
        else if (joy > 0 && (joy -= Clock.Delta) <= 0) Rest();
    }

    private void Watch(GameState state)
    {
        if (state == GameState.WinProccess && mainscript.Instance!.Cubs.Count > 0) Run();
        if (state == GameState.OutOfMoves) Object.Feel(Mood.Sad);
        if (joy > 0) return;
        if (state == GameState.BlockedGame) Object.Feel(Mood.Surprised);
        else if (state == GameState.Playing) Rest();
    }

    private void Run()
    {
        joy = float.PositiveInfinity;
        Object.Feel(Mood.Grin);
        Get<ClipPlayer>()!.Play("run", 0.15f);
        var rest = Transform.LocalEuler;
        var goal = new Vector3(mainscript.Instance!.Cubs.Count > FewCubs ? BesideMany : BesideFew, -5.9f, -4.5f);
        Transform.LocalEuler = new(0, 100, 0);
        Transform.MoveTo(goal, RunTime).Ease(Ease.SineInOut).OnDone(() =>
        {
            Transform.LocalEuler = rest;
            Get<ClipPlayer>()!.Play("cheer", 0.15f);
            World.Effects.Play("hearts", goal + new Vector3(0.6f, 2.4f, -1), 0.9f);
        });
    }

    private void Rest()
    {
        Object.Feel(Mood.Smile);
        Get<ClipPlayer>()!.Play("point", 0.2f);
    }
}

/// <summary>Holds an effect of a level: is gone some seconds after it was switched on.</summary>
public sealed class AutoDestroy : Component
{
    public float sec = 1;

    public void Hide() => Object.SetActive(false);

    protected override void OnChanged()
    {
        CancelCalls();
        CallLater(() => Object.Destroy(), sec);
    }
}

/// <summary>A help that is offered for a number of times: a power for the loaded bubble, or one that suits every colour.</summary>
public sealed class BoostButton : Component
{
    /// <summary>Place of the help among the numbers of the level's text.</summary>
    public int index;

    public Text count = null!;

    public void Use()
    {
        var game = mainscript.Instance!;
        if (!game.IsReady || game.lauchingBall!.PowerUp != Powerups.NONE || LevelData.powerups[index] <= 0) return;
        LevelData.powerups[index]--;
        game.SetPower((Powerups)(index + 1));
        Show();
    }

    protected override void OnStart() => Show();

    private void Show()
    {
        count.Content = $"{LevelData.powerups[index]}";
        Object.SetActive(LevelData.powerups[index] > 0);
    }
}

/// <summary>A help that some levels give once.</summary>
public sealed class BoostGift : Component
{
    public BoostType type;
    public int[] levels = [];

    public void Use()
    {
        if (!mainscript.Instance!.IsReady) return;
        mainscript.Instance.Boost(type);
        Object.SetActive(false);
    }

    protected override void OnStart() => Object.SetActive(levels.Contains(ZiredozEdarazEnter.Instance.levelId));
}
