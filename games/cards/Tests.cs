/*
 * Plays levels of the card game without a screen and checks what comes of it. Most tests start a
 * level through a TestHost, press once to set off, let time pass with Seconds or Until, and then
 * look at components or at what the host has heard. The rules for gates and file names are checked
 * directly from small tables, and the camera on a bare Stage. Where a runner need not reach a
 * thing, its touch is made by calling OnRunner through ITouched, as the things implement it
 * explicitly.
 */
using CardRun;
using Client.Games;

namespace Tests.Games;

/// <summary>
/// Tests within one xUnit collection run one after another, so static state such as
/// AudioManager.Instance is not used by two of them at once.
/// </summary>
[Collection("client")]
public class CardsTests
{
    /// <summary>
    /// The numbers lie at the edges of the blocks of six: 6 is still in 1 to 6, 7 opens 7 to 12,
    /// and 48 closes 43 to 48.
    /// </summary>
    [Theory]
    [InlineData(6, "level1_6a.prefab")]
    [InlineData(7, "level7_12a.prefab")]
    [InlineData(48, "level43_48a.prefab")]
    public void SixLevelsShareAFile(int level, string file) => Assert.EndsWith("/" + file, CardRunEnter.PathOf(level));

    /// <summary>
    /// The result is a position, 0 or 1. Only -2 with 4 gives the second; with two bad gates, -3
    /// and -4, it is the first again.
    /// </summary>
    [Theory]
    [InlineData(2, 5, 0)]
    [InlineData(-2, 4, 1)]
    [InlineData(3, -1, 0)]
    [InlineData(-3, -4, 0)]
    public void OfAPairOfGatesTheFirstCountsUnlessOnlyTheSecondIsGood(int first, int second, int chosen) =>
        Assert.Equal(chosen, PeopleController.Chosen(first, second));

    /// <summary>
    /// The last argument is a floor: 8 + 3 gives 11, while 8 - 3 would give 5 and is raised to 6.
    /// </summary>
    [Theory]
    [InlineData(8, 3, 11)]
    [InlineData(8, -3, 6)]
    public void BadGatesLeaveALittle(float range, int by, float then) => Assert.Equal(then, DoorTrigger.Changed(range, by, 6));

    [Fact]
    public void EachCardCutsOneRopeAndWhoIsTooEarlyFalls()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(1);
        var box = player.World.FindAll<BoxController>().MinBy(box => box.Transform.Position.Z)!;
        Assert.Equal(4, box.Left);
        player.Press(new Vector2(360, 900));
        // Waiting for 3 before 0 shows that the first card takes one rope and not all four.
        player.Until(() => box.Left == 3);
        player.Until(() => box.Left == 0);
        Assert.Empty(host.Heard);
        // Nothing cuts a saw.
        player.Seconds(9);
        // The whole list is compared, so a second report of the end would fail as well.
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>The second magician, by one who throws nine metres far.</summary>
    private static PeopleController Free(TestHost host, out GamePlayer player)
    {
        player = host.Play(2);
        player.Press(new Vector2(360, 900));
        var group = player.Find<PeopleController>();
        // Set before he is freed, so that the tests can see whether 9 is handed on to him.
        group.Notify(9);
        var post = player.Find<RopePeopleController>();
        // Cuts without any card. Calls after the last rope do nothing, so five may be more than
        // are needed.
        for (var i = 0; i < 5; i++) post.MoveToTargetLocation();
        return group;
    }

    [Fact]
    public void WhoIsFreedRunsAlongAndHasWhatTheOtherHas()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var group = Free(host, out var player);
        // Longer than the second it takes to join and the 1.2 seconds until he throws.
        player.Seconds(1.5f);
        var runners = group.Runners;
        Assert.Equal([9f, 9f], runners.Select(runner => runner.forwardDistance));
        Assert.Equal(1.4f, MathF.Abs(runners[0].Transform.LocalPosition.X - runners[1].Transform.LocalPosition.X), 0.05f);
        runners[0].PlayerDeath();
        // Time for the survivor to move to the middle. The host must hear nothing yet, since one
        // is still running.
        player.Seconds(1.2f);
        Assert.Empty(host.Heard);
        Assert.Equal(0, group.Runners.Single().Transform.LocalPosition.X, 0.05f);
        group.Runners.Single().PlayerDeath();
        player.Seconds(1.2f);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void WhoIsFreedInheritsFromSomebodyWhoFallsMeanwhile()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var group = Free(host, out var player);
        // She falls while he is still joining. He copies from her at the end of that second, when
        // she is no longer among the runners.
        group.Runners[0].PlayerDeath();
        player.Seconds(1.5f);
        Assert.Equal(9, group.Runners.Single().forwardDistance);
    }

    [Fact]
    public void NobodyWaitsForARunnerWhomAScriptTakesAway()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(1);
        player.Press(new Vector2(360, 900));
        // Destroying her goes past PlayerDeath, so the group has to notice by itself that nobody
        // is left.
        player.Find<PlayerController>().Object.Destroy();
        player.Seconds(1);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void EachOfTwoTakesOneGateOfAPair()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(6);
        player.Press(new Vector2(360, 900));
        var post = player.Find<RopePeopleController>();
        for (var i = 0; i < 5; i++) post.MoveToTargetLocation();
        player.Seconds(1.5f);
        var runners = player.Find<PeopleController>().Runners;
        var good = player.World.FindAll<DoorTrigger>().Single(gate => gate.Number > 0);
        // Both runners touch the good gate twice and then its neighbour, six touches in all, and
        // must still end level at 12.
        foreach (var gate in new ITouched[] { good, good, good.Beside! })
            foreach (var runner in runners) gate.OnRunner(runner);
        Assert.Equal([12f, 12f], runners.Select(runner => runner.forwardDistance));
    }

    /// <summary>Where only one gate of a pair counts, one hears when it is decided.</summary>
    [Fact]
    public void ThePairOfGatesIsHeardWithTheSecond()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(6);
        player.Press(new Vector2(360, 900));
        var post = player.Find<RopePeopleController>();
        for (var i = 0; i < 5; i++) post.MoveToTargetLocation();
        player.Seconds(1.5f);
        var group = player.Find<PeopleController>();
        group.singleEntry = true;
        var good = player.World.FindAll<DoorTrigger>().Single(gate => gate.Number > 0);
        ((ITouched)good).OnRunner(group.Runners[0]);
        // With singleEntry set, the first runner's touch is silent; the sound comes once the
        // second has touched the other gate.
        Assert.False(IsHeard());
        ((ITouched)good.Beside!).OnRunner(group.Runners[1]);
        Assert.True(IsHeard());

        bool IsHeard() => AudioManager.Instance!.Object.GetAll<SoundSource>()
            .Any(source => source.IsPlaying && source.Sound == AudioManager.Instance.allClips[AudioManager.Better]);
    }

    [Fact]
    public void ASoundCanGoOn()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(1);
        var sounds = AudioManager.Instance!;
        // With true as second argument the clip must still be playing 20 seconds later.
        sounds.PlaySound(AudioManager.Better, true);
        player.Seconds(20);
        Assert.Contains(sounds.Object.GetAll<SoundSource>(), source => source.IsPlaying && source.Sound == sounds.allClips[AudioManager.Better]);
    }

    [Fact]
    public void ABombBurstsAndIsGone()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(5);
        player.Press(new Vector2(360, 900));
        var bomb = player.World.FindAll<Hazard>().First(thing => thing.Explodes);
        ((ITouched)bomb).OnRunner(player.Find<PeopleController>().Runners[0]);
        // It bursts at once but is switched off 0.3 seconds later, so it is still there now and
        // gone after half a second.
        Assert.True(bomb.Object.IsActive);
        player.Seconds(0.5f);
        Assert.False(bomb.Object.IsActive);
    }

    [Fact]
    public void WhoFallsStaysWhereHeFell()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var group = Free(host, out var player);
        player.Seconds(1.5f);
        var (first, second) = (group.Runners[0], group.Runners[1]);
        first.PlayerDeath();
        // He was just going to take her place.
        player.Seconds(0.2f);
        second.PlayerDeath();
        // Noted after his death: a move to the middle that went on would carry him away from here
        // within the next second.
        var place = second.Transform.Position;
        player.Seconds(1);
        Assert.Equal(place, second.Transform.Position);
    }

    [Fact]
    public void ASecondPadBringsThemDownAsOneDoes()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(9);
        player.Press(new Vector2(360, 900));
        var group = player.Find<PeopleController>();
        var runner = group.Runners[0];
        var pace = group.Course.Follow.Speed;
        foreach (var pad in player.World.FindAll<JumpController>())
        {
            ((ITouched)pad).OnRunner(runner);
            // After 1.4 seconds they are on the way down, which begins at 1.07 and ends at 1.67,
            // so the next pad catches them in the air.
            player.Seconds(1.4f);
        }

        // With the 1.4 seconds before, this makes 1.9 since the last pad, enough to have landed.
        player.Seconds(0.5f);
        Assert.Equal((pace, 0), (group.Course.Follow.Speed, group.Transform.LocalPosition.Y));
    }

    [Fact]
    public void NobodyRunsOnWhenTheHostGivesUp()
    {
        using var host = new TestHost(CardRunEnter.Instance);
        var player = host.Play(1);
        player.Press(new Vector2(360, 900));
        var group = player.Find<PeopleController>();
        host.Game.Fail();
        // Taken after the failure, so any further step of the group shows.
        var place = group.Transform.Position;
        player.Seconds(1);
        Assert.Equal((place, true), (group.Transform.Position, group.Runners[0].isGameOver));
    }

    /// <summary>For levels whose camera goes along without turning.</summary>
    [Fact]
    public void ACameraCanStayAsFarFromARunnerAsItWas()
    {
        using var stage = new Stage();
        var runner = stage.World.Create("Runner").Transform;
        var eye = stage.World.Create<CameraCtrl>("Eye");
        eye.target = runner;
        eye.Transform.Position = new(0, 5, -8);
        // The first frame lets the camera take its distance, (0, 5, -8). Added to the runner's new
        // place (2, 1, 40) that gives (2, 6, 32); his quarter turn must change nothing.
        stage.Frames();
        runner.Position = new(2, 1, 40);
        runner.Euler = new(0, 90, 0);
        stage.Frames();
        Assert.Equal((new Vector3(2, 6, 32), Quaternion.Identity), (eye.Transform.Position, eye.Transform.Rotation));
    }
}
