/*
 * Checks the snake runner from outside. The first tests ask the pillars' arithmetic directly; the
 * others open a level on a simulated stage or host, push the snake into a situation, let game time
 * pass and compare points, places or the reported result. Time moves when a test asks for it
 * through Seconds, Until, Drag or Follow, so the order of action, waiting and assertion is part of
 * what is tested.
 */
using Client.Games;
using SnakeRunner;

namespace Tests.Games;

/// <summary>
/// Classes of one xUnit collection do not run side by side, which matters here because the games
/// are reached through static instances.
/// </summary>
[Collection("client")]
public class SnakeRunTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "snakerun");

    [Theory]
    [InlineData(100, "1 1 2", "25 25 50")]
    [InlineData(100, "1 1 1", "33 33 33")]
    [InlineData(52, "1 1 2 4", "6 6 13 26")]
    public void PillarsCostTheirShare(int total, string weights, string prices)
    {
        // A price is the total times weight by sum, rounded down: 52 with weights 1 1 2 4 gives
        // 6.5, 6.5, 13 and 26, hence 6 6 13 26. What rounding loses is not shared out, so these
        // add up to 51.
        using var stage = new Stage();
        var finish = stage.World.Create("Finish").Add<FinishBehaviour>();
        finish.mPillarArr = [.. weights.Split(' ').Select(weight => new PillarItem { weight = int.Parse(weight) })];
        finish.mTotalScore = total;
        Assert.Equal(prices, string.Join(' ', Enumerable.Range(0, finish.mPillarArr.Length).Select(finish.PriceOf)));
    }

    /// <summary>Seen from the left of a circle its upper touch is on the left side; from within there is none, and still a place.</summary>
    [Fact]
    public void AWayTouchesAPillarAtItsSide()
    {
        // Seen from (0, 0, -2), a circle of radius 1 is touched at z = -0.5 and x = 0.866 to
        // either side.
        FinishBehaviour.CalcuTangentPoint(new(0, 0, -2), default, 1, out var first, out var second);
        foreach (var place in new[] { first, second })
        {
            Assert.Equal(1, place.Length(), 0.001f);
            // A tangent stands at a right angle to the radius, so the dot product of the two
            // directions must be 0.
            Assert.Equal(0, Vector3.Dot(Vector3.Normalize(place), Vector3.Normalize(place - new Vector3(0, 0, -2))), 0.001f);
        }

        Assert.True(first.X * second.X < 0);
        // At 0.1 from the centre the point is inside and no tangent exists; the result must still
        // be a number and not NaN.
        Assert.True(float.IsFinite(FinishBehaviour.CalcuTangentPoint(new(0.1f, 0, 0), default, 1, out _, out _).X));
    }

    [Fact]
    public void AStrokeSteersAsFarOnASlowMachine()
    {
        // The same stroke runs at 60 and at 30 frames a second and may end at most 0.05 apart.
        Assert.Equal(Steer(60), Steer(30), 0.05f);

        static float Steer(int rate)
        {
            using var stage = Page.Open(1, rate: rate);
            stage.Until(() => Page.IsSeen);
            stage.Seconds(0.7f);
            var player = new GamePlayer(stage, Page.Game);
            player.Drag(0.4f, new(200, 400), new(440, 400));
            var aside = player.Find<PlayerBehaviour>().Transform.Position.X;
            Page.Game.Close();
            // Without this range two snakes that did not move aside would pass as equal.
            Assert.InRange(aside, 0.4f, 1);
            return aside;
        }
    }

    /// <summary>Also while its head swells, as it does when a rival changes its colour.</summary>
    [Fact]
    public void WhoBeginsAnewMeetsTheSameRivals()
    {
        using var host = new TestHost(Page.Game);
        var player = host.Play(level: 9);
        // Taken before anything happens, as the picture the reset has to bring back.
        var before = Rivals();
        using (player.World.Use())
            foreach (var rival in player.World.FindAll<EnemyBehaviour>()) rival.OnPlayerSnakeScoreChanged(1000);
        // Long enough for the rivals' change to begin, short enough for the reset to fall into it.
        player.Seconds(0.1f);
        Page.Game.Reset();
        player.Seconds(1);
        // Name, direction and head size are compared to two decimals, so a swelling that outlives
        // the reset shows up.
        Assert.Equal(before, Rivals());

        string[] Rivals() =>
        [
            .. player.World.FindAll<EnemyBehaviour>().Select(static rival =>
                FormattableString.Invariant($"{rival.Name} {rival.Transform.Forward.X:0.00} {rival.Snake.HeadTrans.LocalScale.X:0.00}")),
        ];
    }

    /// <summary>Three pillars for 38 cost 12 each.</summary>
    [Theory]
    [InlineData(34, "2 more bites")]
    [InlineData(35, "One more bite")]
    public void WhoIsTooShortHearsHowMuchWasMissing(int points, string told)
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(9);
        // The snake already has 3 points, so the change brings it to the number in the case. Three
        // pillars cost 36: with 34 points 2 are missing, with 35 one.
        player.Find<PlayerBehaviour>().Snake.ChangeScore(GameDefine.EScoreMode.Ball, points - 3);
        Assert.StartsWith(told, Page.Loss.What);
    }

    /// <summary>However it crawls, grows and is thrown: nodes are as far apart as they must be.</summary>
    [Fact]
    public void ABodyKeepsItsNodes()
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(4);
        var snake = player.Find<PlayerBehaviour>().Snake;
        Assert.Equal(36, snake.NodeNum);
        var finger = new Vector2(200, 400);
        for (var part = 0; part < 3; part++)
        {
            // The finger wanders by 4 per step until it leaves 60 to 660: from 200 to the right
            // that takes 116 steps, from 360 to either side 76.
            player.Follow(() => finger += new Vector2(part == 1 ? -4 : 4, 0), () =>
            {
                var nodes = snake.mModel.AllNodes;
                // The check sits in the stop condition, so it runs along the way and not just at
                // the end; neighbours must be 0.05 apart.
                for (var i = 1; i < nodes.Count; i++) Assert.Equal(0.05f, Vector3.Distance(nodes[i].pos, nodes[i - 1].pos), 0.002f);
                return finger.X is < 60 or > 660;
            });
            snake.ChangeScore(GameDefine.EScoreMode.Ball, 3);
            finger = new(360, 400);
        }

        // Growth takes time, so the nodes are counted after a pause; 22 + 7 * 11 makes 99.
        player.Seconds(4);
        Assert.Equal(22 + 7 * 11, snake.NodeNum);
        snake.ChangeScore(GameDefine.EScoreMode.Door, 90);
        Assert.Equal(400, snake.NodeNum);
    }

    /// <summary>Whoever is not larger is eaten whole; the others throw back.</summary>
    /// <param name="bite">The node that was bitten; -1 is the head.</param>
    [Theory]
    [InlineData(3, 8, 6)]
    [InlineData(3, -1, 6)]
    [InlineData(4, 8, 3)]
    public void SnakesEatThoseWhoAreNotLarger(int points, int bite, int after)
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(3);
        var own = player.Find<PlayerBehaviour>();
        var other = player.World.FindAll<EnemyBehaviour>().First();
        // Overrides the size the level gave the rival, so the case alone decides who is larger.
        other.Snake.Init(points, 3);
        own.OnTriggerEnemy(other.Object.GetBelow<Collider>()!, other, bite);
        player.Seconds(0.1f);
        // With 3 against 3 the rival's points are added and make 6, whether body or head was
        // bitten. Against 4 the snake keeps its 3 and is thrown back.
        Assert.Equal((after, points > 3), (own.Snake.ScoreNum, own.Snake.IsDoingBounus));
        // An eaten rival needs time to vanish, a larger one must still be there.
        player.Seconds(3);
        Assert.Equal(points > 3, other.Object.IsActive);
    }

    [Fact]
    public void ThornsHurtEveryTwoSecondsAndAtLastForGood()
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(1);
        var own = player.Find<PlayerBehaviour>();
        own.Snake.ChangeScore(GameDefine.EScoreMode.Ball, 6);
        own.OnTriggerBodyDamage();
        player.Seconds(1.5f);
        // Comes 1.5 seconds after the first hurt, within the two seconds of grace; the next one,
        // at 2.5 seconds, counts and kills.
        own.OnTriggerBodyDamage();
        Assert.Equal(4, own.Snake.ScoreNum);
        player.Seconds(1);
        own.OnTriggerBodyDamage();
        Assert.True(own.Snake.IsDead);
        // Death shows at once, but the result is told later, so nothing may have been heard yet.
        Assert.Empty(host.Heard);
        player.Seconds(2.2f);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>Thorns have just hurt it, and it was half gone from sight.</summary>
    [Fact]
    public void ANewStartShowsTheWholeSnake()
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(1);
        var own = player.Find<PlayerBehaviour>();
        own.Snake.ChangeScore(GameDefine.EScoreMode.Ball, 6);
        own.OnTriggerBodyDamage();
        player.Seconds(0.1f);
        SnakeRunnerEnter.Instance.Reset();
        player.Seconds(0.1f);
        // W is the opacity. White as fallback lets a renderer without a colour of its own count as
        // fully visible.
        Assert.Equal(1, own.Get<MeshRenderer>()!.Values.Get("_Color", Color.White).W);
    }

    /// <summary>The second bite comes before the first one is shown.</summary>
    [Fact]
    public void TheBarKeepsUpWithQuickBites()
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(1);
        var signs = InGameUI.Instance!;
        signs.InitScoreInfo(20);
        using (player.World.Use())
        {
            signs.UpdateCurScore(10);
            signs.UpdateCurScore(11);
        }

        // No time passes between the bites: the second one finishes the tween of the first, so the
        // mask stands at 10 of 20, and its own tween has not moved yet.
        Assert.Equal(signs.mScoreProTrans.Width / 2, signs.mScoreMaskTrans.Width);
    }

    /// <summary>The larger it is, the longer it needs to be back there.</summary>
    [Fact]
    public void WhoeverWasThrownBackByAWallMayComeAgain()
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(4);
        var snake = player.Find<PlayerBehaviour>().Snake;
        snake.ChangeScore(GameDefine.EScoreMode.Ball, 45);
        var throws = 0;
        var was = false;
        player.Follow(() => new(360, 400), () =>
        {
            // A throw is counted when it begins, not in each step it lasts. The first one removes
            // the walls, so a second would mean the snake was thrown without one.
            if (snake.IsDoingBounus && !was && ++throws == 1)
                foreach (var wall in player.World.FindAll<IsBounce>()) wall.Object.Destroy();
            was = snake.IsDoingBounus;
            return snake.Transform.Position.Z > 12;
        }, 8);
        Assert.Equal(1, throws);
    }

    /// <summary>It starts back from it four times; one who goes on has lost long before the night is over.</summary>
    [Fact]
    public void NobodyIsHeldAgainstAWallForLong()
    {
        using var host = new TestHost(SnakeRunnerEnter.Instance);
        var player = host.Play(1);
        var own = player.Find<PlayerBehaviour>();
        var wall = player.World.Create("Wall").Add<BoxCollider>();
        wall.Size = new(8, 4, 1);
        // As wide as 8, so the snake, steered straight ahead, does not get round it.
        wall.Transform.Position = own.Transform.Position + new Vector3(0, 1, 4);
        wall.Object.Layer = GameDefine.LAYER_OBSTACLE;
        var starts = 0;
        var was = false;
        player.Follow(() => new(360, 400), () =>
        {
            var isThrown = own.Snake.IsDoingBounus;
            if (isThrown && !was) starts++;
            was = isThrown;
            return host.Heard.Count > 0;
        }, 12);
        // The run goes on until a result is heard; by then there must have been four throws, and
        // HasGivenUp shows that the loss came from them.
        Assert.Equal(4, starts);
        Assert.True(own.HasGivenUp);
        Assert.Equal(["Finish False 51"], host.Heard);
    }
}
