/*
 * Checks how ProgressMgr leads a game through running, win, loss and reset, and how FlowRules
 * change those ways. Open puts the rules into a static setting, builds the game from it and runs a
 * few frames; each test then fires steps and looks at the state or at what the host's callbacks
 * wrote to heard.
 */
using Quib;

namespace Tests.QuibCore;

public sealed class FlowTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly List<string> heard = [];
    private TrialGame root = null!;

    private ProgressMgr Flow => root.GetBelow<ProgressMgr>()!;

    public void Dispose()
    {
        // The setting is static and would otherwise carry one test's rules into the next.
        ProgressMgr.Settings = null;
        stage.Dispose();
    }

    [Fact]
    public void TheHostHearsOnlyTheLastEnd()
    {
        Open(new() { WinPause = 1, LossPause = 2 });
        Flow.FireWinRun();
        stage.Seconds(0.5f);
        Assert.Equal("win", Flow.state);
        // The loss at 0.5 s replaces the win that was due at 1 s. With its own pause of 2 s it is
        // reported at 2.5 s: nothing is heard at 2 s, only "lost" at 3 s.
        root.ForceLose();
        stage.Seconds(1.5f);
        Assert.Empty(heard);
        stage.Seconds(1);
        Assert.Equal(["lost"], heard);
    }

    [Fact]
    public void ALostLevelCanBeginAnew()
    {
        Open(new() { ResetGap = 1 });
        Flow.FireFailRun();
        var before = root.GetBelow<TrialLevel>();
        Flow.ResetLua();
        stage.Frames(10);
        Assert.Equal("running", Flow.state);
        Assert.NotSame(before, root.GetBelow<TrialLevel>());
        // A reset while already running changes nothing and reports no second loss.
        Flow.ResetLua();
        Assert.Equal("running", Flow.state);
        Assert.Equal(["lost"], heard);
    }

    [Fact]
    public void WaysDifferFromGameToGame()
    {
        // More adds a way from "win" to "transition", Less takes the forced loss away from
        // "running", and Apart stops layers 12 and 13 from touching, in whichever order they are
        // asked for.
        Open(new() { More = [("win", "tReset", "transition")], Less = [("running", "tForceFail")], Apart = [(12, 13)] });
        root.ForceLose();
        Assert.Equal("running", Flow.state);
        Flow.FireWinRun();
        Flow.ResetLua();
        Assert.Equal("transition", Flow.state);
        Assert.False(stage.World.Layers.Touch(13, 12));
    }

    [Fact]
    public void ALevelThatIsNotThereIsLost()
    {
        Open(new(), level: 9);
        Assert.Equal(["lost"], heard);
    }

    private void Open(FlowRules rules, int level = 1)
    {
        ProgressMgr.Settings = rules;
        root = stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(ProgressMgr), typeof(QuibLevelMgr)).WithLevels(1)).Get<TrialGame>()!;
        root.levelIndex = level;
        // The callbacks are set before the first frames run, because a missing level is reported
        // as lost within them.
        root.onWin = () => heard.Add("won");
        root.onFail = () => heard.Add("lost");
        stage.Frames(10);
    }
}
