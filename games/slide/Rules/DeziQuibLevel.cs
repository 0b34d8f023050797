using System.Collections;
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>A stack of boards. The start of each lies right below the hole of the one before.</summary>
public sealed class DeziQuibLevel : QuibLevel
{
    private const float Shade = 0.3f;

    /// <summary>How far the glow of the floor may be from its colour, on the circle of colours.</summary>
    private const float HueRange = 0.15f;

    /// <summary>From the floor of a board down to the land on which it stands.</summary>
    private const float Edge = 0.31f;

    public DeziLevel_Ball? ball;

    /// <summary>Whoever looks on from behind the board.</summary>
    public DeziOnlooker? onlooker;

    /// <summary>They take turns, three levels each.</summary>
    public List<DeziOnlooker> onlookers = [];

    [NotStored] public DeziLevelConfig? levelConfig;
    [NotStored] public DeziColorMgr.DeziColorPair colorPair;

    private readonly List<DeziQuibLevelPart> parts = [];

    /// <summary>The land under the board in play; those that come next are hidden by it.</summary>
    private Transform? bgPart;

    /// <summary>From board to board.</summary>
    private float height;

    public int partIndex { get; private set; } = -1;

    public IReadOnlyList<DeziQuibLevelPart> levelParts => parts;

    public DeziQuibLevelPart? curPart => partIndex >= 0 && partIndex < parts.Count ? parts[partIndex] : null;

    /// <summary>That of the floor in play.</summary>
    public Color groundColor { get; private set; }

    public Color groundEmissionColor { get; private set; }

    private CameraMgr Eye => Root.Any<CameraMgr>()!;

    private UIMgr Signs => Root.Any<UIMgr>()!;

    private bool IsLast => partIndex >= parts.Count - 1;

    public void Invite(int levelIndex)
    {
        onlooker = onlookers[(levelIndex - 1) / 3 % onlookers.Count];
        foreach (var guest in onlookers) guest.Object.SetActive(guest == onlooker);
    }

    /// <summary>Builds its boards. False if there is nothing to play.</summary>
    public bool Gen()
    {
        var manager = Root.Any<DeziLevelMgr>()!;
        height = Root.Any<ConfigMgr>()!.levelPartHeight;
        groundColor = Color.Lerp(colorPair.groundColor, new(0, 0, 0), Shade);
        groundEmissionColor = DeziColorMgr.ColorToEmission(groundColor, World.Dice.Range(-HueRange, HueRange));
        foreach (var number in levelConfig!.fragmentIndex)
        {
            if (!manager.levelParts.TryGetValue(number, out var template))
            {
                Log.Error($"未找到对应片段 : {number}");
                continue;
            }

            var part = World.Instantiate(template, Transform);
            part.Object.SetActive(true);
            parts.Add(part);
        }

        if (parts.Count == 0) return false;
        bgPart = World.Instantiate(manager.bgPartTemplate!, Transform);
        bgPart.Object.SetActive(true);
        SyncPartsView(true);
        ball!.SyncColor(colorPair);
        return true;
    }

    /// <summary>The level is built; its first board is next.</summary>
    public IEnumerator Init()
    {
        yield return null;
        partIndex = -1;
        NextPart();
    }

    public override IEnumerator InitLevel()
    {
        ShowWay(0);
        ball!.ResetLife();
        ball.ResetBall();
        yield return 0;
    }

    public void NextPart()
    {
        if (!IsLast)
        {
            partIndex++;
            SyncPartsView(false);
        }

        Eye.TranToLevel2(curPart!.Transform.Position);
    }

    /// <summary>The ball is in the hole.</summary>
    public void NextPartTransition() => StartRoutine(Next());

    /// <param name="fromGen">The boards are new, and have to be stacked first.</param>
    private void SyncPartsView(bool fromGen)
    {
        for (var i = 0; i < parts.Count; i++)
        {
            var part = parts[i];
            part.level = this;
            part.index = i;
            if (fromGen && i > 0) part.Transform.Position = Below(parts[i - 1]) - part.posStart with { Y = 0 };
            part.SetState(i > partIndex ? DeziQuibLevelPart.EState.Next : i == partIndex ? DeziQuibLevelPart.EState.Current : DeziQuibLevelPart.EState.Hide);
        }

        LayLand();

        Vector3 Below(DeziQuibLevelPart part) => part.Transform.Position + part.posEnd - new Vector3(0, height, 0);
    }

    private void ShowWay(int done) => Signs.ShowUI(Root.levelIndex, Root.levelIndex + 1, parts.Count - 1, done);

    private void LayLand()
    {
        var part = parts[Math.Max(0, partIndex)];
        bgPart!.Position = part.Transform.Position - new Vector3(0, Edge, 0);
        onlooker!.StandBehind(part);
    }

    private IEnumerator Next()
    {
        var old = curPart!;
        var hole = curPart!.Transform.Position + curPart.posEnd;
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile(IsLast ? "confetti" : "stars", 1.5f, hole + new Vector3(0, 0.68f, 0));
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("ball_Holed", 2);
        Eye.Shake(0.15f, 0.1f);
        old.RaiseFlag();
        ShowWay(partIndex + 1);
        ball!.CloseUI();
        if (IsLast) GameEntry.Of(World)?.IsWon = true;
        yield return 0.5f;
        if (IsLast)
        {
            ball.StopBall();
            Root.Any<ProgressMgr>()!.FireWinRun();
            yield break;
        }

        partIndex++;
        curPart!.SetState(DeziQuibLevelPart.EState.Current);
        ball.ResetLife();
        ball.ResetBall();
        ball.canAim = false;
        yield return Eye.TranToEnd(hole, 0.6f);
        old.SetState(DeziQuibLevelPart.EState.Hide);
        LayLand();
        yield return Eye.TranToStart(curPart.Transform.Position + curPart.posStart, 0.4f);
        yield return Eye.TranToLevel(curPart.Transform.Position, 0.8f);
        ball.OpenUI();
        ball.canAim = true;
        World.Input.PressAgain();
    }
}
