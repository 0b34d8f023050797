/*
 * Checks the values of curves and gradients at, between and beyond their keys. Both are asked for
 * a value with At and need no stage, so each test builds its own and compares a few points worked
 * out by hand.
 */
namespace Tests.Motion;

public class CurveTests
{
    [Fact]
    public void IsStillOutsideItsKeysAndZeroWithoutAny()
    {
        var curve = Curve.Linear((1, 10), (2, 20));
        Assert.Equal([10, 10, 15, 20, 20], new[] { -5, 1, 1.5f, 2, 9 }.Select(curve.At));
        Assert.Equal(0, new Curve().At(0.5f));
    }

    [Fact]
    public void FollowsItsTangents()
    {
        // p * p and p * (2 - p) are the two halves of this curve.
        var curve = new Curve(new CurveKey(0, 0, 0, 0), new CurveKey(1, 1, 2, 2), new CurveKey(2, 2, 0, 0));
        Assert.Equal(0.25f, curve.At(0.5f), 0.00001f);
        Assert.Equal(1.75f, curve.At(1.5f), 0.00001f);
    }

    [Fact]
    public void StepsHoldUntilTheNextKey()
    {
        // The new value counts from the time of its key on, not just after it.
        var curve = Curve.Steps((0, 1), (1, 5));
        Assert.Equal(1, curve.At(0.999f));
        Assert.Equal(5, curve.At(1));
    }

    [Fact]
    public void GradientsBlendBetweenTheirNeighbours()
    {
        var gradient = new Gradient((0, Color.White), (0.5f, Color.Black), (1, Color.Clear));
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f), gradient.At(0.25f));
        Assert.Equal(0.5f, gradient.At(0.75f).A);
        Assert.Equal(Color.Clear, gradient.At(2));
    }
}
