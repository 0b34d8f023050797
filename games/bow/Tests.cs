using Client.Games;
using RurireziVodevezod;

namespace Tests.Games;

[Collection("client")]
public class BowTests
{
    [Theory]
    [InlineData(BodyPart.Head, WeaponType.Javelin, false, 45)]
    [InlineData(BodyPart.Body, WeaponType.Bow, false, 22.5f)]
    [InlineData(BodyPart.Head, WeaponType.Bomb, true, 37.5f)]
    public void AHitCostsByItsPlaceAndItsWeapon(BodyPart part, WeaponType weapon, bool isBlast, float damage) =>
        Assert.Equal(damage, GameData.Damage(part, 30, weapon, isBlast));

    [Fact]
    public void ATapShootsNothing()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = Begin(host, 1);
        player.Drag(0.2f, new Vector2(360, 640), new(345, 650));
        player.Seconds(1);
        Assert.Equal(STATE.PLAYER, RurireziVodevezodLevelEnter.Ins!.state);
    }

    [Fact]
    public void WhoLiesLowIsStruckOnceMoreAndTheResultComesOnce()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = Begin(host, 1);
        var duel = RurireziVodevezodLevelEnter.Ins!;
        ShootAlongTheDots(player);
        player.Until(() => duel.IsLastAttack, 10);
        Assert.Same(duel.enemy, duel.Loser);
        Assert.Empty(host.Heard);
        player.Until(() => duel is { state: STATE.PLAYER, Eye.IsThere: true }, 10);
        ShootAlongTheDots(player);
        player.Seconds(8);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WhoMissesGivesTheTurnAway()
    {
        using var host = new TestHost(RurireziVodevezodEnter.Instance);
        var player = Begin(host, 1);
        player.Drag(0.3f, new Vector2(360, 640), new(520, 640), new(520, 640));
        player.Until(() => RurireziVodevezodLevelEnter.Ins!.state == STATE.ENEMY, 15);
    }

    private static GamePlayer Begin(TestHost host, int level)
    {
        var player = host.Play(level);
        player.Until(() => RurireziVodevezodLevelEnter.Ins is { state: STATE.PLAYER, Eye.IsThere: true }, 10);
        return player;
    }

    /// <summary>As far as one can.</summary>
    private static void ShootAlongTheDots(GamePlayer player)
    {
        var duel = RurireziVodevezodLevelEnter.Ins!;
        var way = Vector2.Normalize(Flight.Exact(duel.player.Hand, duel.enemy.Feet + new Vector2(0, 1.3f), Flight.GuideTop));
        var middle = new Vector2(360, 640);
        player.Drag(0.3f, middle, middle - way * 300, middle - way * 300);
    }
}
