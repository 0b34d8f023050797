using System.Collections;
using Quib;

namespace DiviveZeri.JaroNodeRope;

public sealed class JaroNodeRopeQuibLevel : QuibLevel
{
    /// <summary>Of one who climbs.</summary>
    private const float Width = 0.75f;

    public JaroNodeRopePlayer? player;
    public JaroNodeRopeFinishNode? finishNode;

    /// <summary>Where to build, in order, to solve it.</summary>
    public List<Vector2> solution = [];

    /// <summary>What can be seen behind a level, and which of it belongs to this one.</summary>
    public List<SceneObject> places = [];

    public int place;

    private Routine? losing;

    public List<JaroNodeRopeLittleMan> littleMans { get; } = [];

    /// <summary>It is won or lost.</summary>
    public bool gameEnd { get; private set; }

    private JaroNodeRopeInputMgr Input => Root.Manager<JaroNodeRopeInputMgr>()!;

    public override IEnumerator InitLevel()
    {
        foreach (var (i, other) in places.Index()) other.SetActive(i == place);
        var tables = Root.Manager<ConfigMgr>()!;
        if (tables.levelConfigs.Find(row => row.levelIndex == levelIndex) is not { } config)
        {
            Log.Error($"There is no row for level {levelIndex}.");
            Root.WhenReady(() => Root.Manager<ProgressMgr>()!.WhenRunning(GameFail));
            yield break;
        }

        foreach (var id in config.manIdGroup)
        {
            if (tables.littleMans.Find(man => man.manId == id) is not { } template) continue;
            var man = World.Instantiate(template, Transform);
            littleMans.Add(man);
            man.Object.SetActive(true);
        }

        player!.pointNum = config.nodeNum;
        for (var i = 0; i < littleMans.Count; i++) littleMans[i].Keep((i - (littleMans.Count - 1) / 2f) * Width);
        Input.Enabled = false;
        this.CallLater(() =>
        {
            player!.InitPointBox();
            Input.Enabled = true;
        }, Root.Manager<CameraMgr>()!.Frame(finishNode!.Transform.Position.AsVector2()));
        var signs = Root.Manager<UIMgr>()!;
        signs.uiResult!.ClosePanel();
        signs.uiDistance!.ShowPanel();
        signs.uiPlayerGuide!.ClosePanel();
        if (levelIndex <= 2) signs.uiPlayerGuide.ShowPanel();
        MoveGuide();
        yield return null;
    }

    /// <summary>Shows where to press next, in the two levels that have a guide.</summary>
    public void MoveGuide()
    {
        var guide = Root.Manager<UIMgr>()!.uiPlayerGuide!;
        if (levelIndex == 1) guide.MoveTarget1();
        else if (levelIndex == 2) guide.MoveTarget2();
    }

    /// <summary>Without joints and without success it is lost, unless more joints come within a second.</summary>
    public void CheckGameResult()
    {
        if (gameEnd) return;
        if (player!.isArrived) GameWin();
        else if (player.usablePointNum < 1 && losing is not { IsRunning: true }) losing = StartRoutine(Lose());
    }

    public void GameWin()
    {
        Input.Enabled = false;
        gameEnd = true;
    }

    public void GameFail()
    {
        if (gameEnd) return;
        foreach (var man in littleMans) man.Object.SetActive(false);
        Input.Enabled = false;
        gameEnd = true;
        Root.Manager<ProgressMgr>()!.FireFailRun();
    }

    private IEnumerator Lose()
    {
        yield return 1f;
        if (player!.usablePointNum < 1 && !player.isArrived) GameFail();
    }
}

/// <summary>The goal: a landing stage with two joints below it. Whoever builds up to one of them has won.</summary>
public sealed class JaroNodeRopeFinishNode : QuibMono
{
    public JaroNodeRopePoint? startPoint;
    public JaroNodeRopePoint? endPoint;
    public JaroNodeRopeLine? line;

    public bool isFinish { get; private set; }

    public void SetFinish()
    {
        if (isFinish) return;
        isFinish = true;
        if (GetAbove<JaroNodeRopeQuibLevel>() is not { player: { } player } level) return;
        var signs = Root.Manager<UIMgr>()!;
        signs.uiDistance!.ClosePanel();
        signs.uiPlayerGuide!.ClosePanel();
        player.FixAllNode(0.1f);
        player.isArrived = true;
        foreach (var man in level.littleMans) man.moveTime = 0.5f;
        Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("Arrived", 3);
        Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
        Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("003_MINI_EF_build_08_caidaibaozha", 5, Transform.Position);
        player.AutomaticBuild(this);
        level.GameWin();
    }
}

/// <summary>Nothing is built through it; bombs and lightning blow it away.</summary>
public sealed class JaroNodeRopeGround : QuibMono
{
    public void BeDestory()
    {
        Object.SetActive(false);
        Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("003_MINI_EF_build_04_baozha02_shitou", 5, Transform.Position);
    }
}
