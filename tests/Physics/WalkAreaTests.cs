/*
 * Checks that WalkArea finds ways round obstacles, finds the nearest ground, and lets WalkAgents
 * pass each other. A test first calls Build with the ground, the obstacles and the distance to
 * keep from them, and only then asks for a way or sends agents. The shared list is filled by
 * FindWay and read right after it.
 */
namespace Tests.Physics;

public class WalkAreaTests
{
    private static readonly Vector2[] Field = Box(0, 0, 10, 10);

    private readonly WalkArea area = new();
    private readonly List<Vector2> way = [];

    [Fact]
    public void AWayLeadsRoundAWallAndKeepsAwayFromIt()
    {
        // The wall spans x from -5 to 1 and so closes the field on the left. With 0.2 kept free,
        // the corners lie near (1.2, -0.4) and (1.2, 0.4), which makes the way about 2.86 + 0.8 +
        // 2.86 = 6.53 long.
        area.Build([Field], [Box(-2, 0, 6, 0.4f)], 0.2f);
        Assert.True(area.FindWay(new(0, -3), new(0, 3), way));
        Assert.Equal((new Vector2(0, -3), new Vector2(0, 3)), (way[0], way[^1]));
        // Round its nearer end, which is at 1.
        Assert.All(way[1..^1], corner => Assert.InRange(corner.X, 1.1f, 1.3f));
        Assert.InRange(way.Zip(way.Skip(1), Vector2.Distance).Sum(), 6.2f, 6.7f);
    }

    /// <summary>Stakes that only touch at their corners are a fence as well.</summary>
    [Theory]
    [InlineData(11, false)]
    [InlineData(10, true)]
    public void OneMissingStakeIsAGate(int stakes, bool isOpen)
    {
        // Neighbours differ by 0.4 in x and in y, so they share just a corner. Eleven stakes cover
        // x from -2.2 to 2.2, the full width; ten end at 1.8 and leave a gap of 0.4, enough for
        // twice 0.107.
        area.Build([Box(0, 0, 4.4f, 10)], [.. Enumerable.Range(0, stakes).Select(i => Box(-2 + i * 0.4f, i % 2 * 0.4f, 0.4f, 0.4f))], 0.107f);
        Assert.Equal(isOpen, area.FindWay(new(0, -3), new(0, 3), way));
        // As near as one can get.
        Assert.Equal(isOpen, way[^1].Y > 1);
    }

    [Fact]
    public void WhoIsClosedInTightlyStandsOnNoGround()
    {
        area.Build([Field], [Box(-0.4f, 0, 0.4f, 1.2f), Box(0.4f, 0, 0.4f, 1.2f), Box(0, 0.4f, 0.4f, 0.4f), Box(0, -0.4f, 0.4f, 0.4f)], 0.1f);
        // The hole between the boxes reaches 0.2 each way, so its farthest corner is 0.28 from the
        // middle. More than 0.3 therefore means outside it.
        Assert.True(Vector2.Distance(area.Nearest(Vector2.Zero), Vector2.Zero) > 0.3f);
        Assert.Equal(new(3, 3), area.Nearest(new(3, 3)));
    }

    [Fact]
    public void TwoWhoMeetInALanePassEachOther()
    {
        using var stage = new Stage();
        area.Build([Box(0, 0, 10, 1.4f)], [], 0.1f);
        // Both start on the line y = 0 and aim at each other's place, so neither can arrive
        // without giving way.
        var agents = new[] { -4f, 4 }.Select(x =>
        {
            var agent = stage.World.Create<WalkAgent>("Walker");
            agent.Area = area;
            agent.Transform.Position = new(x, 0, 0);
            agent.GoTo(new(-x, 0));
            return agent;
        }).ToArray();
        stage.Until(() => agents.All(agent => agent.HasArrived), 6);
        Assert.InRange(agents[0].Place.X, 3.9f, 4.1f);
        stage.Frames(2);
        agents[0].GoTo(new(3, 0));
        stage.Until(() => agents[0].HasArrived, 6);
        Assert.InRange(agents[0].Place.X, 2.9f, 3.1f);
    }

    /// <summary>
    /// Takes the centre, not a corner, and lists the corners counterclockwise with y pointing up.
    /// </summary>
    private static Vector2[] Box(float x, float y, float width, float height) =>
        [new(x - width / 2, y - height / 2), new(x + width / 2, y - height / 2), new(x + width / 2, y + height / 2), new(x - width / 2, y + height / 2)];
}
