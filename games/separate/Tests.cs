/*
 * Plays rounds of the rope game through a TestHost and compares the result with what the host
 * heard or with the state of the animals. Draw turns a text of points into a drag over the ground,
 * Until lets the game run up to a limit, and the assertions follow. A restart is called inside
 * host.World.Use(), and frames are then run wherever the test looks at something that needs them.
 */
using Client.Games;
using Kit;
using RoruzizaDeduruz;

namespace Tests.Games;

/// <summary>
/// Tests of one xUnit collection do not run in parallel, which matters because they share the
/// static RoruzizaDeduruzEnter.Instance.
/// </summary>
[Collection("client")]
public sealed class SeparateTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each case, so each has its own host, which Dispose ends.
    /// </summary>
    private readonly TestHost host = new(RoruzizaDeduruzEnter.Instance);

    private static LevelEnter Level => RoruzizaDeduruzEnter.Instance.curLevelEnter!;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The polygon is the rope, closed by two corners at 3.5. At x = -2 the rope is about 0.31
    /// high, so 0.5 is above it; at x = 0 it is 1 high, so 0.5 is below; 3.6 is over the top edge.
    /// </summary>
    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(0, 3.6f, false)]
    [InlineData(0, 0.5f, false)]
    [InlineData(-2, 0.5f, true)]
    [InlineData(4, 1, false)]
    public void APlaceIsAboveTheRopeOrNot(float x, float y, bool isAbove) =>
        Assert.Equal(isAbove, DrawColliderLine.PositionPnpoly([new(-2.9f, 0), new(0, 1), new(2.9f, 0), new(3, 3.5f), new(-3, 3.5f)], new(x, y)));

    /// <summary>Good Evening: a lion above, a penguin below.</summary>
    [Theory]
    [InlineData("-2.7,0 2.7,0", "Finish True 100")]
    [InlineData("2.7,0 -2.7,0", "Finish True 100")]
    [InlineData("-2.7,0 -2,-3.6 2,-3.6 2.7,0", "Finish False 51")]
    public void TheRopeIsJudgedOnce(string line, string outcome)
    {
        var player = host.Play();
        Draw(player, line);
        player.Until(() => host.Heard.Count > 0, 8);
        // One more second gives a second verdict time to arrive; the list must still hold exactly
        // one.
        player.Seconds(1);
        Assert.Equal([outcome], host.Heard);
    }

    [Fact]
    public void AShieldedOneIsNeverHuntedAndAFreeOneIsCaught()
    {
        var player = host.Play();
        // This line dips to -3.6, below both animals, and so leaves them on the same side; the
        // straight one after the restart parts them.
        Draw(player, "-2.7,0 -2,-3.6 2,-3.6 2.7,0");
        player.Until(() => Level.Object.GetAllBelow<DefenseAnimal>().First().isDead, 8);
        Assert.True(Level.Object.GetAllBelow<AttackAnimal>().First().isDead);

        using (host.World.Use()) host.Game.Reset();
        host.Deliver();
        host.Stage.Frames(40);
        Draw(player, "-2.7,0 2.7,0");
        player.Until(() => host.Heard.Count > 0, 8);
        Assert.DoesNotContain(Level.Object.GetAllBelow<BaseAnimal>(), animal => animal.isDead);
    }

    /// <summary>Drawn tight, the rope touches those whom it protects.</summary>
    [Fact]
    public void ARopeThatLiesCloseToSomebodyHidesHimAsWell()
    {
        var player = host.Play();
        Draw(player, "-2.7,0 2.7,0");
        player.Seconds(2);
        var lion = Level.Object.GetAllBelow<AttackAnimal>().First();
        var penguin = Level.Object.GetAllBelow<DefenseAnimal>().First();
        // The rope point nearest to the middle. The penguin is put under it with only 0.05 between
        // its edge and the rope.
        var rope = Only<DrawColliderLine>.Instance!.mRope.Points.MinBy(point => MathF.Abs(point.X));
        penguin.Transform.Position = new(0, 0, rope.Y - penguin.Radius - 0.05f);
        using (host.Game.World!.Use())
        {
            lion.CanAttack();
            lion.FindDefense();
        }

        Assert.False(lion.IsAttacking());
    }

    [Fact]
    public void WhoIsTiedUpLosesTheRound()
    {
        var player = host.Play();
        // The last stretch, from -0.9,-1.6 to 0.4,-1.3, crosses the first one, which is at about
        // -1.38 there, so the line closes a loop.
        Draw(player, "-2.7,0 0.9,-1.6 0.9,-3.4 -0.9,-3.4 -0.9,-1.6 0.4,-1.3 2.7,0");
        player.Until(() => host.Heard.Count > 0, 8);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void ARunningRoundBeginsAgainWithoutLoading()
    {
        var player = host.Play();
        var lion = Level.Object.GetAllBelow<AttackAnimal>().First();
        var place = lion.Place;
        Draw(player, "-2.7,0 -2,-3.6 2,-3.6 2.7,0");
        // Waiting until the lion has left its place makes sure that the restart has something to
        // put back.
        player.Until(() => lion.Place != place, 8);
        using (host.World.Use()) host.Game.Reset();
        host.Stage.Frames(3);
        Assert.Equal((GameState.Draw, place, false), (Level.CurState, lion.Place, Only<DrawColliderLine>.Instance!.mRope.IsOut));
        Draw(player, "-2.7,0 2.7,0");
        player.Until(() => host.Heard.Count > 0, 8);
        Assert.Equal(["Finish True 100"], host.Heard);
    }

    [Fact]
    public void NothingIsLeftOfALineThatIsStillDrawnWhenItBeginsAgain()
    {
        var player = host.Play();
        // The pointer goes down and moves but is not lifted, so the line is still unfinished at
        // the restart.
        host.World.Device.Worlds.PointerDown(player.PointOf(new Vector3(-2.7f, 0.09f, 0)));
        host.Stage.Frames(2);
        host.World.Device.Worlds.PointerMove(player.PointOf(new Vector3(0, 0.09f, 0)));
        host.Stage.Frames(2);
        // Taken before the restart, so that the very same ends are looked at afterwards.
        var loose = player.Find<DrawColliderLine>().Loose;
        Assert.All(loose, end => Assert.True(end.Object.IsActive));
        using (host.World.Use()) host.Game.Reset();
        host.Stage.Frames(3);
        Assert.All(loose, end => Assert.False(end.Object.IsActive));
    }

    [Fact]
    public void AListenerThatFailsKeepsNobodyFromANewTry()
    {
        var player = host.Play();
        // The exception must not get out of Reset, or the test itself would fail; the state is
        // checked without a frame in between.
        using (player.World.Use()) EventManager.Instance.AddListener(EventDefine.Battle_Reset, () => throw new InvalidOperationException("A script."));
        Draw(player, "-2.7,0 2.7,0");
        using (host.World.Use()) host.Game.Reset();
        Assert.Equal(GameState.Draw, Level.CurState);
    }

    [Fact]
    public void InANewTryAWildOneLooksAtUsAgain()
    {
        var player = host.Play(5);
        var tiger = player.Find<AttackAnimal>().Figure;
        var turn = tiger.LocalEuler;
        Draw(player, "-2.7,0 -2,-3.6 2,-3.6 2.7,0");
        player.Until(() => tiger.LocalEuler != turn, 8);
        using (host.World.Use()) host.Game.Reset();
        host.Stage.Frames(3);
        Assert.Equal(turn, tiger.LocalEuler);
    }

    /// <summary>
    /// Each point is "x,z" on the ground at height 0.09, the points separated by spaces: "-2.7,0
    /// 2.7,0" is a straight drag from left to right.
    /// </summary>
    private static void Draw(GamePlayer player, string line) => player.Drag(0.8f,
        [.. line.Split(' ').Select(point => player.PointOf(new Vector3(float.Parse(point.Split(',')[0]), 0.09f, float.Parse(point.Split(',')[1]))))]);
}
