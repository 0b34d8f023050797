/*
 * Checks what a player sees, feels and hears: coloured and following effects, vibration and
 * sounds. Open builds a game with just the managers a test needs, and the stage moves time on by
 * seconds or frames. Limits come from the static TrialGame.Settings, which the tests set before
 * Open and Dispose clears.
 */
using Quib;

namespace Tests.QuibCore;

public sealed class PlayerTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose()
    {
        // The settings are static, so a gap left here would silence sounds or shakes in later
        // tests.
        TrialGame.Settings = null;
        stage.Dispose();
    }

    /// <summary>An effect of two parts: only the one below takes the colour, and it goes back to the pool as a whole.</summary>
    [Fact]
    public void TheFirstPartOfAnEffectTakesTheColour()
    {
        var root = Open(typeof(VfxMgr), typeof(QuibPoolMgr));
        var splash = new SceneObject("Splash", typeof(Emitter));
        var drops = new SceneObject("Drops", typeof(Emitter));
        drops.Transform.SetParent(splash.Transform, false);
        // The pool holds a single copy, so getting the same object back below proves that the
        // effect was returned.
        root.Pools!.warmPool("Splash", splash, 1);
        var place = stage.World.Create("Place").Transform;
        root.Any<VfxMgr>()!.PlayVfxForAWhileWithColorToChildren(false, ParticleSystemColorType.StartColor, "Splash", place, 1, default, Quaternion.Identity,
            Color.Black);
        // The parent comes first in the list and keeps white; its child takes black.
        var shown = place.Object.GetAllBelow<Emitter>();
        Assert.Equal([Color.White, Color.Black], shown.Select(emitter => emitter.Color.Color));
        // The effect lives for 1 s, so after 1.1 s it must be back in the pool.
        stage.Seconds(1.1f);
        Assert.Same(shown[0].Object, root.Pools.spawnObject("Splash"));
    }

    [Fact]
    public void AnEffectThatIsLentAgainFollowsNobody()
    {
        var root = Open(typeof(VfxMgr), typeof(QuibPoolMgr));
        root.Pools!.warmPool("Trail", new SceneObject("Trail"), 1);
        var effects = root.Any<VfxMgr>()!;
        // Released while it still follows the root. With one copy in the pool the next effect is
        // the same object, and it would leave its new place within a frame if it still followed.
        root.Pools.releaseObject(effects.PlayVfxWithFollow("Trail", default, Quaternion.Identity, root.Transform, default)!);
        var again = effects.CreateVfx("Trail", null, Vector3.UnitX, Quaternion.Identity)!;
        stage.Frames();
        Assert.Equal(Vector3.UnitX, again.Transform.Position);
    }

    [Fact]
    public void AColourThatFadesIsFullAtFirstAndGoneAtHalfTime()
    {
        var root = Open(typeof(VfxMgr), typeof(QuibPoolMgr));
        root.Pools!.warmPool("Splash", new SceneObject("Splash", typeof(Emitter)), 1);
        // The given alpha of 0.3 is not used: the fade starts at 1, passes 0.5 at a quarter of the
        // life and stays at 0 from the half on.
        root.Any<VfxMgr>()!.PlayVfxForAWhileWithColor(true, ParticleSystemColorType.ColorWithOverTime, "Splash", 1, default, Quaternion.Identity,
            Color.Black.Fade(0.3f));
        var shown = root.Object.GetBelow<Emitter>()!.ColorOverLife!;
        Assert.Equal([1, 0.5f, 0, 0], new[] { 0, 0.25f, 0.5f, 1 }.Select(time => shown.At(time).A));
    }

    /// <summary>How many of four shakes, 0.1 s apart, reach the device.</summary>
    [Theory]
    [InlineData(0, 0, true, 0, 4)]
    [InlineData(0.15f, 0, true, 0, 2)]
    [InlineData(0.25f, 0, true, 0, 2)]
    [InlineData(0.25f, 0.05f, true, 0, 4)]
    [InlineData(0, 0, false, 0, 0)]
    [InlineData(0, 0, true, 61, 0)]
    [InlineData(0, 0, true, 60, 4)]
    public void TheDeviceShakesNotTooOftenAndNotInASlowGame(float gap, float ownGap, bool isOn, float least, int heard)
    {
        var count = 0;
        stage.World.Device.Rumble = (_, _) => count++;
        TrialGame.Settings = new("Trial") { HapticGap = gap };
        var root = Open(typeof(VibrationMgr), typeof(FpsMgr));
        // Gives FpsMgr time to measure the frame rate before a lower limit is compared with it.
        stage.Seconds(1.5f);
        var device = root.Any<VibrationMgr>()!;
        device.isOn = isOn;
        device.minFps = least;
        // Set only when given, so that the other rows keep the gap from the settings.
        if (ownGap > 0) device.minInterval = ownGap;
        using var _ = stage.World.Use();
        // Six frames are 0.1 s, so the shakes come at 0, 0.1, 0.2 and 0.3 s. A gap of 0.15 lets
        // those at 0 and 0.2 through, and 0.25 those at 0 and 0.3: a refused shake does not
        // restart the gap. A rate of 60 still meets a limit of 60, but not one of 61.
        for (var i = 0; i < 4; i++)
        {
            device.PlayPreset(HapticType.Success);
            stage.Frames(6);
        }

        Assert.Equal(heard, count);
    }

    /// <summary>
    /// Both sounds are asked for at the same moment, so any gap refuses the second. It gets through
    /// only if the settings allow forcing and the call asks for it; either alone leaves one.
    /// </summary>
    [Theory]
    [InlineData(0, false, false, 2)]
    [InlineData(0.1f, false, true, 1)]
    [InlineData(0.1f, true, true, 2)]
    [InlineData(0.1f, true, false, 1)]
    public void SoundsCanBeTooClose(float gap, bool canForce, bool force, int heard)
    {
        TrialGame.Settings = new("Trial") { SoundGap = gap, ForcesSounds = canForce };
        var sounds = Open(typeof(QuibSfxMgr), typeof(QuibPoolMgr)).Any<QuibSfxMgr>()!;
        sounds.dict["hop"] = new();
        // A sound asked for right after the start may give null, as the next test shows, and would
        // spoil the count.
        stage.Seconds(0.5f);
        var played = 0;
        for (var i = 0; i < 2; i++)
            if (sounds.PlaySfxForAWhile("hop", 1, force) != null) played++;
        Assert.Equal(heard, played);
    }

    [Fact]
    public void ASourceForgetsItsLastSound()
    {
        var sounds = Open(typeof(QuibSfxMgr), typeof(QuibPoolMgr)).Any<QuibSfxMgr>()!;
        sounds.dict["hum"] = new();
        // The first request gives null; a few frames later the same name can be played.
        Assert.Null(sounds.PlaySfx("hum"));
        stage.Frames(3);
        for (var i = 0; i < 5; i++) sounds.BackSfx(sounds.PlayStaticSfx("hum", true));
        // Leaves a source with changed values in the pool. The next one must start with volume and
        // pitch 1, looping, and named after its sound.
        sounds.BackSfx(sounds.PlaySfxForAWhile("hum", 1, v: 2));
        var next = sounds.PlaySfx("hum")!;
        Assert.Equal((1, 1, true, "as:hum"), (next.Volume, next.Pitch, next.Loops, next.Name));
    }

    private TrialGame Open(params Type[] managers)
    {
        // Managers read the settings as the game starts, so a test must set them before this call.
        var root = stage.World.Instantiate(Trial.EntryOf<TrialGame>(managers)).Get<TrialGame>()!;
        return root;
    }
}
