/*
 * Checks that a second touch of a SelectableObjectBase in the midst of its pulse restarts the
 * pulse, and that onTouch then gets the ObjectId once.
 */
using Zuz.Common;

namespace Tests.Common;

public class SelectableObjectTests
{
    [Fact]
    public void ASecondTouchStartsThePulseAnewAndOneAnswerComes()
    {
        using var stage = new Stage();
        var thing = stage.World.Create<SelectableObjectBase>("Thing");
        var touched = new List<int>();
        thing.ObjectId = 7;
        thing.onTouch = touched.Add;
        thing.OnTouched();
        stage.Frames(7);
        Assert.True(thing.Transform.LocalScale.X > 1.1f);
        thing.OnTouched();
        stage.Frames(8);
        // Fifteen frames after the first touch, but only eight after the second.
        Assert.Empty(touched);
        stage.Frames(8);
        Assert.Equal([7], touched);
        Assert.Equal(Vector3.One, thing.Transform.LocalScale);
    }
}
