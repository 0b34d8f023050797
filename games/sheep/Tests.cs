/*
 * Plays the sheep game and checks where posts may stand, how the grid leads round them and when
 * the end is told. A test of a level opens it with Play, sets posts through Tap or AddFence, then
 * reads Game.Posts, the grid of QuiltHill or the messages in host.Heard. The path test builds a
 * bare grid instead. xUnit makes a new object for each case, so each has its own host, which
 * Dispose takes down.
 */
using Client.Games;
using DuvevorIzozozOV;

namespace Tests.Games;

/// <summary>
/// Tests of one collection run one after another, which they need: the game is reached through a
/// shared Instance.
/// </summary>
[Collection("client")]
public sealed class SheepTests : IDisposable
{
    private readonly TestHost host = new(DuvevorIzozozOVEnter.Instance);

    private static GameMgr Game => GameMgr.Instance;

    public void Dispose() => host.Dispose();

    /// <summary>From the lower left corner to the upper right one.</summary>
    [Theory]
    [InlineData("", 4)]
    [InlineData("1,0 1,1", 4)]
    [InlineData("0,2 1,1 2,0", null)]
    [InlineData("0,1 1,0", null)]
    [InlineData("1,1", 4)]
    public void NobodySlipsAslantBetweenTwoPosts(string posts, int? length)
    {
        var grid = new SceneObject("Grid").Add<PathGrid>();
        grid.Columns = 3;
        grid.Rows = 3;
        // "1,0" is column 1 in row 0. A row is Const.RowGridNum cells apart from the next even
        // here, where the grid has 3 columns. Coordinates have one digit.
        foreach (var post in posts.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            grid.SetWalkable(post[0] - '0' + (post[2] - '0') * Const.RowGridNum, false);
        // Two steps right and two up make 4; a slanting path would be shorter. No path gives null.
        Assert.Equal(length, grid.Find(Vector3.Zero, [new(2, 2, 0)])?.Count);
    }

    [Fact]
    public void APostStandsOnlyWhereItFitsAndCanBeTakenBack()
    {
        Play(2);
        var sheep = host.Game.World!.Find("Target")!.Transform[0].Position;
        // 0.2 beside the middle of a cell is too far, while the 0.1 below is near enough.
        foreach (var place in new Vector3[] { new(1.2f, 1, 0), sheep, sheep + Vector3.UnitY }) Tap(place);
        Assert.Empty(Game.Posts);
        Tap(new(1.1f, 1, 0));
        Assert.Equal([1 + Const.RowGridNum], Game.Posts);
        Tap(new(1, 1, 0));
        Assert.Empty(Game.Posts);
        Assert.True(QuiltHill.Instance!.Grid.IsWalkable(1 + Const.RowGridNum));
    }

    [Fact]
    public void APostCanBeTakenBackInTheSameMoment()
    {
        Play(2);
        // Tap would run frames in between. Four calls set, take, set and take again, so an even
        // number leaves nothing.
        using (host.Game.World!.Use())
            for (var i = 0; i < 4; i++) Game.AddFence(new(1, 1, 0));
        host.Stage.Frames(2);
        Assert.Empty(Game.Posts);
        Assert.True(QuiltHill.Instance!.Grid.IsWalkable(1 + Const.RowGridNum));
    }

    [Fact]
    public void OneWolfWithAWayIsEnoughToLoseAndItIsToldOnce()
    {
        var player = Play(9);
        // The upper pen is closed, the lower one is not.
        foreach (var post in QuiltHill.Instance!.Solution[..3]) Tap(PathGrid.PlaceOf(post));
        Tap(new(0, 0, 0));
        Tap(new(1, 0, 0));
        player.Seconds(1);
        Assert.Empty(host.Heard);
        player.Until(() => host.Heard.Count > 0, 20);
        // Two more seconds, in which a second message would show up.
        player.Seconds(2);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void AWinIsToldWhenItsSoundIsOver()
    {
        var player = Play(1);
        Tap(PathGrid.PlaceOf(QuiltHill.Instance!.Solution[0]));
        player.Until(() => Game.isOver);
        player.Seconds(SoundMgr.Instance!.gameSuccess.Seconds - 0.1f);
        Assert.Empty(host.Heard);
        player.Seconds(0.3f);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>Who was only hidden looks for his way as soon as he is back; without a wolf nobody is in danger.</summary>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void TheNightEndsAlsoWhenAScriptHidesTheWolfOrTakesHimAway(bool comesBack, bool isOnHisWay)
    {
        var player = Play(1);
        var wolf = player.Find<Seeker>().Object;
        var lantern = PathGrid.PlaceOf(QuiltHill.Instance!.Solution[0]);
        if (isOnHisWay) Tap(lantern);
        // Hidden or destroyed, the wolf is gone before the post stands, unless isOnHisWay has set
        // it already.
        if (comesBack) wolf.SetActive(false);
        else wolf.Destroy();
        player.Seconds(0.1f);
        if (!isOnHisWay) Tap(lantern);
        wolf.SetActive(true);
        player.Until(() => Game.isOver, 2);
    }

    private GamePlayer Play(int level) => host.Play(level);

    private void Tap(Vector3 place)
    {
        using (host.Game.World!.Use()) Game.AddFence(place);
        host.Stage.Frames(2);
    }
}
