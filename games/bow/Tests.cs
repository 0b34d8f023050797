/*
 * Checks the bow duel at two levels: damage and aiming frames as plain tables, and whole duels
 * played in a TestHost by simulated touches and seconds. Most duels start with Begin, which gets
 * past the guide panel to the player's first turn. The tests then act and read the outcome from
 * the static RurireziVodevezodLevelEnter.Ins or from host.Heard.
 */
using Client.Games;
using RurireziVodevezod;

namespace Tests.Games;

/// <summary>
/// The duel is reached through a static Ins, so two tests at once would share it; classes in one
/// xUnit collection do not run in parallel.
/// </summary>
[Collection("client")]
public class BowTests
{
    /// <summary>
    /// With a base of 30 the expected factors are 1.5 for a javelin in the head, 0.75 for an arrow
    /// in the body and 1.25 for a bomb's blast.
    /// </summary>
    [Theory]
    [InlineData(Part.Head, WeaponType.Javelin, false, 45)]
    [InlineData(Part.Body, WeaponType.Bow, false, 22.5f)]
    [InlineData("", WeaponType.Bomb, true, 37.5f)]
    public void AHitCostsByItsPlaceAndItsWeapon(string tag, WeaponType weapon, bool isBlast, float damage) =>
        Assert.Equal(damage, GameData.Damage(tag, 30, weapon, isBlast));

    /// <summary>
    /// The cases fit nine degrees a frame: 10 - angle / 9 up to 90, then 10 + angle / 9, so 135
    /// gives 25. Weapon.Launch depends on this numbering: frames 22 to 38 switch the collider on at
    /// once.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(45, 5)]
    [InlineData(90, 0)]
    [InlineData(135, 25)]
    [InlineData(180, 30)]
    public void AnAimBendsHimByItsAngle(float angle, int frame) => Assert.Equal(frame, Role.FrameOf(angle));

    [Fact]
    public void EachArrowOfAVolleyCostsButOnlyTheFirstOneThrowsHimOver()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        Begin(host, 1);
        var duel = RurireziVodevezodLevelEnter.Ins;
        var falls = 0;
        EventMgr.RegisterEvent(nameof(EventEnum.ColliderPlayer), _ => falls++);
        for (var arrow = 0; arrow < 3; arrow++)
        {
            // The same order as in TriggerEnter: first the arrow is reported, then the blood is
            // taken. Three arrows cost 14 of 30 together, yet the event that is counted comes
            // once.
            duel.SetBowTarget(true, Part.Body);
            duel.SetBlood(Part.Body, WeaponType.Bow, TriggerType.Player, false);
        }

        Assert.Equal(1, falls);
        Assert.Equal("16/30", duel.playerHpText.Content);
    }

    [Fact]
    public void ARivalWhomAScriptTakesAwayIsBeaten()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        Begin(host, 1);
        RurireziVodevezodLevelEnter.Ins.enemy.Object.Destroy();
        host.Stage.Seconds(4);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void ATapEndsTheIntroduction()
    {
        // Begin would press the guide's OK button; here a press on the bare screen half a second
        // in has to be enough.
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = host.Play(3);
        player.Seconds(0.5f);
        player.Press(new Vector2(360, 900));
        player.Seconds(1);
        Assert.Equal(STATE.PLAYER, RurireziVodevezodLevelEnter.Ins.state);
    }

    [Fact]
    public void ATapShootsNothing()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = Begin(host, 1);
        // The finger moves only 15 across and 10 up or down, about 18 in length. A launch would
        // have set the state to WEAPON.
        player.Drag(0.2f, new Vector2(360, 640), new(345, 650));
        player.Seconds(1);
        Assert.Equal(STATE.PLAYER, RurireziVodevezodLevelEnter.Ins.state);
    }

    /// <summary>As when the window loses the focus while he pulls.</summary>
    [Fact]
    public void APullThatTheSystemEndsIsNoShot()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = Begin(host, 1);
        // The pointer is driven directly, because this pull must end by CancelInput and not by a
        // release.
        var screen = host.World.Device.Worlds;
        screen.PointerDown(new(360, 640));
        player.Seconds(0.1f);
        screen.PointerMove(new(160, 540));
        player.Seconds(0.1f);
        // Proves that the pull was under way; without this the checks after the cancel could pass
        // though nothing had been aimed.
        Assert.True(player.World.Find<TouchControl>()!._parabola.line.IsActive);
        screen.CancelInput();
        player.Seconds(0.1f);
        Assert.Equal(STATE.PLAYER, RurireziVodevezodLevelEnter.Ins.state);
        Assert.False(player.World.Find<TouchControl>()!._parabola.line.IsActive);
    }

    [Fact]
    public void WhoLiesLowIsStruckOnceMoreAndTheResultComesOnce()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = Begin(host, 1);
        var duel = RurireziVodevezodLevelEnter.Ins;
        ShootAlongTheDots(player);
        player.Until(() => duel.lastAttack, 10);
        // The win is already settled after the first hit, but nothing may be reported until the
        // extra shot is over.
        Assert.True(duel.successFlag);
        Assert.Empty(host.Heard);
        // The turn alone is not enough: the camera must have come back too before the next pull.
        player.Until(() => duel is { state: STATE.PLAYER, Eye.IsThere: true }, 10);
        ShootAlongTheDots(player);
        player.Seconds(8);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WhoMissesGivesTheTurnAwayAndReadsTheHintAgain()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = Begin(host, 1);
        // A pull sends the shot the opposite way, so this one to the right shoots to the left.
        player.Drag(0.3f, new Vector2(360, 640), new(520, 640), new(520, 640));
        var hint = player.World.Find("Hint")!.Get<CanvasGroup>()!;
        // Hidden before the miss, so the full opacity at the end can only come from
        // Weapon.DelayOver, which shows the hint before it hands over the turn.
        Assert.Equal(0, hint.Opacity);
        player.Until(() => RurireziVodevezodLevelEnter.Ins.state == STATE.ENEMY, 15);
        player.Seconds(0.5f);
        Assert.Equal(1, hint.Opacity);
    }

    /// <summary>
    /// Only for levels that open with the guide panel, since it waits for that panel before it
    /// presses OK. Each wait has a limit of 10 seconds.
    /// </summary>
    private static GamePlayer Begin(TestHost host, int level)
    {
        var player = host.Play(level);
        player.Until(() => RurireziVodevezodLevelEnter.Ins.guidePanel.Object.IsActive, 10);
        player.Press("How to shoot/OK");
        player.Until(() => RurireziVodevezodLevelEnter.Ins is { state: STATE.PLAYER, Eye.IsThere: true }, 10);
        return player;
    }

    /// <summary>As far as one can.</summary>
    private static void ShootAlongTheDots(GamePlayer player)
    {
        // The finger goes against the flight: for a way of (0.6, 0.8) it ends at (180, 400), 300
        // from the middle.
        var way = Vector2.Normalize(player.World.Find<TouchControl>()!.ExactShot());
        var middle = new Vector2(360, 640);
        player.Drag(0.3f, middle, middle - way * 300, middle - way * 300);
    }
}
