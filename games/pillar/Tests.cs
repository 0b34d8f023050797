/*
 * Plays the pillar game on a test host and checks its rules from outside. Most tests call Start,
 * which plays a level and finds the thrower, and then Throw, which sets the height of the ball
 * just before the knife goes, so that a hit or a miss does not hang on timing. The stage then runs
 * on by frames, by seconds or until a condition holds, and the test reads the thrower, the pieces
 * or what the host has heard. A few tests press the screen instead, to check the path from a
 * finger to a throw.
 */
using Client.Games;
using PillarRace;

namespace Tests.Games;

/// <summary>
/// Tests of one xUnit collection do not run side by side. These share PillarRaceEnter.Instance and
/// MyGameManager.Getinstance, which are static.
/// </summary>
[Collection("client")]
public class PillarTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "pillar");

    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    [Theory, MemberData(nameof(Levels))]
    public void EachTowerCanBeWonAndLost(int level) => Page.LetAllPlay(level);

    /// <summary>With how many knives in the tower, and how many are left; the lowest one always is.</summary>
    [Theory]
    [InlineData(0.35f, 8, 9)]
    [InlineData(0.25f, 8, 4)]
    [InlineData(0.25f, 2, 1)]
    public void AKnifeThrownTooLateCostsFive(float above, int before, int after)
    {
        using var host = Start(1, out var thrower);
        while (thrower.chanum < before) Throw(host, thrower, 3);
        // At 0.35 the ball clears the gap and at 0.25 it is hit. A hit still uses up the slot, so
        // 8 becomes 9, and then banumzon + 1 = 5 knives come out, which leaves 4. From 2 it goes
        // to 3, and the pulling stops at 1.
        Throw(host, thrower, above);
        Assert.Equal(before + 1, thrower.chanum);
        host.Stage.Until(() => thrower.isclick);
        Assert.Equal(after, thrower.chanum);
        // Pulled-out knives stay in _arrdao to be used again, so its length says nothing. The
        // knives are counted by their own state, which must agree with chanum.
        Assert.Equal(after, thrower._arrdao.Count(knife => knife.dong && knife.Object.IsActive));
        Assert.False(thrower.Ball.iszha);
    }

    /// <summary>For towers of one template. Before it, the first mark shows.</summary>
    [Theory]
    [InlineData(4, 2, "geshang baifen1")]
    [InlineData(5, 2, "gedan baifen2")]
    [InlineData(5, 0, "gedan")]
    [InlineData(5, 7, "gedan baifen1")]
    public void APieceOfATowerShowsWhereItIs(int place, int quarter, string shown)
    {
        var parts = new[] { "gedan", "geshang", "baifen1", "baifen2", "baifen3" }.Select(name => new SceneObject(name)).ToArray();
        // Only baifen1 of the three marks is on at first, so the rows show whether Onset turns
        // marks off as well as on. The names in a row must follow the order of parts, because the
        // filter keeps that order.
        parts[3].SetActive(false);
        parts[4].SetActive(false);
        var piece = new SceneObject("Piece").Add<GeziScr>();
        piece.gedan = parts[0];
        piece.geshang = parts[1];
        piece.baifen1 = parts[2];
        piece.baifen2 = parts[3];
        piece.baifen3 = parts[4];
        piece.Onset(place, quarter);
        Assert.Equal(shown.Split(' '), parts.Where(part => part.IsSelfActive).Select(part => part.Name));
    }

    /// <summary>Also when he stands on the lowest knife just then.</summary>
    [Fact]
    public void TheFirstTouchDoesNotHitHim()
    {
        using var host = new TestHost(PillarRaceEnter.Instance);
        var player = host.Play(1);
        var thrower = player.Find<ChaDao>();
        player.Until(() => MyGameManager.Getinstance.iskaishi && thrower.Ball.istan, 5);
        // It ends at a hit as well as at the fourth knife, so a hit reaches the assertion below
        // instead of being waited out.
        player.Follow(() => new(360, 800), () => thrower.chanum > 3 || thrower.Ball.iszha, 1);
        Assert.False(thrower.Ball.iszha);
    }

    [Fact]
    public void TheThirdKnifeThatHitsHimIsTheLast()
    {
        using var host = Start(1, out var thrower);
        for (var i = 0; i < 3; i++)
        {
            // Looked at before each throw: neither the first nor the second hit may have ended the
            // level.
            Assert.Empty(host.Heard);
            // After a hit isclick is false until the knives are out, so the next throw has to wait
            // for it.
            host.Stage.Until(() => thrower.isclick);
            Throw(host, thrower, 0);
        }

        host.Stage.Frames(2);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>Hosts read it from the state alone.</summary>
    [Fact]
    public void OnlyALossIsFinished()
    {
        using var host = Start(1, out _);
        // A win is heard as "Finish True 51" but leaves the state at SUSPEND. Only Fail, further
        // down, brings FINISH, though both are heard.
        PillarRaceEnter.Instance.btnLables["Finish"]();
        Assert.Equal(Kesh.GAME_STATE.SUSPEND, host.Game.State());
        host.Game.Reset();
        host.Deliver();
        host.Game.Fail();
        Assert.Equal(Kesh.GAME_STATE.FINISH, host.Game.State());
        Assert.Equal(["Finish True 51", "Finish False 51"], host.Heard);
    }

    /// <summary>He may throw again when the knives have been pulled out, and not before; also the second time.</summary>
    [Fact]
    public void WhoeverThrowsAtRedWaitsEachTime()
    {
        using var host = Start(5, out var thrower);
        var guards = host.Game.World!.Find<Manager>()!.cicontrol;
        foreach (var slot in new[] { 14, 19 })
        {
            // A loop on chanum and not a count of throws: a knife on the way up may also meet red,
            // and then chanum falls back.
            while (thrower.chanum < slot)
            {
                host.Stage.Until(() => thrower.isclick);
                Throw(host, thrower, 3);
            }

            // Waits until a red piece is in front. The height is that of the knife, a quarter
            // above its slot: 14 * 0.5 + 0.25 = 7.25.
            host.Stage.Until(() => thrower.isclick && guards.Getistui(slot * Thrower.SlotHeight + 0.25f));
            Throw(host, thrower, 3);
            host.Stage.Frames(2);
            Assert.Equal((false, slot + 1), (thrower.isclick, thrower.chanum));
            host.Stage.Until(() => thrower.isclick);
            // The throw made it slot + 1 and five knives came out: 15 becomes 10 and, the second
            // time, 20 becomes 15.
            Assert.Equal(slot - 4, thrower.chanum);
        }
    }

    /// <summary>By the seconds between the last throw and the landing, also when he jumps in between.</summary>
    [Theory]
    [InlineData(0.45f, 1, true)]
    [InlineData(0.1f, 4)]
    [InlineData(0.2f, 3)]
    [InlineData(0.3f, 2)]
    [InlineData(0.45f, 1)]
    [InlineData(0.6f, 0)]
    public void TheLaterTheThrowTheHigherTheJump(float seconds, int grade, bool isResting = false)
    {
        using var host = Start(1, out var thrower);
        host.Stage.Until(() => thrower.Ball.istan);
        // With isResting this holds at once, and the throw comes while he still stands. Otherwise
        // it waits until he has left the knife.
        host.Stage.Until(() => thrower.Ball.istan == isResting);
        // So far above the slot the ball is not hit, and it does not land by itself before the
        // test puts it down.
        Throw(host, thrower, 20);
        // Throw has already run the stage on, and the usual frame is taken off for that.
        host.Stage.Seconds(seconds - Stage.UsualFrame);
        // Puts him onto the knife just thrown, so that he lands now and the time since the throw
        // is the one in the row.
        thrower.Ball.Transform.Position = thrower._arrdao[thrower.chanum - 1].Transform.Position with { X = 1.5f };
        host.Stage.Until(() => thrower.Ball.istan);
        Assert.Equal(grade, thrower.Ball.chadengji);
    }

    /// <summary>Before slot 12 a shutter turns in level 4, and a drawer slides in level 6.</summary>
    [Theory]
    [InlineData(4, 2.5f, false, true)]
    [InlineData(4, 4.7f, false, false)]
    [InlineData(4, 6.7f, true, true)]
    [InlineData(6, 2.5f, false, true)]
    [InlineData(6, 5.5f, false, false)]
    [InlineData(6, 6.5f, true, true)]
    public void OnlyARedPieceInFrontStopsAKnife(int level, float seconds, bool stops, bool breaks)
    {
        using var host = Start(level, out _);
        var world = host.Game.World!;
        host.Stage.Until(() => world.Clock.Time >= seconds);
        var guards = world.Find<Manager>()!.cicontrol;
        var height = 12 * Thrower.SlotHeight + 0.25f;
        // The pieces lie at multiples of 0.5, which a float holds exactly, so comparing with ==
        // works. Single fails the test if there is no such piece or more than one.
        var piece = guards.Object.GetAllBelow<Piece>().Single(piece => piece.Transform.Position.Y == 12 * Thrower.SlotHeight);
        Assert.Equal(stops, guards.Getistui(height));
        using (world.Use()) guards.Zhaci(height);
        host.Stage.Frames(2);
        // Three cases: at 2.5 seconds the piece breaks without stopping the knife, in the middle
        // row it is out of the way and stays whole, and in the last it stops the knife and breaks
        // too.
        Assert.Equal(breaks, piece.IsDestroyed);
        Assert.False(guards.Getistui(height));
    }

    /// <summary>The finger may lie on.</summary>
    [Fact]
    public void WhoAloneIsHiddenThrowsAgainWhenHeIsBack()
    {
        using var host = Start(1, out var thrower);
        thrower.Object.SetActive(false);
        // Chayidao returns at once while its object is hidden. That call must leave nothing behind
        // that holds up the next throw.
        using (host.Game.World!.Use()) thrower.Chayidao();
        thrower.Object.SetActive(true);
        var slot = thrower.chanum;
        Throw(host, thrower, 1);
        Assert.Equal(slot + 1, thrower.chanum);
    }

    /// <summary>
    /// The caller owns the host and must dispose of it, hence the using at each call.
    /// </summary>
    private static TestHost Start(int level, out ChaDao thrower)
    {
        var host = new TestHost(PillarRaceEnter.Instance);
        host.Play(level);
        thrower = host.Game.World!.Find<ChaDao>()!;
        return host;
    }

    /// <param name="above">How far he is above the slot.</param>
    private static void Throw(TestHost host, ChaDao thrower, float above)
    {
        var ball = thrower.Ball.Transform;
        // Measured from the next knife, as Chayidao measures it against Gap: 3 passes and 0 is a
        // hit. There must be a next slot, so this cannot be called once the tower is full.
        ball.Position = ball.Position with { Y = thrower._arrdao[thrower.chanum].Transform.Position.Y + above };
        using (host.Game.World!.Use()) thrower.Chayidao();
        host.Stage.Frames();
    }

    [Fact]
    public void WhoeverHasASecondFingerThereThrowsOn()
    {
        using var host = new TestHost(PillarRaceEnter.Instance);
        var player = host.Play(1);
        var screen = host.World.Device.Worlds;
        foreach (var finger in new[] { 0, 1 })
        {
            screen.PointerDown(new(200 + 300 * finger, 600), finger);
            player.Seconds(0.1f);
        }

        foreach (var finger in new[] { 0, 1 })
        {
            screen.PointerUp(new(200 + 300 * finger, 600), finger);
            player.Seconds(0.1f);
            // Lifting the first finger leaves isdian true, because the second still lies there.
            // Only when that one is lifted too does it become false.
            Assert.Equal(finger == 0, player.Find<EventClick>().isdian);
        }
    }

    /// <summary>He would throw on for ever, and pin himself to the tower.</summary>
    [Fact]
    public void ALevelThatIsHiddenUnderAFingerLetsItGo()
    {
        using var host = new TestHost(PillarRaceEnter.Instance);
        var player = host.Play(1);
        var screen = host.World.Device.Worlds;
        // In the first pass the finger is lifted while the level is hidden. The second is a plain
        // press and release, to show that input still works afterwards.
        foreach (var isHidden in new[] { true, false })
        {
            screen.PointerDown(new(360, 600));
            player.Seconds(0.1f);
            if (isHidden) Show(false);
            screen.PointerUp(new(360, 600));
            player.Seconds(0.1f);
            if (isHidden) Show(true);
            Assert.False(player.Find<EventClick>().isdian);
        }

        void Show(bool isSeen)
        {
            using (player.World.Use()) host.Game.gameObj!.SetActive(isSeen);
        }
    }
}
