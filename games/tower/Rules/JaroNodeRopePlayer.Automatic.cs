using System.Collections;

namespace DiviveZeri.JaroNodeRope;

// What builds itself.
public sealed partial class JaroNodeRopePlayer
{
    private const float Step = 0.1f;
    private const int BridgeStages = 5;

    /// <summary>How high one stands on the stage, and how far from the next.</summary>
    private const float Deck = 0.5f, BesideEachOther = 1.25f;

    /// <summary>From one joint of a triangle with sides of 2 to the next.</summary>
    private static readonly Vector3 Across = new(MathF.Sqrt(3), 0, 0), Down = new(0, -1, 0);

    public bool isAutoBuilding { get; private set; }

    /// <summary>How many joints were left at the goal.</summary>
    public int SavedPoints { get; private set; }

    /// <summary>The joints that are left climb on from the goal as a ladder; then the height is shown, and the level is won.</summary>
    public void AutomaticBuild(JaroNodeRopeFinishNode finishNode)
    {
        if (isAutoBuilding) return;
        isAutoBuilding = true;
        SavedPoints = usablePointNum;
        StartRoutine(Climb(finishNode));
    }

    /// <summary>A bridge of triangles grows to both sides of a joint.</summary>
    public void AutomaticBuildProp(JaroNodeRopePoint touched) => StartRoutine(GrowBridge(touched), rests: false);

    private IEnumerator Climb(JaroNodeRopeFinishNode goal)
    {
        GameEntry.Of(World)?.IsWon = true;
        yield return 0.5f;
        pointBox!.StopeWarning();
        var old = goal.startPoint!;
        var last = goal.endPoint!;
        for (var i = 0; usablePointNum > 0; i++)
        {
            yield return Step;
            TakeFromBox();
            var length = goal.line!.sLength;
            var made = i == 0
                ? AddPoint(last.Transform.Position + new Vector3(0, MathF.Sqrt(4 - length * length), 0))
                : AddPoint(old.Transform.Position + new Vector3(0, 2, 0));
            if (i == 0) (old, last) = (last, old);
            Tie(old, made);
            Tie(last, made);
            old = last;
            last = made;
            UpDateHighestNode();
            UpDateCameraPos();
        }

        pointBox.Leave();
        yield return 0.3f;
        UpDateHighestNode();
        ShowHeight(goal.Transform.FindDeep("flag"));
        var men = GetAbove<JaroNodeRopeQuibLevel>()!.littleMans;
        for (var i = 0; i < men.Count; i++) men[i].Celebrate(goal.Transform, new((i - (men.Count - 1) / 2f) * BesideEachOther, Deck, -1));
        yield return 1.4f;
        Root.Manager<ProgressMgr>()!.FireWinRun();
    }

    /// <param name="planted">The flag of the stage goes up to the top.</param>
    private void ShowHeight(Transform? planted)
    {
        var top = highestPoint!.Transform.Position;
        resultLine!.Transform.Position = new(0, top.Y, 0);
        flag!.Transform.Position = planted == null ? top : planted.Position;
        if (planted != null) planted.Object.SetActive(false);
        flag.Transform.JumpTo(top, 1.2f, 0.6f);
        resultLine.SetActive(true);
        flag.SetActive(true);
        if (resultLine.Get<SpriteRenderer>() is { } mark)
        {
            mark.Color = mark.Color.Fade(0);
            mark.OpacityTo(1, 0.5f);
        }

        Signs.uiResult!.ShowPanel((int)top.Y * 10, top);
    }

    private IEnumerator GrowBridge(JaroNodeRopePoint touched)
    {
        yield return Step;
        var foot = AddPoint(touched.Transform.Position + 2 * Down);
        Tie(touched, foot);
        var right = (touched, foot);
        var left = (touched, foot);
        for (var i = 1; i < BridgeStages; i++)
        {
            yield return Step;
            right = Span(right, Across);
            left = Span(left, -Across);
        }
    }

    /// <summary>Two triangles more, up to the next upright beam.</summary>
    private (JaroNodeRopePoint Top, JaroNodeRopePoint Foot) Span((JaroNodeRopePoint Top, JaroNodeRopePoint Foot) from, Vector3 way)
    {
        var middle = AddPoint(from.Top.Transform.Position + way + Down);
        Tie(from.Top, middle);
        Tie(from.Foot, middle);
        var foot = AddPoint(middle.Transform.Position + way + Down);
        Tie(middle, foot);
        var top = AddPoint(middle.Transform.Position + way - Down);
        Tie(middle, top);
        Tie(top, foot);
        return (top, foot);
    }

    private void Tie(JaroNodeRopePoint start, JaroNodeRopePoint end) => FixNode(CreatNode(start, end));
}
