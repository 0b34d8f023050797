/*
 * Checks the easing formulas, first at single points with known results and then over their whole
 * run for each member of the enum.
 */
namespace Tests.Motion;

public class EaseTests
{
    /// <summary>
    /// ExpoIn and ExpoOut need exact ends: 2 to the power of -10 is about 0.001, more than the
    /// tolerance. BackOut may exceed 1 and ElasticIn may fall below 0. A value outside the enum
    /// returns the progress unchanged.
    /// </summary>
    [Theory]
    [InlineData(Ease.QuadOut, 0.5f, 0.75f)]
    [InlineData(Ease.QuadInOut, 0.5f, 0.5f)]
    [InlineData(Ease.CubicInOut, 0.75f, 0.9375f)]
    [InlineData(Ease.QuartInOut, 0.75f, 0.96875f)]
    [InlineData(Ease.CircInOut, 0.25f, 0.0669873f)]
    [InlineData(Ease.ExpoIn, 0, 0)]
    [InlineData(Ease.ExpoOut, 1, 1)]
    [InlineData(Ease.ExpoInOut, 0.25f, 0.015625f)]
    [InlineData(Ease.ElasticIn, 0.9f, -0.2269953f)]
    [InlineData(Ease.BackOut, 0.9f, 1.0299017f)]
    [InlineData(Ease.BounceOut, 0.5f, 0.71875f)]
    [InlineData(Ease.BounceInOut, 0.75f, 0.859375f)]
    [InlineData((Ease)99, 0.3f, 0.3f)]
    public void GivesTheValueOfItsFormula(Ease ease, float progress, float expected) => Assert.Equal(expected, ease.At(progress), 0.0002f);

    [Fact]
    public void EveryEaseRunsFromZeroToOneWithoutAJump()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0), 0.001f);
            Assert.Equal(1, ease.At(1), 0.001f);
            for (var i = 0; i < 1000; i++)
                Assert.True(MathF.Abs(ease.At(i / 1000f) - ease.At((i + 1) / 1000f)) < 0.08f, $"{ease} jumps at {i / 1000f}");
        }
    }
}
