/*
 * Pins the random numbers down to the bit, so that a seed or a saved state gives the same sequence
 * again. The helpers draw from the RandomCore they are given, and the tests compare its state to
 * see how many numbers were taken. That count matters as much as the result, since one draw more
 * would shift whatever is drawn afterwards.
 */
using Zuz.Common;
using Random = Zuz.Common.Random;

namespace Tests.Common;

public class RandomTests
{
    /// <summary>
    /// The four words form a chain that begins with the seed: seed 0 gives y = 1, so the row for
    /// seed 1 is the same chain one word further on.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1812433254, 1900727103, 1900725526)]
    [InlineData(1, 1812433254, 1900727103, 3690981084, 3690984874)]
    public void ASeedGivesTheSameNumbersEverywhere(uint seed, uint y, uint z, uint w, uint first)
    {
        var core = new RandomCore(seed);
        Assert.Equal((seed, y, z, w), (core.x, core.y, core.z, core.w));
        Assert.Equal(first, core.Get());
        // A draw moves the words up by one, so what was y is now reported as the seed.
        Assert.Equal(y, core.GetSeed());
    }

    /// <summary>
    /// Only the lowest 23 bits count: 0x00800000 gives 0 like zero itself, and 0xFFFFFFFF gives 1
    /// like 0x007FFFFF. Both ends can be reached.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0x007FFFFF, 1)]
    [InlineData(0xFFFFFFFF, 1)]
    [InlineData(0x00800000, 0)]
    public void FloatsReachBothEnds(uint value, float expected) => Assert.Equal(expected, RandomCore.GetFloatFromInt(value));

    /// <summary>
    /// The first bound is included and the second is not, even when they are swapped: 10 to 0 gives
    /// 1 to 10. The third row spans more than an int can hold, so the difference must not overflow.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 0, 9)]
    [InlineData(10, 0, 1, 10)]
    [InlineData(int.MinValue, int.MaxValue, int.MinValue, int.MaxValue - 1)]
    [InlineData(5, 5, 5, 5)]
    public void RangesKeepTheirBounds(int min, int max, int lowest, int highest)
    {
        var core = new RandomCore(7);
        for (var i = 0; i < 1000; i++) Assert.InRange(Random.RangedRandom(core, min, max), lowest, highest);
    }

    [Fact]
    public void EqualBoundsTakeNoDrawAndASavedStateRepeats()
    {
        var core = new RandomCore(3);
        var before = core.state;
        Random.RangedRandom(core, 5, 5);
        Assert.Equal(before, core.state);
        uint[] first = [core.Get(), core.Get(), core.Get()];
        // Assert.All goes through the three numbers in order and draws once for each, so the
        // restored state must repeat the sequence.
        core.state = before;
        Assert.All(first, number => Assert.Equal(number, core.Get()));
    }

    /// <summary>
    /// Each entry reduces its result to a number that must be 1: a length, or the sum of the
    /// weights through the dot product with One. The shell has 1 as both radii. The last value is
    /// the number of draws.
    /// </summary>
    public static TheoryData<string, Func<RandomCore, float>, int> Draws => new()
    {
        { "unit vector", core => Random.RandomUnitVector(core).Length(), 2 },
        { "unit vector in the plane", core => Random.RandomUnitVector2(core).Length(), 1 },
        { "quaternion", core => Random.RandomQuaternion(core).Length(), 4 },
        { "uniform quaternion", core => Random.RandomQuaternionUniformDistribution(core).Length(), 3 },
        { "shell", core => Random.RandomPointBetweenSphere(core, 1, 1).Length(), 3 },
        { "weights", core => Vector3.Dot(Random.RandomBarycentricCoord(core), Vector3.One), 2 },
    };

    [Theory]
    [MemberData(nameof(Draws))]
    public void DirectionsHaveLengthOneAndTakeTheirDraws(string what, Func<RandomCore, float> draw, int draws)
    {
        var core = new RandomCore(11);
        // A second generator with the same seed is moved on by the expected number of draws; equal
        // states show that the helper took exactly as many.
        var other = new RandomCore(11);
        Assert.True(MathF.Abs(draw(core) - 1) < 1e-5f, what);
        for (var i = 0; i < draws; i++) other.Get();
        Assert.Equal(other.state, core.state);
    }
}
