/*
 * Plays the bubble game in a test world and checks its rules from outside: who wins, stars,
 * growth, steering, and what is left behind after a level. Most tests start a level through
 * TestHost, then steer with a simulated finger or set strengths and places directly, let game time
 * pass and look at the result. The tests of the shared entry bring its prefab to life on a Stage
 * instead, as a script would. Field builds a bubble field without any level.
 */
using Client.Games;
using DiviveZeri.ZoraZav;
using DiviveZeri.ZoraZav.Bubble;
using DiviveZeri.ZoraZav.QuibG;

namespace Tests.Games;

/// <summary>
/// Test classes in one xUnit collection don't run at the same time as each other.
/// </summary>
[Collection("client")]
public class BubblesTests
{
    /// <summary>
    /// The second number of Range is a count, so this gives levels 1 to 8.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 8).Select(level => new TheoryDataRow<int>(level));

    [Theory]
    [MemberData(nameof(Levels))]
    public void WhoSteersWellIsStrongerThanTheBoss(int level)
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(level);
        BubblesPage.Swim(player);
        var game = player.Find<BubbleGameMgr>();
        // The first report ends the wait, and it must be the win; a level without any report
        // within 30 fails, too.
        player.Until(() => host.Heard.Count > 0, 30, "the end");
        Assert.True(host.Heard[0].StartsWith("Finish True", StringComparison.Ordinal),
            $"{game.player!.Strength} against {game.boss!.Strength} at {game.player.Transform.Position.X}");
    }

    /// <summary>The boss has 150, and whoever eats him is not given his strength for a star.</summary>
    [Fact]
    public void StarsWantOneToBeMoreThanStrongEnough()
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var game = host.Play(level: 2).Find<BubbleGameMgr>();
        using var use = host.Game.World!.Use();
        var bar = game.uiMgr!.ProgressBar!;
        // The step from two stars to three lies between 262 and 263. The last pair goes down from
        // 263 to 200, so a star can also be lost again. The pairs share one game, so their order
        // matters.
        foreach (var (strength, stars) in new[] { (151, 1), (165, 2), (262, 2), (263, 3), (200, 2) })
        {
            game.UpdateProgress(strength);
            // The manager's count and the stars that are fully visible on the bar must agree.
            Assert.Equal((stars, stars), (game.Stars, bar.Stars.Count(star => star.Opacity == 1)));
        }

        bar.Decide();
        // 400 would be enough for three stars, but after Decide the two from the last pair must
        // stay.
        game.UpdateProgress(400);
        Assert.Equal(2, game.Stars);
    }

    /// <summary>It waits until the mouth is empty.</summary>
    [Fact]
    public void WhatOneSwimsIntoWhileEatingCountsOnce()
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(level: 3);
        var me = player.Find<BubbleGameMgr>().player!;
        var prey = player.World.FindAll<BaseFish>().First(static fish => fish.FishType == FishType.Enemy);
        var item = player.World.FindAll<BubbleAddItem>().First(static item => item.type == AddItemType.Add);
        using (player.World.Use())
        {
            // Both strengths are set before the meal, so that the sum is known: 20 + 3 + 1000 =
            // 1023.
            me.SetFightNum(20);
            prey.SetFightNum(3);
            prey.Transform.Position = me.Transform.Position + new Vector3(3, 0, 0);
            me.Eat(prey);
            // The item is put right onto the player while he still has the prey in his mouth.
            item.Transform.Position = me.Transform.Position;
            item.Count = 1000;
        }

        player.Seconds(3);
        // There are some bubbles, too.
        Assert.InRange(me.Strength, 1023, 1100);
    }

    /// <summary>The three fish games have one entry. Scripts may also bring it to life themselves; gone, it leaves nothing.</summary>
    [Theory]
    [InlineData(3, typeof(BubbleGameMgr))]
    [InlineData(18, typeof(DiviveZeri.ZoraZav.PullRope.PRGameMgr))]
    [InlineData(34, typeof(EatFishGameMgr))]
    public void TheNumberOfALevelChoosesItsGame(int number, Type manager)
    {
        using var stage = new Stage();
        using var use = stage.World.Use();
        var root = stage.World.Instantiate(stage.World.Assets.Get<SceneObject>("divivezeri/zorazav/entry.prefab")).Get<QuibGame>()!;
        // The number has to be set before time passes, because it decides which game is started.
        root.levelIndex = number;
        root.onFail = () => Assert.Fail("lost");
        stage.Until(() => root.running, 10, "the level");
        // IsType wants exactly this type; a manager derived from it would not do.
        Assert.IsType(manager, root.Any<ZoraZavGameMgr>());
        root.Object.DestroyNow();
        Assert.Empty(stage.World.Everything());
    }

    /// <summary>A script's world has a camera and layers of its own. As soon as the script hears of a win, it plays the level again.</summary>
    [Fact]
    public void AGameInTheWorldOfOthersLeavesTheirThingsAlone()
    {
        using var stage = new Stage();
        using var use = stage.World.Use();
        var eye = stage.World.Create<Camera>("Eye");
        // Remembered before the entry exists, to be compared once the game has zoomed and started
        // again.
        var view = eye.HalfHeight;
        var root = stage.World.Instantiate(stage.World.Assets.Get<SceneObject>("divivezeri/zorazav/entry.prefab")).Get<QuibGame>()!;
        root.levelIndex = 2;
        stage.Until(() => root.running, 10, "the level");
        var flow = root.Any<ProgressMgr>()!;
        // The level is lost and reset inside the handler itself, so the game must bear being
        // restarted while it is still telling of the win.
        root.onWin = () =>
        {
            root.ForceLose();
            flow.ResetLua();
        };
        // Zooms the game's own camera, which must not reach the script's eye.
        root.Any<CameraMgr>()!.ZoomWith2D(9, 0);
        flow.FireWinRun();
        stage.Until(() => root.running, 10, "the level once more");
        Assert.Equal(view, eye.HalfHeight);
        // While the game is there, layer 12 doesn't touch itself; after it is destroyed, the
        // world's own rule must be back.
        Assert.False(stage.World.Layers.Touch(12, 12));
        root.Object.DestroyNow();
        Assert.True(stage.World.Layers.Touch(12, 12));
    }

    /// <summary>Who does not steer, or steers anywhere, is lunch.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(5, true)]
    public void ChanceDoesNotWin(int level, bool steers)
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(level);
        var dice = new Dice(5);
        // Ends with the first report, or after 100 turns of 0.8. Without any report the list is
        // empty, and reading its first entry fails the test.
        for (var i = 0; i < 100 && host.Heard.Count == 0; i++)
        {
            // A drag begins at a height of 500 and ends at most 120 above or below it.
            if (steers) player.Drag(0.8f, new(360, 500), new(360, dice.Range(380f, 620f)));
            else player.Seconds(0.8f);
        }

        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    /// <summary>Thumbs lie low, and so does the sign that says how to steer.</summary>
    [Fact]
    public void AFingerThatComesFromTheLowerEdgeSteers()
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(1);
        var fish = player.Find<BubbleGameMgr>().player!.Transform;
        var start = fish.Position.Y;
        // The stick ignores the finger until it has left the lowest eighth of the screen and takes
        // the point where it then is as its middle. What remains of the way up to 300 must still
        // lift the fish by more than 1. In level 1 this touch also ends the lesson.
        player.Drag(1, new(360, 60), new(360, 300));
        Assert.True(fish.Position.Y > start + 1);
    }

    /// <summary>Two thumbs take turns: the next one is there before the last has gone.</summary>
    [Fact]
    public void TheNextThumbSteersOn()
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(2);
        var stick = player.Find<BubbleGameMgr>().JoyStick!;
        var fingers = player.World.Input;
        fingers.PointerDown(new(200, 400), 0);
        player.Seconds(0.1f);
        fingers.PointerDown(new(500, 500), 1);
        player.Seconds(0.1f);
        fingers.PointerUp(new(200, 400), 0);
        player.Seconds(0.1f);
        fingers.PointerMove(new(500, 520), 1);
        player.Seconds(0.1f);
        // The second thumb's place at 520 must have become the new middle, hence 0. Reckoned from
        // the first thumb's 400, the stick would point upwards.
        Assert.Equal((true, 0), (stick.IsTouched, stick.Vertical));
        fingers.PointerMove(new(500, 540), 1);
        player.Seconds(0.1f);
        // Now the thumb is 20 above its middle, which with the default speedKoef makes 20 / 64 *
        // 1.5, about 0.47.
        Assert.True(stick.Vertical > 0);
    }

    /// <summary>Or each one would leave bubbles behind that nobody can take any more.</summary>
    [Fact]
    public void WhatALevelBorrowedGoesBackBeforeItIsPlayedAgain()
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(2);
        var root = player.Find<QuibGame>();
        player.Seconds(2);
        // Counted after 2 seconds of play and compared after 2 seconds of the next round; a higher
        // count then would mean that the first round kept some.
        var lent = root.Pools!.prefabLookup["EF_ZoraZav_07youdongpaopao"].CountUsedItems;
        root.ForceLose();
        root.Any<ProgressMgr>()!.ResetLua();
        player.Seconds(2);
        Assert.True(root.running);
        Assert.Equal(lent, root.Pools.prefabLookup["EF_ZoraZav_07youdongpaopao"].CountUsedItems);
        // The pool must not hold entries whose bubble is gone.
        Assert.DoesNotContain(root.Pools.prefabLookup["bubble"].list, bubble => bubble.Item == null);
    }

    /// <summary>A stage that is jumped over is never seen; the view grows by as many.</summary>
    [Theory]
    [InlineData(8, 1001, 1)]
    [InlineData(30, 1002, 2)]
    [InlineData(300, 1004, 4)]
    public void AStrongFishBecomesAnother(int number, int stage, int level)
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(2);
        var game = player.Find<BubbleGameMgr>();
        var own = player.Find<BubbleGameMgr>().player!;
        // Strength is set in one go, so 300 has to lead from 1001 straight to 1004, with the level
        // rising by three.
        own.SetFightNum(number);
        player.Seconds(1.2f);
        Assert.Equal((stage, level, false), (own.Data.ID, own.level, own.isPause));
        // The first stage keeps the view it started with; from the second on it follows
        // GetCurrenLevelZoomSize.
        Assert.Equal(level == 1 ? 7.6f : game.GetCurrenLevelZoomSize(level), player.World.MainCamera!.HalfHeight, 0.01f);
    }

    /// <summary>The view is the player's: others grow without it, and keep looking where they swim.</summary>
    [Fact]
    public void OthersGrowByThemselves()
    {
        using var host = new TestHost(BubblesEnter.Instance);
        var player = host.Play(2);
        var game = player.Find<BubbleGameMgr>();
        var other = game.enemyFishList[0];
        other.SetData(1001);
        // One below 30, the strength at which a fish of row 1001 is expected to be 1002; the
        // single bubble below has to tip it over.
        other.SetFightNum(29);
        var view = player.World.MainCamera!.HalfHeight;
        other.AddFightWithBubble();
        player.Seconds(1);
        // AddEnemy turned the fish by 180, and growing must leave it so.
        Assert.Equal((1002, 180, view), (other.Data.ID, MathF.Round(other.Transform.Euler.Y), player.World.MainCamera.HalfHeight));
        Assert.False(game.player!.isPause);
    }

    /// <summary>
    /// Equal seeds must give the same places in the same order, and different seeds must not.
    /// </summary>
    [Theory]
    [InlineData(7, 7, true)]
    [InlineData(7, 8, false)]
    public void AFieldIsTheSameForTheSameSeed(int seed, int other, bool isSame)
    {
        using var stage = new Stage();
        var one = Field(stage, seed);
        var two = Field(stage, other);
        stage.World.Dice.Range(0, 5);
        Assert.Equal(20, one.Count);
        Assert.Equal(isSame, one.SequenceEqual(two));
        Assert.All(one, bubble => Assert.InRange(bubble.Length(), 0, 4.5f));
    }

    /// <summary>
    /// The corners lie 4 and 3 from the middle, so the 4.5 allowed by the test leaves half a unit
    /// beyond the farthest. StorePos comes last, as it fills genDataList from the seed, the count
    /// and the corners set before it.
    /// </summary>
    private static List<Vector3> Field(Stage stage, int seed)
    {
        var field = stage.World.Create<BubbleGenBubble>("Field");
        field.rndSeed = seed;
        field.genCount = 20;
        field.points = [new(4, 0, 0), new(0, 3, 0), new(-4, 0, 0), new(0, -3, 0)];
        field.StorePos();
        return [.. field.genDataList.Select(bubble => bubble.pos)];
    }
}
