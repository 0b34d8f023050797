namespace Tests.Physics;

public class BodyTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AThrownBallFollowsTheFormula(bool flat)
    {
        using var stage = new Stage();
        var ball = Toy.Ball(stage.World, flat, new(0, 10, 0));
        ball.Velocity = new(3, 8, 0);
        ball.Drag = 0;
        stage.Seconds(2);
        var time = stage.World.Clock.Time;
        Toy.Near(new(3 * time, 10 + 8 * time - 9.81f / 2 * time * time, 0), ball.Transform.Position, 0.4f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATowerOfTenBoxesStands(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var boxes = Enumerable.Range(0, 10).Select(i => Toy.Box(stage.World, flat, new(0, 0.5f + i, 0))).ToArray();
        stage.Seconds(5);
        for (var i = 0; i < boxes.Length; i++) Toy.Near(new(0, 0.5f + i, 0), boxes[i].Transform.Position, 0.1f);
        Assert.All(boxes, box => Assert.True(box.IsAsleep));
    }
}
