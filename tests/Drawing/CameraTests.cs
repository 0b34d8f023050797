/*
 * Checks how cameras turn points into screen positions and back, which camera and light a world
 * uses, and how its drawing keeps time, trails and lent textures. The tests share one world field,
 * which xUnit makes anew for each test case, so nothing passes from one to the next. They ask for
 * results as numbers and objects and compare no pixels; Near compares points with a tolerance.
 */
namespace Tests.Drawing;

public class CameraTests
{
    private readonly World world = new();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PointsGoToTheScreenAndBack(bool isFlat)
    {
        var camera = world.Create<Camera>("Camera");
        camera.IsFlat = isFlat;
        camera.Area = new(0.5f, 0, 0.5f, 0.25f);
        camera.Transform.Position = new(3, 4, -9);
        camera.Transform.Euler = new(20, -30, 5);
        var point = new Vector3(0.4f, 1.2f, 2.5f);
        var seen = camera.WorldToScreen(point);
        Near(point, camera.ScreenToWorld(seen));
        // The ray gets only X and Y, so the depth has to come from elsewhere: the point's distance
        // from the ray's origin. At that distance the ray meets the point only if its direction
        // has length 1.
        Near(point, camera.ScreenToRay(new(seen.X, seen.Y)).At(Vector3.Distance(point, camera.ScreenToRay(new(seen.X, seen.Y)).Origin)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheOwnLightOfAWorldComesBackWhicheverOtherGoesFirst(bool isOldFirst)
    {
        var own = world.Drawing.Surroundings;
        var old = world.Create<SceneLight>("old");
        var young = world.Create<SceneLight>("young");
        (isOldFirst ? old : young).Object.DestroyNow();
        // While another light lives, the world takes its surroundings from that one; its own
        // return only when both are gone.
        Assert.Same((isOldFirst ? young : old).Surroundings, world.Drawing.Surroundings);
        (isOldFirst ? young : old).Object.DestroyNow();
        Assert.Same(own, world.Drawing.Surroundings);
    }

    /// <summary>
    /// Nothing is asserted: a row fails if List throws. NaN is among them because each ordered
    /// comparison with it is false, so it slips through simple range checks.
    /// </summary>
    [Theory]
    [InlineData(0, 0.1f, 500)]
    [InlineData(180, 0.1f, 500)]
    [InlineData(float.NaN, 0.1f, 500)]
    [InlineData(60, 0, 500)]
    [InlineData(60, 1, 0.5f)]
    public void NoValuesOfACameraKeepTheOthersFromBeingDrawn(float view, float near, float far)
    {
        using var stage = new Stage();
        var camera = stage.World.Create<Camera>("Camera");
        camera.FieldOfView = view;
        camera.Near = near;
        camera.Far = far;
        stage.World.Drawing.List(camera, new());
    }

    [Fact]
    public void TheScreenCountsFromTheLowerLeftAndDistancesBehindAreNegative()
    {
        var camera = world.Create<Camera>("Camera");
        camera.IsFlat = true;
        camera.HalfHeight = 6.4f;
        // 1280 pixels over 2 × 6.4 units are 100 pixels a unit, so the point (1, 1) lies 100
        // pixels right of and above the middle at (360, 640).
        Near(new(360, 640, 10), camera.WorldToScreen(new(0, 0, 10)));
        Near(new(460, 740, 10), camera.WorldToScreen(new(1, 1, 10)));
        Assert.Equal(-5, camera.WorldToScreen(new(0, 0, -5)).Z, 3);
    }

    [Fact]
    public void TheMainCameraIsTheFirstEnabledOne()
    {
        var first = world.Create<Camera>("first");
        var second = world.Create<Camera>("second");
        second.Depth = -1;
        // Reading the list must not change the answer, though second has the lower Depth.
        _ = world.Drawing.Cameras;
        Assert.Same(first, world.MainCamera);
        first.Enabled = false;
        Assert.Same(second, world.MainCamera);
        second.Object.SetActive(false);
        Assert.Null(world.MainCamera);
    }

    [Fact]
    public void ATextureThatWasLentIsUsedAgainButNotKeptForEver()
    {
        var drawing = world.Drawing;
        var first = drawing.Borrow(8, 8);
        drawing.GiveBack(first);
        drawing.GiveBack(null);
        Assert.Same(first, drawing.Borrow(8, 8));
        var onCard = new MemoryStream();
        // A stream stands for what the card holds, because CanRead tells afterwards whether it was
        // disposed.
        first.Shown = onCard;
        drawing.GiveBack(first);
        for (var size = 10; size < 100; size++) drawing.GiveBack(drawing.Borrow(size, size));
        Assert.NotSame(first, drawing.Borrow(8, 8));
        Assert.False(onCard.CanRead);
    }

    [Fact]
    public void TheTimeOfShadersIsExactAfterDaysAndBeginsAnewWithoutALeap()
    {
        world.Clock.LongestFrame = float.MaxValue;
        world.Clock.StepsByItself = false;
        // At 259200 seconds neighbouring floats lie 1/64 apart, too coarse to measure a frame of
        // 1/60 within 0.001.
        world.Step(3 * 86400 + 0.5f);
        var before = world.Drawing.Time;
        world.Step(1 / 60f);
        Assert.Equal(1 / 60f, world.Drawing.Time - before, 0.001f);
        // Ends 1/120 before 7100, so the next frame passes it and Time is about 1/120 again. 7100
        // is nearly 1130 full turns of 2π, so sines with whole speeds go on smoothly.
        world.Step(7100 - before - 1 / 40f);
        var last = world.Drawing.Time;
        world.Step(1 / 60f);
        Assert.InRange(world.Drawing.Time, 0, 0.01f);
        foreach (var speed in new[] { 7, 9, 19 })
            Assert.Equal(MathF.Sin(speed * (last - 7100 + 1 / 60f)), MathF.Sin(speed * world.Drawing.Time), 0.02f);
    }

    [Fact]
    public void ATrailDoesNotGrowWhileTimeStandsStill()
    {
        var trail = world.Create<TrailRenderer>("Trail");
        for (var i = 0; i < 10; i++)
        {
            trail.Transform.Position += Vector3.UnitX;
            // The trail moves in all ten frames, but time passes only in the first three, hence
            // three points.
            world.Clock.Scale = i < 3 ? 1 : 0;
            world.Step(1 / 60f);
        }

        Assert.Equal(3, trail.PointCount);
    }

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f * (1 + expected.Length() / 100), $"{actual} instead of {expected}");
}
