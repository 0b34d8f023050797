/*
 * Plays the gun game in a test host and checks its rules from outside: damage, recoil, reloading,
 * stopped time, thrown things, the way out and the camera. Two theories call plain functions; the
 * other tests start a level with host.Play, move the gun or send events, and let game time pass
 * with Seconds or Until. Where the gun must stay put, its body is made kinematic, so that neither
 * gravity nor recoil carries it off.
 */
using BulletTime;

namespace Tests.Games;

/// <summary>
/// xUnit does not run tests of one collection at the same time, which matters here because the
/// level is reached through the static BulletTimeLevelEnter.Ins.
/// </summary>
[Collection("client")]
public sealed class RecoilTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new object for each test case, so no case sees the world of another.
    /// </summary>
    private readonly TestHost host = new(BulletTimeEnter.Instance);

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(1, AttackPlace.Body, 1, false, 20, 29)]
    [InlineData(1, AttackPlace.Head, 3, true, 110, 129)]
    [InlineData(5, AttackPlace.Body, 0, false, 70, 79)]
    [InlineData(6, AttackPlace.Head, 2, true, 0, 0)]
    public void EachFurtherHitInOneBreathCostsMore(int gun, AttackPlace place, int hit, bool isRage, int least, int most)
    {
        using var here = host.World.Use();
        // The damage lies in a range, so one draw would prove little; both ends of the range are
        // allowed.
        for (var i = 0; i < 50; i++) Assert.InRange(GameData.GetGunAtk(gun, place, isRage, hit), least, most);
    }

    /// <param name="way">Up or down, away from the shot.</param>
    [Theory]
    [InlineData(1, -5, 15)]
    [InlineData(1, 0, 10)]
    [InlineData(1, 3, 1)]
    [InlineData(-1, -5, 5)]
    [InlineData(-1, 3, 0)]
    public void AShotThrowsTheGunEquallyHighHoweverItFell(float way, float speed, float push) =>
        Assert.Equal(push, WeaponFire.Kick(new(0, speed, 0), new(0, way, 0)).Y);

    [Fact]
    public void TheSixteenthCorkBringsTheNextOnes()
    {
        var player = host.Play(2);
        var level = BulletTimeLevelEnter.Ins;
        var gun = player.Find<WeaponFire>();
        var clock = host.Game.World!.Clock;
        // Shoots only while the light lies on nobody, so the clip is emptied without hitting a
        // foe. Otherwise it lets the gun turn on for a moment.
        while (level.Corks.Clip > 0)
        {
            if (gun.Seen == null) player.Press(new Vector2(360, 700));
            else player.Seconds(0.02f);
        }

        Assert.Equal((0, 64), level.Corks);
        player.Until(() => clock.Scale == 0.4f, 1);
        player.Press(new Vector2(360, 700));
        // A press during the reload costs nothing. Then 16 of the 64 move into the clip and 48
        // remain.
        Assert.Equal((0, 64), level.Corks);
        player.Until(() => level.Corks == (16, 48), 1);
        // The light may find somebody on the way.
        player.Until(() => clock.Scale == 1, 5);
    }

    [Fact]
    public void TimeAlmostStopsForWhoIsSeenAndAHitGivesMoreOfIt()
    {
        var player = host.Play(2);
        var level = BulletTimeLevelEnter.Ins;
        var gun = player.Find<WeaponFire>();
        var clock = host.Game.World!.Clock;
        // The first shot is needed before the light can stop time at all.
        player.Press(new Vector2(360, 700));
        var body = gun.Get<Body3D>()!;
        var foe = level.enemyList[1];
        // Puts the gun at rest beside the foe, with the light at the height of his body and near
        // enough to stop time.
        gun.Transform.Position = foe.Transform.Position with { X = 0, Y = foe.Transform.Position.Y + 0.7f };
        gun.Transform.LocalEuler = default;
        body.Velocity = default;
        body.Spin = default;
        player.Until(() => clock.Scale == 0.03f, 1);

        var speed = body.Velocity;
        var health = foe.Health;
        player.Press(new Vector2(360, 700));
        Assert.True(foe.Health < health);
        // The recoil is left out in stopped time, so the speed across hardly changes.
        Assert.Equal(speed.X, body.Velocity.X, 0.1f);
        // A hit leaves about 1.5 real seconds: after 1.2 the clock must still be slow, and within
        // one more second it must run again.
        player.Seconds(1.2f);
        Assert.Equal(0.03f, clock.Scale);
        player.Until(() => clock.Scale == 1, 1);
    }

    /// <summary>Only in one breath does each further hit cost more.</summary>
    [Fact]
    public void HitsOnTheFlyDoNotAddUp()
    {
        var player = host.Play(2);
        var level = BulletTimeLevelEnter.Ins;
        var gun = player.Find<WeaponFire>();
        gun.Get<Body3D>()!.Kind = BodyKind.Kinematic;
        // Too far away for time to stop.
        gun.Transform.Position = new(0, 100, 0);
        foreach (var foe in level.enemyList.ToArray())
        {
            // This pause lets a late update set the count back to zero, so the hit below is the
            // first again.
            player.Seconds(0.02f);
            using (player.World.Use()) EventMgr.Send(EventEnum.TriggerRagDoll, foe.Object.Id, foe.Object, Vector3.UnitX);
            Assert.Equal(1, level.hitCount);
        }
    }

    /// <summary>It begins its way in the middle of him.</summary>
    [Fact]
    public void WhatABurglarThrowsHitsTheGun()
    {
        var player = host.Play(6);
        var gun = player.Find<WeaponFire>();
        gun.Get<Body3D>()!.Kind = BodyKind.Kinematic;
        // Near the burglar, to his left and above him; being kinematic, the gun waits there for
        // what he throws.
        gun.Transform.Position = BulletTimeLevelEnter.Ins.enemyList[0].Transform.Position + new Vector3(-3.5f, 2.5f, 0);
        player.Press(new Vector2(360, 700));
        player.Until(() => BulletTimeLevelEnter.Ins.Strength < 4);
    }

    [Fact]
    public void TheWayOutOpensAlsoWhenAScriptTakesAllBurglarsAway()
    {
        var player = host.Play(3);
        // They vanish without a hit or any damage, so the level has to notice by itself that
        // nobody is left.
        foreach (var burglar in BulletTimeLevelEnter.Ins.enemyList) burglar.Object.Destroy();
        player.Seconds(0.1f);
        Assert.Contains(player.World.FindAll<Board>(), static board => board.type == BoardType.Success);
    }

    /// <summary>For levels with a hall beside the house, whose middle is at 12.</summary>
    [Theory]
    [InlineData(13, true)]
    [InlineData(11, false)]
    public void TheCameraComesAlongIntoAHallAndStaysThereOnlyBeyondItsMiddle(float x, bool stays)
    {
        var player = host.Play(2);
        var gun = player.Find<WeaponFire>();
        var eye = player.Find<FixedFollowCamera>();
        var zone = player.World.Create("Hall");
        zone.Transform.Position = new(12, 0, 0);
        foreach (var (name, place) in new[] { ("leftCenter", x), ("rightCenter", 20) }) player.World.Create(name, zone.Transform).Transform.Position = new(place, 0, 0);
        var room = zone.Add<BoxCollider>();
        // Four wide about 12, the room reaches from 10 to 14, so the gun is inside it at 11 as
        // well as at 13.
        room.Size = new(4, 40, 4);
        room.IsTrigger = true;
        var way = zone.Add<Direction>();
        way.BossFlag = way.HorizantalFlag = true;
        gun.Get<Body3D>()!.Kind = BodyKind.Kinematic;
        player.Seconds(0.1f);
        Assert.True(eye.freazeX);
        gun.Transform.Position = new(x, 0, 0);
        player.Seconds(0.2f);
        Assert.False(eye.freazeX);
        player.Seconds(4);
        // In both cases the camera ends at the left centre; only beyond 12 is it held there again.
        Assert.Equal((x, stays), (MathF.Round(eye.Transform.Position.X, 1), eye.freazeX));
    }

    /// <summary>The second thumb is there before the next clip is.</summary>
    [Fact]
    public void TwoThumbsAtTheLastCorkThrowNoClipAway()
    {
        var player = host.Play(2);
        using var here = player.World.Use();
        // All 17 go out without a frame between them, one more than the clip holds. If the last
        // one began a second reload, 32 would be left instead of 48.
        for (var shots = 0; shots < 17; shots++) EventMgr.Send(EventEnum.ClickFire);
        player.Until(() => BulletTimeLevelEnter.Ins.Corks.Clip == 16, 2);
        Assert.Equal((16, 48), BulletTimeLevelEnter.Ins.Corks);
    }
}
