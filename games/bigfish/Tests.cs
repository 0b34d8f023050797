/*
 * Plays the eating game in a host without a window for its rules: who wins, how a fish grows, what
 * touches do and what a new beginning leaves behind. Most tests open a TestHost, play a level by
 * its number, change values or places directly and let time pass; the end of a level is read from
 * what the host has heard. MeetTheBoss is the shared way into a duel with a chosen lead. The
 * camera test needs no game and uses a bare Stage.
 */
using Client.Games;
using DiviveZeri.ZoraZav;

namespace Tests.Games;

[Collection("client")]
public class BigFishTests
{
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 6).Select(level => new TheoryDataRow<int>(level));

    [Theory]
    [MemberData(nameof(Levels))]
    public void WhoEatsWiselyBeatsTheBoss(int level)
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(level);
        BigFishPage.Eat(player);
        var game = player.Find<EatFishGameMgr>();
        // Waits for the first message to the host, which tells of the end; the text below names
        // both values and the place if the player has lost.
        player.Until(() => host.Heard.Count > 0, 30, "the end");
        Assert.True(host.Heard[0].StartsWith("Finish True", StringComparison.Ordinal),
            $"{game.player!.fishValue} against {game.boss!.fishValue} at {game.player.Transform.Position.X}");
    }

    /// <summary>Neither waiting nor tapping about leads past the boss.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(6, true)]
    public void ChanceDoesNotWin(int level, bool taps)
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(level);
        // A fixed seed, so that the taps are the same in each run.
        var dice = new Dice(5);
        // At most 300 rounds of 0.4 seconds, which is two minutes of play.
        for (var i = 0; i < 300 && host.Heard.Count == 0; i++)
        {
            if (taps) player.Press(new Vector2(dice.Range(100f, 700f), dice.Range(100f, 1100f)));
            player.Seconds(0.4f);
        }

        // Also fails if the level has not ended by then, since there is no first message.
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    [Fact]
    public void TheFishFollowsAFingerThatIsDragged()
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(2);
        var place = player.Find<EatFishGameMgr>().player!.Transform;
        // The finger goes down level with the fish and is dragged 4 units up, so a fish that
        // heeded only the first touch would not rise into the range below.
        player.Drag(1, player.PointOf(place.Position + new Vector3(4, 0, 0)), player.PointOf(place.Position + new Vector3(4, 4, 0)));
        player.Seconds(0.5f);
        Assert.InRange(place.Position.Y, 2, 5);
    }

    /// <summary>It keeps nothing of that touch, and in slow frames may swim on before it has forgotten it.</summary>
    [Fact]
    public void WhoIsTouchedWhileItGrowsStaysInSight()
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(2);
        var own = player.Find<EatFishGameMgr>().player!;
        // Enough for several sizes at once, so that the press falls into the time of growing.
        own.UpdateFishValue(70);
        player.Press(own.Transform.Position + new Vector3(4, 0, 0));
        player.Until(() => !own.isLevelUp);
        // Sets it swimming by hand, without a new touch.
        own.destination = own.Transform.Position + new Vector3(4, 3, 0);
        own.OnStartMove();
        player.Seconds(0.1f);
        // NaN and infinity are not finite, so a turn that could not be worked out shows here.
        Assert.True(float.IsFinite(own.Transform.Rotation.W));
    }

    /// <summary>What crosses several sizes at once climbs them one after another; the view widens at the last.</summary>
    [Theory]
    [InlineData(5, 101, 10)]
    [InlineData(6, 102, 11.2f)]
    [InlineData(70, 104, 12.4f)]
    public void WhoEatsEnoughGrows(int value, int size, float view)
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(1);
        var own = player.Find<EatFishGameMgr>().player!;
        // 5 stays at size 101 and 6 reaches 102, so the first step lies exactly between these two;
        // 70 has to climb three sizes.
        own.UpdateFishValue(value);
        player.Seconds(6);
        Assert.Equal(size, own.CurFishLevel.id);
        Assert.False(own.isLevelUp);
        Assert.Equal(view, player.World.MainCamera!.HalfHeight, 0.01f);
    }

    /// <summary>A tie is the boss's.</summary>
    [Theory]
    [InlineData(0, "Finish False")]
    [InlineData(1, "Finish True")]
    public void TheBossEatsWhoIsNotStronger(int more, string end)
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(2);
        MeetTheBoss(player, more);
        player.Until(() => host.Heard.Count > 0, 30, "the end");
        Assert.StartsWith(end, host.Heard[0]);
    }

    /// <summary>Nor does somebody who swims by, whether the player grows just before the boss comes or digests just then.</summary>
    [Theory]
    [InlineData(10.8f)]
    [InlineData(10)]
    public void WhoMeetsTheBossIsLeftAloneByOthers(float distance)
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(2);
        var game = player.Find<EatFishGameMgr>();
        var stranger = player.World.FindAll<CEatFishFish>().First(fish => fish.FishType == EFishType.NormalEnemy);
        var own = game.player!;
        // Both distances are beyond the default CheckDistance of 7, so there is still a stretch to
        // go before the duel begins.
        own.Transform.Position = game.boss!.Transform.Position - new Vector3(distance, 0, 0);
        player.Seconds(0.05f);
        using (player.World.Use())
        {
            own.UpdateFishValue(19);
            // Far above the player's 19, so that this fish could eat it if the duel did not keep
            // it out.
            stranger.UpdateFishValue(80);
        }

        player.Until(() => game.isEnterBoss, 5, "the boss");
        player.Seconds(1.2f);
        // Put close by only when the duel has been going for a while, and then given a second to
        // bite.
        stranger.Transform.Position = own.Transform.Position + new Vector3(1.5f, 1.5f, 0);
        player.Seconds(1);
        Assert.False(own.isBeingEat);
    }

    /// <summary>The host may begin a level anew while the boss is already coming.</summary>
    [Fact]
    public void AfterANewBeginningThereIsAnotherBoss()
    {
        using var host = new TestHost(EatFishEnter.Instance);
        var player = host.Play(2);
        MeetTheBoss(player, 1);
        player.Seconds(1);
        player.Find<ProgressMgr>().ResetLua();
        player.Until(() => player.Find<ProgressMgr>() is { state: "running", isRest: false }, 10, "the level");
        var own = player.Find<EatFishGameMgr>().player!;
        // The fish is the new one: it has its first value, its sign agrees, and the duel of the
        // round before is forgotten.
        Assert.Equal((2, 2, false), (own.fishValue, own.currentfight!.currentNum, player.Find<EatFishGameMgr>().isEnterBoss));
        // Just one number may be without a target; any left over from the round before would make
        // it more.
        Assert.Single(player.World.FindAll<BubbleFightFollow>(true), static number => number.target == null);
        MeetTheBoss(player, 1);
        player.Until(() => host.Heard.Count > 0, 30, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    [Fact]
    public void ACameraComesToWhatItFollows()
    {
        using var stage = new Stage();
        var eye = stage.World.Create<CFollowCamera>("Eye");
        var fish = stage.World.Create("Fish").Transform;
        eye.Transform.Position = new(0, 0, -10);
        eye.target = fish;
        fish.Position = new(4, 2, 3);
        stage.Seconds(0.2f);
        // On its way but not there yet: it must neither stand still nor jump.
        Assert.InRange(eye.Transform.Position.X, 1, 3.9f);
        stage.Seconds(3);
        // Only across and up: the camera keeps its own depth, so that is not compared.
        Assert.Equal(0, Vector2.Distance(new(4, 2), eye.Transform.Position.AsVector2()), 0.01f);
    }

    /// <summary>
    /// Brings the player to the boss with a lead of the given size; 0 makes a tie. Growing and
    /// eating must be over before the fish is moved, because the duel does not start during a bite.
    /// </summary>
    private static void MeetTheBoss(GamePlayer player, int more)
    {
        var game = player.Find<EatFishGameMgr>();
        player.Seconds(0.5f);
        game.player!.UpdateFishValue(game.boss!.fishValue + more);
        player.Until(() => game.player is { isLevelUp: false, isEating: false }, 10, "the fish to grow");
        // Just outside the default CheckDistance of 7, so that the value below is set before the
        // duel can begin.
        game.player.Transform.Position = game.boss.Transform.Position - new Vector3(8, 0, 0);
        // It may have snapped something up while it grew.
        game.player.UpdateFishValue(game.boss.fishValue + more);
        player.Until(() => game.isEnterBoss, 5, "the boss");
    }
}
