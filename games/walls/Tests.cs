/*
 * Plays whole levels through a TestHost and checks what a player would notice: whether the horde
 * has set off, how many stars are left, where walls end up and which result the host hears. A test
 * starts a level with Play, turns points on the table into screen points with At, drags along them
 * and lets seconds pass before it asserts. State is read from the running world or from
 * VodIravIzeLevelEnter.Ins, so Play has to come first. Results are text such as "Finish True 51",
 * and comparing the whole Heard list also proves that nothing was reported twice.
 */
using Client.Games;
using VodIravIze;

namespace Tests.Games;

[Collection("client")]
public class WallsTests
{
    /// <summary>
    /// The first stroke is 0.2 long and must leave canMove false; the second is 2 long and sets it.
    /// The count of 1 at the end shows that the short stroke did not count as a wall.
    /// </summary>
    [Fact]
    public void OnlyAWallSendsThemOff()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(1);
        player.Seconds(2);
        player.Drag(0.2f, At(player, 0, -1), At(player, 0.2f, -1));
        player.Seconds(1);
        Assert.False(VodIravIzeLevelEnter.Ins.canMove);
        player.Drag(0.3f, At(player, -1, -1), At(player, 1, -1));
        player.Seconds(0.1f);
        Assert.True(VodIravIzeLevelEnter.Ins.canMove);
        Assert.Equal(1, player.World.Find<DrawLines>()!.nClick);
    }

    [Fact]
    public void AWallTooManyCostsAStar()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(1);
        var lines = player.World.Find<DrawLines>()!;
        // Stars expected after the first to the fourth wall: the fourth takes none away, so one is
        // the least here. With nClick going up by one, the strokes lie at z -1, -1.4, -1.8 and
        // -2.2 and do not cross.
        foreach (var stars in new[] { 3, 2, 1, 1 })
        {
            player.Drag(0.2f, At(player, -1, -1 - 0.4f * lines.nClick), At(player, 1, -1 - 0.4f * lines.nClick));
            player.Seconds(0.2f);
            Assert.Equal((stars, stars), (lines.Stars, lines.Marks.Count(mark => mark.Opacity == 1)));
        }
    }

    /// <summary>Icing slides where nothing holds it: a wall right across the table leans on one cup only, and turns.</summary>
    [Theory, InlineData(-1.3f, 0.5f, true), InlineData(-1, -1, false)]
    public void AWallNeedsBothCups(float left, float right, bool wins)
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(3);
        player.Drag(0.8f, At(player, -2.5f, left), At(player, 2.5f, right));
        player.Seconds(9);
        Assert.Equal([$"Finish {wins} 51"], host.Heard);
    }

    [Fact]
    public void NoWallStandsInMilk()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(4);
        player.Drag(0.4f, At(player, 0, -1), At(player, 0, -4), At(player, 2, -4));
        // The stroke itself goes on to z -4, yet no part of a wall may have its middle beyond
        // -2.4.
        Assert.All(player.World.FindAll<Wall>().SelectMany(wall => wall.Object.GetAllBelow<Collider>()),
            part => Assert.InRange(part.Transform.Position.Z, -2.4f, -0.9f));
    }

    [Fact]
    public void ALineGoesOnBeyondNarrowMilk()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(10);
        player.Drag(0.8f, At(player, -2, -0.8f), At(player, 2, -0.8f));
        var wall = Assert.Single(player.World.FindAll<Wall>());
        Assert.Contains(wall.Object.GetAllBelow<Collider>(), part => part.Bounds.Max.X > 1.5f);
    }

    [Fact]
    public void ASpoonSaysWhereNothingCanBeDrawn()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(4);
        var lines = player.World.Find<DrawLines>()!;
        player.Follow(() => At(player, 0, -4), () => lines.cross.IsActive, 3);
        player.Seconds(0.1f);
        Assert.False(lines.cross.IsActive);
        Assert.Equal(0, lines.nClick);
    }

    /// <summary>A wall that touches them loses, but it has to be pushed there.</summary>
    [Fact]
    public void ARingRoundTheBakerAndHisCakeKeepsClearOfThem()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(1);
        // Points 0 and 24 coincide, so the ring is closed: radius 1.8 round (0, -4.7), from z -2.9
        // to -6.5 and back.
        player.Drag(1.2f, [.. Enumerable.Range(0, 25)
            .Select(i => At(player, 1.8f * MathF.Sin(i * MathF.Tau / 24), 1.8f * MathF.Cos(i * MathF.Tau / 24) - 4.7f))]);
        player.Seconds(1);
        // GameFail sets canMove back to false, so true means both that the horde runs and that the
        // ring has not lost the level.
        Assert.True(VodIravIzeLevelEnter.Ins.canMove);
    }

    [Fact]
    public void SixSecondsAreCountedFromTheFirstWallOn()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(1);
        var clock = player.World.Find<CountDown>()!;
        player.Seconds(2);
        // Two seconds have gone by without a wall, and the clock still shows all six.
        Assert.Equal("00:06", clock.texTimer.Content);
        player.Drag(0.4f, At(player, -2.4f, -0.7f), At(player, 2.4f, -0.7f));
        player.Seconds(3.2f);
        Assert.Equal("00:03", clock.texTimer.Content);
        player.Seconds(6);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WhoeverTouchesTheBakerWinsTheCakeOnce()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(1);
        player.Drag(0.3f, At(player, 2.5f, 1), At(player, 2.5f, 0));
        player.Seconds(8);
        // GameFail sets IsSmeared when it gets no thief; false, together with the lost result
        // below, means that one of the horde came to the cake.
        Assert.False(VodIravIzeLevelEnter.Ins.IsSmeared);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void WhenOneOfThemIsTakenAwayTheOthersRun()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(1);
        using (player.World.Use()) VodIravIzeLevelEnter.Ins.Monsters[0].Object.SetActive(false);
        player.Drag(0.3f, At(player, 2.5f, 1), At(player, 2.5f, 0));
        player.Seconds(8);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void NobodySlipsInBetweenTheBakerAndHisCake()
    {
        using var host = new TestHost(VodIravIzeEnter.Instance);
        var player = host.Play(1);
        // The one nearest the middle line stays where he is and the others are set back by 30, so
        // the result hangs on him.
        var thief = VodIravIzeLevelEnter.Ins.Monsters.MinBy(monster => MathF.Abs(monster.Transform.Position.X))!;
        foreach (var other in VodIravIzeLevelEnter.Ins.Monsters)
            if (other != thief) other.Transform.Position += new Vector3(0, 0, 30);
        player.Drag(0.3f, At(player, 2.5f, 1), At(player, 2.5f, 0));
        player.Seconds(8);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    private static Vector2 At(GamePlayer player, float x, float z) => player.World.MainCamera!.WorldToScreen(new(x, 0.3f, z)).AsVector2();
}
