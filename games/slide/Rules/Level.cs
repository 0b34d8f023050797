using System.Collections;
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>Builds each level from the boards that its table names.</summary>
public sealed class DeziLevelMgr : QuibLevels
{
    /// <summary>Templates of all boards by their numbers.</summary>
    public UDictionary<int, DeziQuibLevelPart> levelParts = [];

    public DeziQuibLevel? curLevelTemplate;

    /// <summary>What each level is called.</summary>
    public List<string> names = [];

    /// <summary>What lies below the last board of each level.</summary>
    public List<Transform> bgPartTemplates = [];

    public DeziQuibLevel? curLevel { get; private set; }

    public override QuibLevel? Current => curLevel;

    public override void LoadLevel(int index) => Log.Info($"load level : {index}");

    public override IEnumerator GenLevel(int index)
    {
        if (curLevel != null) curLevel.Object.Destroy();
        curLevel = null;
        var tables = Root.Any<ConfigMgr>()!.levelConfigs;
        if (index < 1 || index > tables.Count)
        {
            Log.Error($"not such level : {index}");
            yield break;
        }

        var made = World.Instantiate(curLevelTemplate!, Root.Transform);
        var signs = made.Get<Kit.GameSigns>()!;
        signs.Level = $"{index} · {names[index - 1]}";
        if (index > 1) signs.Hint = "";
        made.bgPart = World.Instantiate(bgPartTemplates[index - 1], made.Transform);
        made.bgPart.Object.SetActive(true);
        made.Object.SetActive(true);
        if (made.Gen(tables[index - 1])) curLevel = made;
        else made.Object.Destroy();
        yield return null;
    }
}

/// <summary>A stack of boards. The start of each lies right below the hole of the one before.</summary>
public sealed class DeziQuibLevel : QuibLevel
{
    private readonly List<DeziQuibLevelPart> parts = [];

    public DeziLevel_Ball? ball;

    /// <summary>What lies below the last board.</summary>
    public Transform? bgPart;

    public int partIndex { get; private set; }

    public IReadOnlyList<DeziQuibLevelPart> levelParts => parts;

    public DeziQuibLevelPart curPart => parts[partIndex];

    private CameraMgr Eye => Root.Any<CameraMgr>()!;

    private UIMgr Signs => Root.Any<UIMgr>()!;

    /// <summary>False if there is nothing to play.</summary>
    public bool Gen(DeziLevelConfig config)
    {
        var (library, height) = (Root.Any<DeziLevelMgr>()!.levelParts, Root.Any<ConfigMgr>()!.levelPartHeight);
        foreach (var number in config.fragmentIndex)
        {
            if (!library.TryGetValue(number, out var template))
            {
                Log.Error($"未找到对应片段 : {number}");
                continue;
            }

            var part = World.Instantiate(template, Transform);
            if (parts.Count > 0)
            {
                var above = parts[^1];
                part.Transform.Position = above.Transform.Position + above.posEnd - part.posStart - new Vector3(0, height, 0);
            }

            part.Object.SetActive(true);
            part.SetState(parts.Count == 0 ? DeziQuibLevelPart.EState.Current : DeziQuibLevelPart.EState.Next);
            parts.Add(part);
        }

        if (parts.Count == 0) return false;
        bgPart!.Position = parts[^1].Transform.Position - new Vector3(0, height, 0);
        return true;
    }

    public override IEnumerator InitLevel()
    {
        yield return null;
        Eye.TranToLevel2(curPart.Transform.Position);
        Signs.ShowUI(parts.Count, 0);
        ball!.ResetLife();
        ball.ResetBall();
    }

    /// <summary>The ball is in the hole.</summary>
    public void NextPartTransition() => StartRoutine(Next());

    private IEnumerator Next()
    {
        var (hole, isLast) = (curPart.Transform.Position + curPart.posEnd, partIndex == parts.Count - 1);
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile(isLast ? "confetti" : "stars", 1.5f, hole + new Vector3(0, 0.68f, 0));
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("ball_Holed", 2);
        Eye.Shake(0.15f, 0.1f);
        curPart.RaiseFlag();
        Signs.heartGroup!.Object.SetActive(false);
        Signs.ShowUI(parts.Count, partIndex + 1);
        yield return 0.5f;
        if (isLast)
        {
            ball!.StopBall();
            Root.Any<ProgressMgr>()!.FireWinRun();
            yield break;
        }

        var old = curPart;
        partIndex++;
        curPart.SetState(DeziQuibLevelPart.EState.Current);
        ball!.ResetLife();
        ball.ResetBall();
        ball.canAim = false;
        yield return Eye.TranToEnd(hole, 0.6f);
        old.SetState(DeziQuibLevelPart.EState.Hide);
        yield return Eye.TranToStart(curPart.Transform.Position + curPart.posStart, 0.4f);
        yield return Eye.TranToLevel(curPart.Transform.Position, 0.8f);
        Signs.heartGroup.Object.SetActive(true);
        ball.canAim = true;
    }
}

/// <summary>One board.</summary>
public sealed class DeziQuibLevelPart : QuibMono
{
    private static readonly Color Grey = new(0.62f, 0.6f, 0.7f);

    public enum EState
    {
        Hide,
        Current,
        Next,
    }

    /// <summary>Where the ball begins, seen from the board.</summary>
    public Vector3 posStart;

    /// <summary>Its hole.</summary>
    public Vector3 posEnd;

    public Transform? flag;

    /// <summary>A shot that gets there: degrees to the right of straight ahead, and its strength up to 1.</summary>
    public Vector2 solution;

    /// <summary>The ball has dropped in.</summary>
    [NotStored] public bool isEnd;

    /// <summary>Those that are still to come lie in the shade.</summary>
    public void SetState(EState state)
    {
        Object.SetActive(state != EState.Hide);
        foreach (var part in Object.GetAllBelow<MeshRenderer>()) part.Values.Set("_Color", state == EState.Next ? Grey : Color.White);
    }

    public void RaiseFlag()
    {
        if (flag != null) flag.JumpTo(flag.Position, 0.8f, 0.45f);
    }
}
