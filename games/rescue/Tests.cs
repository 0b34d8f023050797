/*
 * Plays the rescue game as a player and its host would. Most tests open a level with a TestHost,
 * draw a line and compare the first message that the host hears; others step a bare Stage to check
 * single parts, or call the level's methods directly. The lines come from the levels themselves or
 * from RescuePage, so a changed level is tested with its own answers.
 */
using Client.Games;
using Kit;
using RescueLine;

namespace Tests.Games;

/// <summary>
/// Tests in one xUnit collection do not run side by side. These need that, since the entry, the
/// managers and the tables are reached through static instances.
/// </summary>
[Collection("client")]
public class RescueTests
{
    /// <summary>
    /// Returns the first message only, so nothing may have been heard before the line whose outcome
    /// is tested.
    /// </summary>
    private static string End(TestHost host, GamePlayer player)
    {
        player.Until(() => host.Heard.Count > 0, 14, "the end");
        return host.Heard[0];
    }

    /// <summary>Each level has at least two, and they may be drawn from either end.</summary>
    [Fact]
    public void SeveralLinesSaveHer()
    {
        for (var level = 1; level <= new RescuePage().Levels; level++)
        {
            using var host = new TestHost(RescueLineEnter.Instance);
            var player = host.Play(level);
            // AsEnumerable is needed because the list's own Reverse turns it round in place and
            // returns nothing. Drawn backwards, the second answer tests another line and the other
            // end at once.
            player.Draw([.. player.Find<LevelBehaviour>().OtherAnswer.AsEnumerable().Reverse()]);
            // The level is part of both tuples only so that a failure names it.
            Assert.Equal((level, "Finish True 51"), (level, End(host, player)));
        }
    }

    /// <summary>No level is won by itself.</summary>
    [Fact]
    public void ALineThatDoesNothingSavesNobody()
    {
        var page = new RescuePage();
        for (var level = 1; level <= page.Levels; level++)
        {
            using var host = new TestHost(RescueLineEnter.Instance);
            var player = host.Play(level);
            player.Draw(RescuePage.Idle);
            Assert.Equal((level, "Finish False 51"), (level, End(host, player)));
        }
    }

    /// <summary>A line that is too short or too long is gone, and one may try again.</summary>
    [Fact]
    public void OnlyALineOfTheRightLengthCounts()
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var player = host.Play(1);
        // This is 0.8 long, below the usual least length of 1.2. The next goes to and fro four
        // times, about 32 in all, far beyond the usual 12.
        player.Draw([new(-3, 4), new(-2.2f, 4)]);
        player.Draw([new(-4, 4.5f), new(4, 4.5f), new(-4, 4), new(4, 4), new(-4, 3.5f)]);
        // Both lines went back to the pool when the finger was lifted, so none is left to be
        // found.
        Assert.Null(player.World.Find<LineBehaviour>());
        player.Draw(player.Find<LevelBehaviour>().Answer);
        Assert.Equal("Finish True 51", End(host, player));
    }

    /// <summary>For levels with wheels: weight and friction do not slow them down until their motor stops.</summary>
    [Fact]
    public void AMotorTurnsAWheelAndWhatIsTiedToItDoesNotRubOnIt()
    {
        using var stage = new Stage();
        var wheel = Add("Wheel", 0);
        var crate = Add("Crate", 1.4f);
        var pair = stage.World.Create("Pair");
        // IgnoreCollision pairs the colliders in OnEnable, so it stays hidden until both sides are
        // set.
        pair.SetActive(false);
        var apart = pair.Add<IgnoreCollision>();
        apart.colliderA = wheel.Object;
        apart.colliderB = crate.Object;
        pair.SetActive(true);
        var motor = wheel.Object.Add<ChangeAngular>();
        motor.mForceVal = 90;
        wheel.SpinDrag = 2;
        wheel.GravityShare = 0;
        motor.StartPhysics(true);
        stage.Seconds(1);
        // The motor sets the spin anew in each physics step, so the drag of 2 can hardly lower it.
        Assert.Equal(90, wheel.Spin.Z, 5f);
        // The crate starts above the wheel and can only get this low by falling through it.
        Assert.True(crate.Transform.Position.Y < -2);
        motor.StopPhysics();
        stage.Seconds(1);
        // Without the motor the drag takes over: 90 shrinks to about 90 / e², or 12, in one
        // second. The wide range leaves room for how the steps are reckoned.
        Assert.InRange(wheel.Spin.Z, 5, 30);

        Body2D Add(string name, float height)
        {
            var body = stage.World.Create<BoxCollider2D>(name).Object.Add<Body2D>();
            body.Transform.Position = new(0, height, 0);
            return body;
        }
    }

    /// <summary>For levels whose figures move by a clip that says when something hits.</summary>
    [Fact]
    public void AnEventOfAClipShowsWhereABallHits()
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var world = host.Play().World;
        using var use = world.Use();
        var ball = world.Create<Body2D>("Ball").Object.Add<BulletBehaviour>();
        var level = world.Create<EventCenter>("Events");
        ball.Transform.Position = new(1, 2, 0);
        level.mAnimatorConfigs.Add(new() { eventName = "hit", onEvent = new BoundCalls().Add(ball, nameof(ball.PlayHitFx), GameDefine.FX_KEY_HIT) });
        // The name without a call comes first, because an effect that was already playing there
        // would spoil its check.
        foreach (var (name, isSeen) in new[] { ("step", false), ("hit", true) })
        {
            level.OnAnimatorEvent(name);
            Assert.Equal(isSeen, world.FindAll<Emitter>().Any(effect => Vector3.Distance(effect.Transform.Position, new(1, 2, 0)) < 0.1f));
        }
    }

    /// <summary>A level puts everything back when it begins, also what comes into sight later.</summary>
    [Fact]
    public void AHiddenBallWaitsWhereItIs()
    {
        using var stage = new Stage();
        var ball = stage.World.Create("Ball");
        // While the ball is hidden, RigidbodyReset has not noted a start, so the reset must leave
        // the place alone instead of moving it to some default. ResetBullet takes its gravity
        // away, so it also stays there once it is shown.
        ball.SetActive(false);
        ball.Transform.Position = new(1, 2, 0);
        ball.Add<Body2D>();
        ball.Add<BulletBehaviour>().ResetBullet();
        ball.Add<RigidbodyReset>().ResetRigidbody();
        ball.SetActive(true);
        stage.Seconds(1);
        Assert.Equal(new Vector3(1, 2, 0), ball.Transform.Position);
    }

    /// <summary>What was won or lost before a reset is no longer told.</summary>
    [Fact]
    public void AResetPutsEverythingBack()
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var player = host.Play(2);
        var home = player.Find("Tourist").Position;
        // While one draws.
        host.World.Device.Worlds.PointerDown(new(300, 300));
        player.Seconds(0.1f);
        Assert.True(SoundManager.Instance!.mDrawingSource.IsPlaying);
        // The finger is still down here. The reset must end the sound and drop the line, and
        // lifting the finger afterwards must not bring either back.
        RescueLineEnter.Instance.Reset();
        host.World.Device.Worlds.PointerUp(new(300, 300));
        player.Seconds(0.1f);
        Assert.False(SoundManager.Instance.mDrawingSource.IsPlaying);
        // At 1.7 this line is long enough to count, so the round really ends.
        player.Draw([new(-3.9f, 4), new(-2.2f, 4)]);
        player.Until(() => player.Find<WorldManager>().CurGameState == EGameState.Over, 5, "the splash");
        // The round is over but the host has not been told yet. The three seconds that follow give
        // a message that was not called off time to arrive.
        RescueLineEnter.Instance.Reset();
        player.Seconds(3);
        Assert.Empty(host.Heard);
        Assert.Equal(home, player.Find("Tourist").Position);
        // A finished line hides the hint for good, yet a reset has to show it again.
        Assert.Equal(1, player.Find("Hint").Object.Get<CanvasGroup>()!.Opacity);
        player.Draw(player.Find<LevelBehaviour>().Answer);
        Assert.Equal("Finish True 51", End(host, player));
    }

    /// <summary>The host hears of a win a little later. Whoever begins anew can leave again.</summary>
    [Fact]
    public void NobodyLeavesAWonLevelBeforeItCounts()
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var player = host.Play(2);
        var back = player.PointOf(player.Find("Back"));
        using (player.World.Use()) player.Find<WorldManager>().OnSuccess();
        player.Press(back);
        // The button does nothing while the win is still on its way to the host.
        Assert.Empty(host.Heard);
        host.Game.Reset();
        player.Seconds(0.5f);
        player.Press(back);
        // Only the closing is heard: the reset has called off the win and freed the button.
        Assert.Equal(["Close"], host.Heard);
    }

    /// <summary>In the last level there are bees, and a bomb that reaches through a wall close to her.</summary>
    [Fact]
    public void ALossNamesWhatHasHarmedHer()
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var page = new RescuePage();
        var player = host.Play(13);
        Lose("Boom!", new(0.8f, -4.2f), new(0.7f, -1.6f), new(2.4f, -1.1f), new(4.1f, -1.8f), new(4.1f, -3.2f));
        RescueLineEnter.Instance.Reset();
        Lose("Bzzz!", RescuePage.Idle);

        // Waits for the end of the round, not for the host, so that the next try can begin at
        // once. The second title also shows that the first culprit was forgotten.
        void Lose(string title, params Vector2[] line)
        {
            player.Draw(line);
            player.Until(() => player.Find<WorldManager>().CurGameState == EGameState.Over, 5, title);
            Assert.Equal(title, page.Loss.Title);
        }
    }

    /// <summary>What decides when the time is over: what must have arrived, and rules, which count more.</summary>
    [Theory]
    [InlineData(new bool[0], 0, null, true)]
    [InlineData(new[] { true, true }, 1, null, false)]
    [InlineData(new[] { true, true }, 2, null, true)]
    [InlineData(new[] { false, true }, 1, null, false)]
    [InlineData(new[] { true, false }, 1, null, true)]
    [InlineData(new[] { false, false }, 0, null, false)]
    [InlineData(new[] { true }, 1, false, false)]
    [InlineData(new[] { true }, 0, true, true)]
    public void TheTimeJudges(bool[] musts, int arrived, bool? rule, bool wins)
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var player = host.Play(1);
        var world = player.World;
        using (world.Use())
        {
            // The parts are put on a template first, because LevelBehaviour gathers its triggers
            // and rules once, when it is created.
            var template = new SceneObject("Level", typeof(LevelBehaviour));
            foreach (var isMust in musts) Add<WinTrigger>(template).mIsMustWin = isMust;
            if (rule is { } holds) Add<Rule>(template).Holds = holds;
            var level = world.Instantiate(template.Get<LevelBehaviour>()!, player.Find<WorldManager>().Transform);
            // This must precede OnBattleStart, which hands on to the draw controller. No line is
            // drawn, so the level that was opened starts no countdown of its own.
            level.SetDrawCtrl(player.Find<DrawController>());
            level.OnBattleStart();
            // They arrive in the order of the array. With { false, true } and one arrival the
            // needed one is still missing, so it is a loss; with { true, false } the needed one is
            // there, and it is a win.
            foreach (var win in level.Object.GetAllBelow<WinTrigger>().Take(arrived)) level.OnTriggerWin(win);
            level.OnTimeOut();
        }

        Assert.Equal($"Finish {wins} 51", End(host, player));

        static T Add<T>(SceneObject template) where T : Component
        {
            var part = new SceneObject("Part");
            part.Transform.SetParent(template.Transform);
            return part.Add<T>();
        }
    }

    /// <summary>Points come between two that are far apart, and none is lost.</summary>
    [Theory]
    [InlineData(0.29f, 2)]
    [InlineData(0.31f, 3)]
    [InlineData(1, 7)]
    public void ALineIsFilledUp(float length, int count)
    {
        // Room for two points only, so the cases with 3 and 7 also show that the array is replaced
        // by a larger one.
        var points = new Vector3[2];
        Assert.Equal(count, LineSmoother.SmoothLine(2, [default, new(length, 0, 0)], 0.15f, ref points));
        // The points are evenly spread, so the gap may exceed the step: a length of 1 gives 7
        // points and gaps of 1/6, about 0.167, not 0.15.
        Assert.Equal(length / (count - 1), points[1].X, 0.0001f);
        Assert.Equal(length, points[count - 1].X);
    }

    /// <summary>Else he hops half as far after each line, and hardly at all in the end.</summary>
    [Fact]
    public void TheMonkeyIsAsLivelyAfterEachReset()
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var player = host.Play(9);
        var monkey = player.Find("Monkey");
        for (var tries = 0; tries < 3; tries++)
        {
            // Nobody waits for the end: each try is broken off right after the line, which is when
            // a change that piles up would show.
            player.Draw(RescuePage.Idle);
            RescueLineEnter.Instance.Reset();
        }

        var left = float.MaxValue;
        var right = float.MinValue;
        for (var i = 0; i < 90; i++)
        {
            player.Seconds(Stage.UsualFrame);
            left = MathF.Min(left, monkey.Position.X);
            right = MathF.Max(right, monkey.Position.X);
        }

        // The width between the outermost places is that of a full hop, whatever the three tries
        // before have done.
        Assert.Equal(2, right - left, 0.1f);
    }

    /// <summary>It tumbles when it meets the line, and must not do so in the next try.</summary>
    [Fact]
    public void ABeeIsUprightAfterAReset()
    {
        using var host = new TestHost(RescueLineEnter.Instance);
        var player = host.Play(1);
        var bees = player.World.FindAll<Bee>();
        player.Draw(player.Find<LevelBehaviour>().Answer);
        // Gravity on a bee is the sign that it has met the line, so the reset comes when there is
        // something to undo.
        player.Until(() => bees.Any(static bee => bee.Get<Body2D>()!.GravityShare == 1), 3, "a bee that meets the line");
        RescueLineEnter.Instance.Reset();
        player.Seconds(1);
        Assert.All(bees, static bee => Assert.Equal((1, Vector3.One), (bee.picture.Up.Y, bee.picture.LocalScale)));
    }

    /// <summary>
    /// Gives the verdict that a case asks for. The level finds it by its interface, and a case with
    /// null adds none, so that the triggers decide.
    /// </summary>
    private sealed class Rule : Component, ICustomRule
    {
        public bool Holds;

        public bool CheckIsWin() => Holds;
    }
}
