/*
 * Plays each effect found under "effects/" to check that it shows something and cleans up after
 * itself, and checks which effect is chosen for a name that does not exist.
 */
namespace Tests.Particles;

public class ReadyEffectsTests
{
    [Fact]
    public void EveryEffectShowsSomethingAndLeavesNothingBehind()
    {
        using var stage = new Stage();
        var world = stage.World;
        var before = stage.World.Roots.Count;
        // Play wants the name without its folder. ToArray makes each effect play just once; the
        // bare query would play them all again whenever it is read.
        var playing = world.Assets.List("effects/").Select(path => world.Effects.Play(path["effects/".Length..], Vector3.Zero)!).ToArray();
        Assert.True(playing.Length > 20);
        stage.Seconds(0.5f);
        var parts = playing.SelectMany(first => first.Object.Components.ToArray().OfType<Emitter>()).ToArray();
        Assert.All(parts, part => Assert.All(part.Pictures, picture => Assert.NotNull(picture!.Texture)));
        // A looping emitter does not end by itself, so it is stopped here once it has proved that
        // it throws.
        foreach (var part in parts.Where(part => part.Loops))
        {
            Assert.True(part.Count > 0, $"{part} has thrown nothing.");
            part.Stop();
        }

        stage.Seconds(15);
        // The number of roots is back to what it was, so the objects of the effects are gone too.
        Assert.Equal(before, world.Roots.Count);
    }

    /// <summary>
    /// A known name is taken as it is. Others are matched by a part or by meaning, so "edit_boom"
    /// gives the explosion, and a name without any match gives "shine".
    /// </summary>
    [Theory]
    [InlineData("burst", "burst")]
    [InlineData("Vfx_Confetti", "confetti")]
    [InlineData("edit_boom", "explosion")]
    [InlineData("EF_tanke_02_shuihua", "splash")]
    [InlineData("SmokeDestroying", "smoke")]
    [InlineData("雪花", "snow")]
    [InlineData("whatever this is", "shine")]
    public void ForANameThatNobodyMadeTheNearestEffectPlays(string name, string effect)
    {
        using var stage = new Stage();
        // Find returns the stored asset itself and not a copy.
        Assert.Same(stage.World.Assets.Get<SceneObject>($"effects/{effect}"), stage.World.Effects.Find(name));
    }
}
