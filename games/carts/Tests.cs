/*
 * Checks Ink Carts at two depths. Two theories call plain functions for bead spacing and damage,
 * while the rest play a level in a test host. Those draw on the sheet with simulated drags, let
 * game time pass, and then read the components of the running game or the messages in
 * `host.Heard`. Each of them makes and disposes its own host, so no fight carries over into the
 * next test.
 */
using Client.Games;
using InkCarts;

namespace Tests.Games;

[Collection("client")]
public class CartsTests
{
    /// <summary>
    /// A line without length gives no bead; any other has one at its start and one more for each
    /// full step.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.1f, 1)]
    [InlineData(1.05f, 2)]
    [InlineData(3.5f, 4)]
    public void BeadsLieAStepApart(float length, int count)
    {
        // The point halfway must not restart the step: 3.5 bends at 1.75, yet its beads lie at 0,
        // 1, 2 and 3.
        var beads = ItemParentBehaviour.Spread([default, new(length / 2, 0, 0), new(length, 0, 0)], 1);
        Assert.Equal(Enumerable.Range(0, count).Select(i => new Vector3(i, 0, 0)), beads);
    }

    /// <summary>Only whole speeds count.</summary>
    [Theory]
    [InlineData(5, 2, 70)]
    [InlineData(1.9f, 1.9f, 20)]
    [InlineData(0.9f, 0.9f, 0)]
    public void FastHitsBreakMore(float one, float other, int damage) => Assert.Equal(damage, ItemBehaviour.DamageOf(one, other));

    [Fact]
    public void InkEndsAndNoLineBeginsWithoutIt()
    {
        using var host = new TestHost(InkCartsEnter.Instance);
        var player = host.Play(1);
        var pen = player.Find<DrawLineManager>();
        // A zigzag one unit wide that climbs 0.05 a point: 29 strokes, about 29 units, which has
        // to be more than `inkNum` for the ink to run out.
        List<Vector2> scribble = [.. Enumerable.Range(0, 30).Select(i => new Vector2(i % 2 - 0.5f, 0.3f + i * 0.05f))];
        player.Drag(3, [.. scribble.Select(point => player.PointOf(pen.Transform.ToWorld(new(point, 0))))]);
        player.Until(() => player.Find<GameManager>().isCreatBall == 0, 10, "the last bead");
        Assert.Equal(pen.inkNum, pen.lineLength);
        var beads = player.Find<ItemParentBehaviour>().ballList.Count;
        var fight = player.Find<GameManager>();
        // Some would lie in the lap of the captain.
        Assert.InRange(beads, 40, 5 + (int)(pen.inkNum * fight.line_Interval / fight.ball_Interval));
        player.Drag(1, player.PointOf(pen.Transform.ToWorld(new(-0.5f, 0.3f, 0))), player.PointOf(pen.Transform.ToWorld(new(0.5f, 0.3f, 0))));
        // Time for beads to appear, so that an unchanged count means something.
        player.Seconds(1);
        Assert.Equal(beads, player.Find<ItemParentBehaviour>().ballList.Count);
    }

    /// <summary>They come from both ends, and his seat is nearer to the middle.</summary>
    [Theory]
    [InlineData(6)]
    [InlineData(8)]
    public void TheGreatWheelsCatchWhoeverNeverDrives(int level)
    {
        using var host = new TestHost(InkCartsEnter.Instance);
        var player = host.Play(level);
        CartsPage.Draw(player, [.. player.Find<CartsAnswer>().lines]);
        player.Until(() => host.Heard.Count > 0, 80, "the end of the fight");
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>A rival who drives against a weapon does not knock himself out.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AGoodChariotDoesNotWinByItself(int level)
    {
        using var host = new TestHost(InkCartsEnter.Instance);
        var player = host.Play(level);
        CartsPage.Draw(player, [.. player.Find<CartsAnswer>().lines]);
        player.Seconds(1);
        // One short pull of 15 to the side is all the steering there is, and the fight must still
        // be lost.
        player.Drag(0.1f, new(360, 300), new(375, 300));
        player.Until(() => host.Heard.Count > 0, 80, "the end of the fight");
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>A wheel drives as long as beads link it to the seat; what no line has touched falls off at once.</summary>
    [Fact]
    public void AWheelThatIsCutOffDrivesNobody()
    {
        using var host = new TestHost(InkCartsEnter.Instance);
        var player = host.Play(1);
        var line = player.Find<CartsAnswer>().lines[0];
        // Only the first five points, so that the line takes in both wheels but leaves the weapon
        // untouched.
        CartsPage.Draw(player, line[..5]);
        player.Seconds(0.5f);
        var ours = player.Find<ItemParentBehaviour>();
        var wheels = ours.ballList.OfType<WheelController>().OrderByDescending(wheel => wheel.Transform.Position.Z).ToList();
        Assert.All(wheels, wheel => Assert.False(wheel.isDeath));
        Assert.Empty(ours.ballList.OfType<ArmController>().Single().conList);

        var front = wheels[1].Transform.Position;
        // The hit does (9 + 2) * 10 = 110 against 100 HP, so this one bead breaks at once and the
        // chain to the rear wheel is cut.
        using (player.World.Use())
            ours.ballList.OfType<ItemBehaviour>().OrderBy(bead => Vector3.Distance(bead.Transform.Position, front)).ElementAt(3).Hit(9, 2);
        // No time has passed since the hit: the regrouping that follows a bead's death must mark
        // the wheel within the same call. Wheels are sorted by falling Z, so the cut one comes
        // second.
        Assert.Equal([false, true], wheels.Select(wheel => wheel.isDeath));
        player.Seconds(1);
        Assert.True(ours.Rider.GetAbove<Body3D>() != wheels[1].GetAbove<Body3D>(), "They are still one body.");
    }
}
