/*
 * Plays the settings panel as a user would, by pressing the gear, the sound switch or a spot
 * beside them, and checks that the panel comes and goes. Whether it is open is read from whether
 * the world finds an object named "Sound switch". Each test has a host of its own and lets the
 * opening of the level pass before the first press, and the waits between presses decide whether
 * the panel has arrived or is still moving.
 */
using Client.Games;
using Curbline;
using Curbline.Gourdle;

namespace Tests.Games;

[Collection("client")]
public class CarParkSettingsTests
{
    [Fact]
    public void TheSoundCanBeSwitchedOffAndOn()
    {
        using var host = new TestHost(CurblineEnter.Instance);
        host.Open();
        host.Deliver();
        host.Stage.Seconds(1.5f);
        var player = new GamePlayer(host.Stage, host.Game);
        Assert.Null(host.Game.World!.Find("Sound switch"));
        player.Press("Gear");
        player.Seconds(1);
        // The sound starts switched on, so the first press must give volume 0 and the second 1
        // again.
        foreach (var volume in new[] { 0, 1 })
        {
            player.Press("Sound switch");
            // The volume is read through a static call, so the game's world has to be the current
            // one.
            using (host.Game.World.Use()) Assert.Equal(volume, AudioController.GetVolume());
        }

        player.Press("Gear");
        player.Seconds(1);
        Assert.Null(host.Game.World.Find("Sound switch"));
    }

    /// <summary>As soon as it has come, or while it still comes.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0.1f)]
    public void ATapBesideTheSettingsClosesThem(float after)
    {
        using var host = new TestHost(CurblineEnter.Instance);
        host.Open();
        host.Deliver();
        host.Stage.Seconds(1.5f);
        var player = new GamePlayer(host.Stage, host.Game);
        player.Press("Gear");
        // After 0.1 seconds the panel is still on its way, after 1 second it has arrived; the tap
        // must close it in both cases.
        player.Seconds(after);
        Assert.NotNull(host.Game.World!.Find("Sound switch"));
        player.Press(new Vector2(200, 300));
        player.Seconds(1.5f);
        Assert.Null(host.Game.World.Find("Sound switch"));
        // Opening it once more shows that the early close left no half-finished state behind.
        player.Press("Gear");
        player.Seconds(1);
        Assert.NotNull(host.Game.World.Find("Sound switch"));
    }

    /// <summary>Also while they still come: nothing of them is left, and nothing takes the next tap.</summary>
    [Fact]
    public void AScriptHidesTheSettingsAtOnce()
    {
        using var host = new TestHost(CurblineEnter.Instance);
        var player = host.Play();
        player.Seconds(1);
        player.Press("Gear");
        using var _ = host.Game.World!.Use();
        SettingsPanel.HidePanel(immediately: true);
        player.Seconds(1);
        Assert.Null(host.Game.World.Find("Sound switch"));
        // The zone that catches taps beside the panel must be closed too, or it would swallow the
        // next tap.
        Assert.False(player.Find<SettingsPanel>().zone!.isOpened);
    }

    [Fact]
    public void SettingsHiddenOnTheirWayStillComeAndGo()
    {
        using var host = new TestHost(CurblineEnter.Instance);
        var player = host.Play();
        player.Seconds(1);
        var panel = player.Find<SettingsPanel>();
        // The first round interrupts the opening and the second the closing, each by hiding the
        // panel's object right after the press. Once it is shown again, the panel must still end
        // where the press sent it.
        foreach (var isOpen in new[] { true, false })
        {
            player.Press("Gear");
            panel.Object.SetActive(false);
            player.Seconds(0.5f);
            panel.Object.SetActive(true);
            player.Seconds(1.5f);
            Assert.Equal(isOpen, host.Game.World!.Find("Sound switch") != null);
        }
    }
}
