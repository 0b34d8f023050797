/*
 * Checks how the standard mixer finds its groups by path and how levels turn into gains. Volumes
 * are set by parameter name and read back from a group or from a playing voice, so the tests cover
 * the way from setting to sound.
 */
namespace Tests.Sounds;

public class MixerTests
{
    [Theory]
    [InlineData("Master", "Master")]
    [InlineData("Master/SFX", "Master/SFX")]
    [InlineData("SFX/CV", "Master/SFX/CV")]
    [InlineData("Battle", "Master/SFX/Battle")]
    [InlineData("Mas", null)]
    public void GroupsAreFoundByPath(string path, string? found) =>
        Assert.Equal(found, Mixer.CreateStandard().Find(path).FirstOrDefault()?.Path);

    /// <summary>
    /// Levels are decibels: -20 in both groups gives 0.1 * 0.1 = 0.01. A level of 30 counts as 20,
    /// a gain of 10, and -80 is full silence.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(-20, 0, 0.1)]
    [InlineData(-20, -20, 0.01)]
    [InlineData(30, 0, 10)]
    [InlineData(0, -80, 0)]
    [InlineData(-80, 20, 0)]
    public void LoudnessMultipliesAlongThePath(float master, float effects, double gain)
    {
        var mixer = Mixer.CreateStandard();
        Assert.True(mixer.Set("VolumeMaster", master));
        Assert.True(mixer.Set("VolumeSFX", effects));
        Assert.Equal(gain, mixer.Find("Master/SFX/Battle")[0].Gain, 4);
        Assert.False(mixer.Set("VolumeDrums", 0));
    }

    [Theory]
    [InlineData(false, "VolumeSFX")]
    [InlineData(true, "VolumeBGM")]
    public void WhatAsksForNoGroupBelongsToTheEffectsOrTheMusic(bool isMusic, string switchedOff)
    {
        using var stage = new Stage();
        stage.World.Sounds.Play(new Sound { IsMusic = isMusic });
        Assert.Equal(1, stage.World.Sounds.Voices[0].Gain);
        stage.World.Device.Mixer.Set(switchedOff, -80);
        Assert.Equal(0, stage.World.Sounds.Voices[0].Gain);
    }
}
