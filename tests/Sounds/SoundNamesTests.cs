/*
 * Checks that looking up a sound by name yields the very asset of a recording even when the name
 * differs in case, has digits added, is in Chinese or is empty.
 */
namespace Tests.Sounds;

public class SoundNamesTests
{
    [Theory]
    [InlineData("coin", "coin")]
    [InlineData("Coins4", "coin")]
    [InlineData("pop", "pop 2")]
    [InlineData("explosion_large", "explosion 4")]
    [InlineData("Shooting Gun 6", "gun 1")]
    [InlineData("BombBoom", "explosion 3")]
    [InlineData("10lose", "loss short")]
    [InlineData("点击按钮", "click 3")]
    [InlineData("", "pop 2")]
    public void ForANameThatNobodyRecordedTheNearestSoundPlays(string name, string sound)
    {
        using var stage = new Stage();
        Assert.Same(stage.World.Assets.Get<Sound>($"sounds/{sound}"), stage.World.Sounds.Find(name));
    }
}
