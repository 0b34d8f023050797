/*
 * Holds the two tree counts that the rest of the garden reads, and runs the timed ending. Each
 * tree's headofrays adds itself to nooftrees at its start, then changes connectingtrees and calls
 * match when it blooms. Equal counts start Confirm, which checks again before it declares the win.
 */
using System.Collections;

namespace BriskShuiGuanNew;

/// <summary>Counts the trees in bloom, and ends the level when all are.</summary>
public sealed class checker : Component
{
    private const float Doubt = 0.2f, Applause = 1, End = 3;

    /// <summary>Shown when all are in bloom.</summary>
    public SceneObject? pop;

    public ui? uimanager;

    private bool isSolved;

    [field: NotStored] public int nooftrees { get; set; }
    [field: NotStored] public int connectingtrees { get; set; }

    /// <summary>To be called at each bloom.</summary>
    public void match()
    {
        if (nooftrees == connectingtrees) StartRoutine(Confirm());
    }

    protected override void OnCreate() => Script.GameCore.Level.BriskShuiGuanNewLevel.Instance!.Checker = this;

    protected override void OnStart()
    {
        if (pop != null) pop.SetActive(false);
    }

    private IEnumerator Confirm()
    {
        yield return Wait.Seconds(Doubt);
        // A tree may wither during the 0.2 seconds, or bloom again and start a second Confirm;
        // isSolved lets just one through.
        if (isSolved || nooftrees != connectingtrees) yield break;
        isSolved = true;
        GameEntry.Of(World)?.IsWon = true;
        // Runs beside this routine: the pop-up comes 1 second from here, the end of the level 3.
        StartRoutine(Finish());
        AudioManager.Instance.Play("pop");
        yield return Wait.Seconds(Applause);
        if (pop != null) pop.SetActive(true);
        AudioManager.Instance.Play("win");
    }

    private IEnumerator Finish()
    {
        yield return Wait.Seconds(End);
        var lesson = Transform.Parent!.Find("Rookie");
        if (lesson != null) lesson.Object.SetActive(false);
        BriskShuiGuanNewEnter.Instance.Finish();
    }
}
