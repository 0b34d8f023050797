using System.Collections;
using Quib;
using Quib.Fsm;

namespace DiviveZeri.ZoraZav;

/// <summary>From the start through a level to its end. One who gave up waits for the host to begin the level anew.</summary>
public sealed class ProgressMgr : QuibFlow
{
    /// <summary>A run lasts at least so many seconds before its level is built anew.</summary>
    private const float LeastRun = 1;

    private const float ClearingPause = 0.1f;

    /// <summary>Between the end of a game and the moment when the host hears of it.</summary>
    [NotStored] public Routine? endCore;

    /// <summary>The level is about to be built anew.</summary>
    [field: NotStored] public bool isRest { get; private set; }

    [field: NotStored] public bool ForceFail { get; private set; }

    protected override FlowRules Rules { get; } = new()
    {
        Less = [("running", "tForceFail"), ("win", "tForceFail")],
        More = [("running", "tForceFail", "transition"), ("win", "tForceFail", "transition")],
        Lesson = 0,
    };

    public override void FireForceFailRun()
    {
        if (isTesting)
        {
            FireEndRun();
            return;
        }

        ForceFail |= state is "running" or "win";
        Fire("tForceFail");
    }

    /// <summary>Also the end for which a game of the reef still waits.</summary>
    public override void KillEndCo()
    {
        base.KillEndCo();
        if (endCore is { IsRunning: true })
        {
            Log.Info("kill end core");
            endCore.Stop();
        }

        endCore = null;
    }

    public override void ResetLua()
    {
        if (state == "transition")
        {
            isRest = true;
            Fire("tPreTranEnd");
        }
        // Who gives up inside of a step, as when he hears of a win, has to wait for its end.
        else if (ForceFail) CallLater(ResetLua, 0);
        else base.ResetLua();
    }

    /// <summary>Which layers pass through each other is a matter of the game.</summary>
    public void SePhy2DCollisionMask()
    {
        var game = Root.Any<FishLevelMgr>()!.GameType;
        SetTouch(14, 14, game != ZoraZavGameType.Bubble);
        SetTouch(12, 12, game == ZoraZavGameType.PullRope);
        SetTouch(13, 14, game != ZoraZavGameType.PullRope);
        Tell("SePhy2DCollisionMask");
    }

    /// <summary>Takes back what the last run left. What is lent must go back before the level that holds it is destroyed.</summary>
    public void RestLevel()
    {
        if (Root.Any<ZoraZavGameMgr>() is { } game)
        {
            game.StopRoutines();
            game.ClearCache();
        }

        if (Root.Any<FishLevelMgr>() is { curLevel: { } level })
            foreach (var field in level.Object.GetAllBelow<BubbleGenBubble>(true)) field.GiveBack();
        if (Root.Pools is var pools && pools != null) pools.ReturnPoolAll();
        if (Root.Any<UIMgr>() is { } signs)
        {
            if (signs.Boss != null) signs.Boss.Object.SetActive(false);
            BubbleFightFollow[] labels = signs.gameCanvas == null ? [] : signs.gameCanvas.Object.GetAllBelow<BubbleFightFollow>(true);
            // One that follows nobody is their template.
            foreach (var label in labels.Where(label => label.target != null)) label.Object.Destroy();
        }

        if (Root.Any<MessageCenter>() is { } messages) messages.ClearListener();
        if (Root.Any<CameraMgr>() is not { follower: { } follower } cameras) return;
        follower.ResumeFollow();
        cameras.ZoomWith2D(cameras.DefalutOtherSize, 0);
    }

    protected override void OnTran(Transition<string, string> step)
    {
        ForceFail = step.Trigger == "tForceFail";
        if (step.Destination == "gamePre") SePhy2DCollisionMask();
    }

    protected override IEnumerator Prepare()
    {
        var levels = Root.Any<FishLevelMgr>()!;
        if (isRest)
        {
            RestLevel();
            levels.ClearLevel();
            yield return ClearingPause;
        }

        if (Root.Any<UIMgr>() is { } signs) signs.ShowUIs();
        levels.GenLevel(Root.levelIndex, isRest);
        isRest = false;
        Tell("GenLevel");
        if (levels.curLevel == null)
        {
            // There is nothing to play; the host shall not wait for ever.
            NFail();
            yield return Wait.Until(static () => false);
        }

        levels.StartGame();
        Tell("InitLevel");
    }

    protected override IEnumerator GoBack()
    {
        if (ForceFail) yield break;
        isRest = true;
        if (Root.Any<UIMgr>() is { } signs) yield return signs.OnGameRun();
        for (var time = inGameTiemr; time < LeastRun; time += Clock.Delta) yield return null;
        Fire("tPreTranEnd");
    }
}
