/*
 * Plays the bubble game inside a test host and checks it by the grid, the score and what the host
 * hears. A usual test starts a level with Start, empties the grid with Clear, lays out a few
 * bubbles with Put as (row, column, code) and lets Shoot bring one more to a chosen cell. Shoot
 * comes back once the game is ready again or the level has left play, so that the asserts see a
 * settled grid. Calls to Launch and CreateItem, and subscriptions to events, are made inside
 * World.Use.
 */
using Client.Games;
using ZiredozEdarazEnter;

namespace Tests.Games;

/// <summary>
/// The tests of one xUnit collection do not run side by side, which matters because they reach the
/// game through statics such as mainscript.Instance and LevelData.
/// </summary>
[Collection("client")]
public class BubbleshooterTests
{
    private static creatorBall Grid => creatorBall.Instance!;

    [Fact]
    public void AGroupOfFourPaysOneHundredAndFortyAndWhatItHeldFalls()
    {
        using var host = Start(out var player);
        // Three red ones under the border, and a green one that hangs from them.
        Clear();
        // The bubble at (0, 0) has another colour and touches none of the rest, so it shows that
        // what hangs by itself stays.
        Put((0, 4, 3), (0, 5, 3), (0, 6, 3), (1, 5, 2), (0, 0, 1));
        Shoot(player, 3, (1, 4));
        // destroyBallsArray hands the four bubbles the factors 2, 3, 4 and 5. They add up to 14,
        // which makes 140 at ten points a step; the green one falls and adds nothing.
        Assert.Equal(140, mainscript.Instance!.Score);
        Assert.Equal([(0, 0)], Grid.Balls.Select(ball => (ball.square!.row, ball.square.col)));
        Assert.Equal(1, mainscript.Instance.stars);
        Assert.Equal(1, mainscript.Instance.ComboCount);
    }

    [Fact]
    public void OnlyACoatWithSomethingInItOpens()
    {
        using var host = Start(out _);
        Clear();
        Put((0, 4, 31), (0, 5, 31));
        var full = Grid.GetSquare(0, 4).Busy!;
        var empty = Grid.GetSquare(0, 5).Busy!;
        // Made anew from prefab, colour and type alone, so this coat looks like the full one but
        // holds nothing to turn into.
        empty.itemKind = new(full.itemKind.prefab, full.itemKind.color, ItemTypes.Breakable);
        full.destroy(false);
        empty.destroy(false);
        // The full coat outlives destroy as the bubble that was in it, of code 1, while the empty
        // one leaves the grid.
        Assert.Equal([full], Grid.Balls);
        Assert.Equal(LevelEditorBase.THIS!.items[1], full.itemKind);
    }

    /// <summary>Of five columns. Rows that are left out are empty.</summary>
    [Fact]
    public void ANarrowLevelHangsAsItsTextTells()
    {
        // In the rows a 0 is an empty cell and any other number the code of a bubble, so the
        // second row fills only columns 1 and 3.
        const string text = "MODE 2\nSIZE 5/70\nLIMIT 0/9\nCOLOR LIMIT 3\nSTARS 10/20/30\n1 2 3 2 1\n0 13 0 2 0\n0 1 0 0 3";
        using var host = new TestHost(ZiredozEdarazEnter.ZiredozEdarazEnter.Instance);
        host.Open();
        // Only the text of level 1 is replaced; all other paths get their real assets.
        host.Deliver(path => path.EndsWith("/1.txt") ? new TextAsset(text) : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Frames(30);
        Assert.Equal("0:0 0:1 0:2 0:3 0:4 1:1 1:3 2:1 2:4", Hanging());

        // A shot that comes from the right stops beside the last one.
        using (host.Game.World!.Use())
        {
            var last = Grid.GetSquare(2, 4).Transform.Position;
            var shot = new Shot();
            // Starts two units to the right of the last bubble at the same height, so the shot
            // flies level. Its code 2 does not match the 3 beside it, so it stays at 2:5 instead
            // of bursting.
            shot.Aim(Grid, new(last.X + 2, last.Y), new(last.X, last.Y));
            mainscript.Instance!.lauchingBall!.itemKind = LevelEditorBase.THIS!.items[2];
            mainscript.Instance.Launch(shot, default);
        }

        host.Stage.Until(() => mainscript.Instance!.IsReady);
        Assert.Equal("0:0 0:1 0:2 0:3 0:4 1:1 1:3 2:1 2:4 2:5", Hanging());

        static string Hanging() => string.Join(' ', Grid.Balls.Select(ball => $"{ball.square!.row}:{ball.square.col}"));
    }

    [Fact]
    public void ALevelThatAsksForNoPointsEndsAsWell()
    {
        using var host = new TestHost(ZiredozEdarazEnter.ZiredozEdarazEnter.Instance);
        host.Open();
        // There is no STARS line and the limit is 0/0. The level still has to report its end, and
        // as a loss: the False in the message is a True after a win.
        host.Deliver(path => path.EndsWith("/1.txt") ? new TextAsset("MODE 2\nSIZE 11/70\nLIMIT 0/0\n13 2 1") : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Seconds(3);
        Assert.Equal(["Finish 0 False 0"], host.Heard);
    }

    /// <summary>For what levels bring along.</summary>
    [Fact]
    public void AnEffectGoesSomeSecondsAfterItWasSwitchedOn()
    {
        using var stage = new Stage();
        var template = new SceneObject("Leaf", typeof(AutoDestroy));
        template.Get<AutoDestroy>()!.sec = 0.5f;
        var leaf = stage.World.Instantiate(template);
        stage.Seconds(0.4f);
        Assert.True(leaf.IsActive);
        stage.Seconds(0.2f);
        // The variable is not assigned again, so this relies on SceneObject's own == to treat a
        // destroyed object as null. Assert.Null would look at the reference and fail.
        Assert.True(leaf == null);
    }

    /// <summary>
    /// Code 21 burns two rings around itself and spares stones; code 23 washes away its own row,
    /// stones included, and leaves the row above.
    /// </summary>
    [Theory]
    [InlineData(21, true, false)]
    [InlineData(23, false, true)]
    public void FireLeavesStonesAndWaterWashesTheirRowAway(int power, bool isStoneLeft, bool isRowAboveLeft)
    {
        using var host = Start(out var player);
        Clear();
        // The stone at (1, 4) hangs from the one at (0, 4), which fire spares too. Were that an
        // ordinary bubble, the lower stone would fall and the fire case would fail. The bubble at
        // (0, 10) is out of reach of both powers.
        Put((0, 4, 8), (0, 5, 1), (0, 6, 2), (1, 5, power), (1, 4, 8), (0, 10, 5));
        Shoot(player, 3, (1, 6));
        Assert.Equal(isStoneLeft, Grid.GetSquare(1, 4).Busy != null);
        Assert.Equal(isRowAboveLeft, Grid.GetSquare(0, 5).Busy != null);
        Assert.NotNull(Grid.GetSquare(0, 10).Busy);
    }

    [Fact]
    public void AShotOpensTheIceThatItTouches()
    {
        using var host = Start(out var player);
        Clear();
        // With the shot there are only two of code 3, one short of a match. So nothing bursts, and
        // the coat at (0, 5) opens merely because Resolve destroys breakable neighbours.
        Put((0, 5, 31), (0, 4, 3), (0, 0, 1));
        Shoot(player, 3, (1, 4));
        Assert.Equal(ItemTypes.Simple, Grid.GetSquare(0, 5).Busy!.itemKind.itemType);
        Assert.Equal(0, mainscript.Instance!.Score);
    }

    /// <summary>
    /// The cell itself is counted, so a full surrounding gives 7. The corner (0, 0) keeps itself,
    /// (0, 1) and (1, 0); in row 1 the last column loses its right neighbour and one cell each
    /// above and below.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 7)]
    [InlineData(2, 3, 7)]
    [InlineData(0, 0, 3)]
    [InlineData(1, 10, 4)]
    public void ACellHasSixNeighboursButAtTheEdges(int row, int col, int count)
    {
        using var host = Start(out _);
        var around = Grid.GetSquaresAround(Grid.GetSquare(row, col), 1);
        Assert.Equal(count, around.Count);
        Assert.All(around, square => Assert.True(Vector3.Distance(square.Transform.Position, Grid.GetSquare(row, col).Transform.Position) < 0.7f));
        // GetSquare pulls a place outside the grid to the nearest edge: row -5 becomes 0 and
        // column 40 becomes 10.
        Assert.Equal((0, 10), (Grid.GetSquare(-5, 40).row, Grid.GetSquare(-5, 40).col));
    }

    [Fact]
    public void ThreeBubblesAreOneShotAndAPowerStaysInTheCannon()
    {
        using var host = Start(out var player);
        var game = mainscript.Instance!;
        var shots = LevelData.LimitAmount;
        game.SetPower(Powerups.TRIPLE);
        var loaded = game.lauchingBall;
        // Asks for a swap while a power is loaded; the same bubble must stay in the cannon.
        game.ChangeBoost();
        Assert.Same(loaded, game.lauchingBall);
        player.Press(new Vector3(0.4f, 0, 0));
        player.Until(() => game.IsReady);
        Assert.Equal(shots - 1, LevelData.LimitAmount);
    }

    [Fact]
    public void AWinIsRememberedWithTheBestStarsAndPoints()
    {
        using var host = Start(out var player);
        var memory = player.World.Device.Preferences;
        // Better than what this win earns, so it must survive, while the stars are written from
        // the new score. A score of exactly star2 already counts as two.
        memory.Set("Score1", 99999);
        Assert.Equal(0, memory.GetInt("Won", -1));
        using (player.World.Use())
        {
            mainscript.Instance!.Score = LevelData.star2;
            LevelData.LimitAmount = 0;
            LevelData.AddTargetCount(LevelData.GetTotalTargetCount());
        }

        player.Until(() => host.Heard.Count > 0, 20);
        Assert.Equal((1, 2, 99999), (memory.GetInt("Won"), memory.GetInt("Level.001.StarsCount"), memory.GetInt("Score1")));
    }

    [Fact]
    public void AShotLandsWhereTheLineShowedIt()
    {
        using var host = Start(out var player);
        foreach (var x in new[] { -3.3f, -1.7f, 0.2f, 2.4f, 3.6f })
        {
            var before = Grid.Balls.ToHashSet();
            var aim = new Vector2(x, -0.5f);
            var muzzle = mainscript.Instance!.barrel.Position;
            var way = Vector2.Normalize(aim - new Vector2(muzzle.X, muzzle.Y));
            var shot = new Shot();
            // The line is worked out before the press, from the same barrel and towards the same
            // point, so that it sees the grid as the real shot will.
            using (player.World.Use()) shot.Aim(Grid, new Vector2(muzzle.X, muzzle.Y) + way * 2.07f, aim);
            Square? landed = null;
            player.Press(new Vector3(aim, 0));
            player.Until(() => (landed = Grid.Balls.FirstOrDefault(ball => !before.Contains(ball))?.square) != null, 3);
            Assert.Same(shot.Cell, landed);
            // The next press must wait for this, since the grid and the cannon are still busy
            // after the landing.
            player.Until(() => mainscript.Instance!.IsReady);
        }
    }

    /// <summary>Past the wheel there is nothing that would stop a bubble.</summary>
    [Fact]
    public void WhereNothingStopsABubbleACrossIsSeenAndNoShotIsLost()
    {
        using var host = Start(out var player, level: 32);
        var game = mainscript.Instance!;
        var shots = LevelData.LimitAmount;
        Clear(ball => ball.itemKind.itemType != ItemTypes.Rotation);
        player.Follow(() => player.PointOf(new Vector3(1.9f, 0, 0)), () => IsSeen("Cross") && !IsSeen("Ring"), 1);
        Assert.Equal((false, true, shots), (IsSeen("Cross"), game.IsReady, LevelData.LimitAmount));
        player.Press(new Vector3(0, 0, 0));
        Assert.Equal(shots - 1, LevelData.LimitAmount);

        // Hidden sprites are searched as well, so Single finds the one of that name whether it is
        // shown or not.
        bool IsSeen(string name) => player.World.FindAll<SpriteRenderer>(inactive: true).Single(sprite => sprite.Name == name).Object.IsActive;
    }

    [Theory]
    [InlineData(false, 9)]
    [InlineData(true, 8)]
    public void ABurningBubbleIsStoppedByTheTenthThatItTouches(bool hasStone, int bursts)
    {
        using var host = Start(out var player);
        Clear();
        // A column of twelve, met from below. Without a stone, rows 11 to 3 burst, which is nine,
        // and row 2 stops the shot. A stone in row 10 counts as touched but does not burst: eight
        // burst, the stone falls as nothing holds it, and again rows 0 to 2 remain.
        Put([.. Enumerable.Range(0, 12).Select(row => (row, 5, hasStone && row == 10 ? 8 : 1))]);
        var burst = 0;
        using (player.World.Use()) Ball.OnDestroy += _ => burst++;
        mainscript.Instance!.lauchingBall!.fireBall = true;
        player.Press(new Vector3(0, 3, 0));
        player.Until(() => mainscript.Instance.IsReady);
        Assert.Equal((bursts, 3), (burst, Grid.Balls.Count()));
    }

    /// <summary>The highest of the helps lies where one can aim as well.</summary>
    [Fact]
    public void WhoeverTakesAHelpDoesNotShootIt()
    {
        using var host = Start(out var player, level: 9);
        var game = mainscript.Instance!;
        var shots = LevelData.LimitAmount;
        player.Press("Help: popper bubble");
        Assert.Equal((Powerups.TRIPLE, shots), (game.lauchingBall!.PowerUp, LevelData.LimitAmount));
    }

    /// <summary>Those of scripts, for instance: the cannon would never be free again.</summary>
    [Fact]
    public void AListenerThatFailsHoldsNoShotUp()
    {
        using var host = Start(out var player);
        Clear();
        // Two of code 3 and the shot make a match of three, so the failing listeners are called in
        // the middle of a real burst.
        Put((0, 4, 3), (0, 5, 3), (0, 0, 1));
        using (player.World.Use())
        {
            Ball.OnThrew += () => throw new InvalidOperationException();
            Ball.OnDestroy += _ => throw new InvalidOperationException();
            GameEvent.OnStatus += _ => throw new InvalidOperationException();
        }

        Shoot(player, 3, (1, 4));
        Assert.Single(Grid.Balls);
        Assert.True(mainscript.Instance!.IsReady);
    }

    [Fact]
    public void AWinThatIsHiddenForAMomentCounts()
    {
        using var host = Start(out var player);
        using (player.World.Use()) mainscript.Instance!.Win();
        // Hides the game right after the win and shows it again; the finish must still be heard,
        // and just once.
        foreach (var isShown in new[] { false, true })
        {
            host.Game.gameObj!.SetActive(isShown);
            player.Seconds(0.1f);
        }

        host.Stage.Until(() => host.Heard.Count > 0, 20);
        Assert.Equal(["Finish 0 True 0"], host.Heard);
    }

    [Fact]
    public void APowerThatAScriptSetsOffActsOnceAndItsBubbleIsGone()
    {
        using var host = Start(out var player);
        Clear();
        Put((0, 4, 1), (1, 4, 22), (0, 0, 1));
        using (player.World.Use())
        {
            var vine = Grid.GetSquare(1, 4).Busy!;
            vine.ExecutePowerup();
            vine.ExecutePowerup();
        }

        player.Seconds(1);
        Assert.Equal([(0, 0)], Grid.Balls.Select(ball => (ball.square!.row, ball.square.col)));
        // One score for the vine's own bubble and one for the bubble above it. The second call
        // must add nothing.
        Assert.Equal(2 * Ball.score, mainscript.Instance!.Score);
    }

    [Fact]
    public void WhoClosesAMenuHasAMomentBeforeItGoesOn()
    {
        using var host = Start(out var player);
        using var _ = player.World.Use();
        GameEvent.GameStatus = GameState.WaitAfterClose;
        // The pause has to end between 0.9 and 1.1 seconds after the status was set.
        player.Seconds(0.9f);
        Assert.False(mainscript.Instance!.IsReady);
        player.Seconds(0.2f);
        Assert.True(mainscript.Instance.IsReady);
    }

    /// <summary>
    /// Waits until the level takes shots, since a press or launch before that would not be a fair
    /// test.
    /// </summary>
    private static TestHost Start(out GamePlayer player, int level = 1)
    {
        var host = new TestHost(ZiredozEdarazEnter.ZiredozEdarazEnter.Instance);
        player = host.Play(level);
        player.Until(() => mainscript.Instance is { IsReady: true });
        return host;
    }

    /// <summary>
    /// Takes bubbles off the grid without destroy or a fall, so nothing is scored and no power goes
    /// off. Without a filter all of them go.
    /// </summary>
    private static void Clear(Func<Ball, bool>? goes = null)
    {
        // Copied first, because the loop empties the very cells that Grid.Balls is read from.
        foreach (var ball in Grid.Balls.Where(goes ?? (_ => true)).ToArray())
        {
            ball.square!.Busy = null;
            ball.Object.DestroyNow();
        }
    }

    private static void Put(params (int Row, int Col, int Code)[] balls)
    {
        using var _ = Grid.World.Use();
        foreach (var (row, col, code) in balls) Grid.CreateItem(Grid.GetSquare(row, col), LevelEditorBase.THIS!.items[code]);
    }

    /// <summary>Puts a bubble of a colour where a shot would have brought it.</summary>
    private static void Shoot(GamePlayer player, int color, (int Row, int Col) cell)
    {
        using (player.World.Use())
        {
            var game = mainscript.Instance!;
            game.lauchingBall!.itemKind = LevelEditorBase.THIS!.items[color];
            var shot = new Shot();
            var place = Grid.GetSquare(cell.Row, cell.Col).Transform.Position;
            // Aims straight up from one unit below the cell, so the cell must be open from below
            // and have something above or beside it that stops the shot there.
            shot.Aim(Grid, new(place.X, place.Y - 1), new(place.X, place.Y));
            game.Launch(shot, new(place.X, place.Y));
        }

        // A shot may end the level, and then the cannon need not become ready again; the status
        // ends the wait in that case.
        player.Until(() => mainscript.Instance!.IsReady || GameEvent.GameStatus is not (GameState.BlockedGame or GameState.Playing));
    }
}
