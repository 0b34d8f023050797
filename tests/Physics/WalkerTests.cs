/*
 * Drives a Walker by direct Move calls over slopes, steps, corners and a moving lift, and compares
 * where it ends with worked-out places. Put creates the walker and makes a first tiny move; after
 * that one Move call stands for one step, and most tests never step the stage. Geometry has to be
 * in its final place before the walker is put there.
 */
namespace Tests.Physics;

public class WalkerTests
{
    private const float Step = 0.02f;

    [Theory]
    [InlineData(0, 6)]
    [InlineData(30, 6)]
    [InlineData(-30, 6)]
    [InlineData(44, 12)]
    public void HillsNeitherSlowItNorLoseIt(float degrees, float speed)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        var slope = Toy.Block(stage.World, false, new(0, 0, 0), new(20, 0.2f, 60));
        // It begins at z = 2 and is as high there as the floor.
        slope.Transform.Rotation = Rotation.FromEuler(-degrees, 0, 0);
        // Half the length of 60 and half the thickness of 0.2 bring the near top edge to (0, 20,
        // 2). Starting at 20 leaves room for the falling case, which drops about 7 over its 12
        // units.
        slope.Transform.Position = new Vector3(0, 20, 2) + slope.Transform.Forward * 30 - slope.Transform.Up * 0.1f;
        // At z = 3 the slope has run for 1 unit, so its surface is tan(degrees) higher: 0.58 at 30
        // degrees. A falling slope needs no such lift, hence the Max; the extra 0.2 is lost again
        // in the 40 moves downwards.
        var walker = Put(stage.World, new(0, 20 + MathF.Max(0, MathF.Tan(degrees * MathF.PI / 180)) + 0.2f, 3));
        for (var i = 0; i < 40; i++) walker.Move(new(0, -0.2f, 0));
        var start = walker.Transform.Position;
        for (var i = 0; i < 100; i++)
        {
            // The move has no downward part, so downhill the walker must keep to the ground by
            // itself.
            walker.Move(new(0, 0, speed * Step));
            Assert.True(walker.IsGrounded, $"In the air after {i} steps.");
        }

        var way = walker.Transform.Position - start;
        // 100 steps of 0.02 make 2 seconds, so speed 6 must give 12 along z, uphill too. At 30
        // degrees the height then changes by 12 * 0.577 = 6.93.
        Assert.Equal(speed * 2, way.Z, 0.01f);
        Assert.Equal(speed * 2 * MathF.Tan(degrees * MathF.PI / 180), way.Y, 0.05f);
    }

    [Theory]
    [InlineData(0.3f, 3)]
    [InlineData(0.5f, 0)]
    public void ItClimbsLowStepsOnly(float height, int climbed)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        // Blocks grow from the floor, with tops at height * i: 0.3, 0.6 and 0.9 in the low case.
        for (var i = 1; i <= 3; i++) Toy.Block(stage.World, false, new(0, height * i / 2, 10 + i), new(10, height * i, 1));
        var walker = Put(stage.World, new(0, 0, 8));
        // Stops at z = 13, the middle of the last block, before the walker could step off behind
        // it. From z = 8 that takes about 84 moves, so 90 suffice.
        for (var i = 0; i < 90 && walker.Transform.Position.Z < 13; i++) walker.Move(new(0, 0, 0.06f));
        Assert.Equal(climbed * height, walker.Transform.Position.Y, 0.02f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(90)]
    [InlineData(150)]
    public void InACornerItStandsStillAndComesOutAgain(float degrees)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        foreach (var side in new[] { -1, 1 })
        {
            var wall = Toy.Block(stage.World, false, default, new(0.4f, 4, 20));
            wall.Transform.Rotation = Rotation.FromEuler(0, side * degrees / 2, 0);
            // Moving back by half the length of 20 brings the far ends together near the origin.
            // The two walls enclose the given angle and open towards negative z, where the walker
            // starts.
            wall.Transform.Position = wall.Transform.Forward * -10 + wall.Transform.Right * (side * 0.2f);
        }

        var walker = Put(stage.World, new(0, 0, -6));
        for (var i = 0; i < 200; i++) walker.Move(new(0.02f, 0, 0.08f));
        var place = walker.Transform.Position;
        for (var i = 0; i < 20; i++)
        {
            walker.Move(new(0.02f, 0, 0.08f));
            // Compared with the same place throughout, so slow creeping would add up and fail as
            // well as trembling.
            Toy.Near(place, walker.Transform.Position, 0.002f);
        }

        walker.Move(new(0, 0, -0.1f));
        Assert.Equal(place.Z - 0.1f, walker.Transform.Position.Z, 0.001f);
    }

    [Fact]
    public void ItRidesOnWhatTurnsAndRisesAndIsNotInItsOwnWay()
    {
        using var stage = new Stage();
        // The centre at -0.5 puts the top at 0, level with the walker's feet.
        var lift = Toy.Box(stage.World, false, new(0, -0.5f, 0), new(10, 1, 10));
        lift.Kind = BodyKind.Kinematic;
        var walker = Put(stage.World, new(0, 0, 3));
        // The walker now carries a collider and a body of its own, which its moves must not run
        // into.
        walker.Object.Add<CapsuleCollider>();
        walker.Object.Add<Body3D>().Kind = BodyKind.Kinematic;
        walker.Move(default);
        for (var i = 0; i < 90; i++)
        {
            lift.Transform.Position += new Vector3(0, 0.02f, 0);
            lift.Transform.Rotation = Rotation.FromEuler(0, i + 1, 0);
            // Even a move of nothing is needed after each change, for it is here that the walker
            // follows the lift.
            walker.Move(default);
        }

        // 90 rises of 0.02 make 1.8, and a quarter turn takes (0, 0, 3) to (3, 0, 0).
        Toy.Near(new(3, 1.8f, 0), walker.Transform.Position, 0.01f);
        Toy.Near(Vector3.UnitX, walker.Transform.Forward, 0.01f);
    }

    private static Walker Put(World world, Vector3 at)
    {
        var walker = world.Create<Walker>("Walker");
        walker.Transform.Position = at;
        walker.Move(new(0, -0.001f, 0));
        return walker;
    }
}
