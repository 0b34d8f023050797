/*
 * Plays levels in a TestHost and checks the rules of holding, tearing, machines and props from
 * outside. A test opens its own host, starts a level, and typically drags limbs or changes state
 * inside World.Use, then lets game time pass so that physics and delayed calls can act before it
 * asserts.
 */
using Client.Games;
using VedivavAzo;

namespace Tests.Games;

[Collection("client")]
public class ElasticTests
{
    /// <summary>
    /// Places in boy.limbs, which the tests rely on being in this order.
    /// </summary>
    private const int LeftHand = 0, RightHand = 1, LeftFoot = 2, RightFoot = 3;

    [Fact]
    public void TheLastHoldCannotBeLetGo()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(1);
        var boy = player.Find<PlayerCtrl>();
        // Pulling both feet off their holds must leave the right hand alone, which the first
        // assertion confirms before the real check.
        foreach (var foot in new[] { LeftFoot, RightFoot }) Drag(player, boy.limbs[foot], 0, -2.4f);
        var last = boy.limbs[RightHand];
        Assert.Equal([last], boy.limbs.Where(limb => limb.IsHolding));
        var place = last.Transform.Position;
        // With one hold left CheckIK forbids dragging it, so the hand must not move at all.
        Drag(player, last, 0, 0);
        Assert.True(last.IsHolding);
        Assert.Equal(place, last.Transform.Position);

        // With another hold it is free again.
        Drag(player, boy.limbs[LeftHand], -2.6f, 2);
        // The left hand has a hold now, which makes two, so CheckIK allows this one to be let go.
        Drag(player, last, 1, 0);
        Assert.False(last.IsHolding);
    }

    [Fact]
    public void WhatLiesOnATrayGoesAlong()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(7);
        var key = player.Find("Key");
        var tray = player.Find("Tray");
        // Looks three times, 1.3 seconds apart, so that a key left behind by a moving tray would
        // show up.
        for (var turn = 0; turn < 3; turn++)
        {
            player.Seconds(1.3f);
            Assert.InRange(key.Position.Y - tray.Position.Y, 0.4f, 0.7f);
        }
    }

    [Fact]
    public void HeldHandsStayWhileOthersAreDragged()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(1);
        var boy = player.Find<PlayerCtrl>();
        // Noted before the drag, to compare with afterwards.
        var places = boy.limbs.Select(limb => limb.Transform.Position).ToArray();
        Drag(player, boy.limbs[LeftHand], -2.6f, 3);
        // Runs over 1, 2 and 3, each limb but the dragged one.
        for (var limb = RightHand; limb <= RightFoot; limb++) Assert.InRange(Vector3.Distance(places[limb], boy.limbs[limb].Transform.Position), 0, 0.01f);
    }

    [Fact]
    public void WhatIsPulledTooFarTearsOnce()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(1);
        var boy = player.Find<PlayerCtrl>();
        // Lowers the tearing length from 7.2 to 3.5, so that one drag is enough.
        using (player.World.Use()) boy.changeLength = new(2, 3, 3.5f);
        Drag(player, boy.limbs[LeftHand], -2.6f, 4);
        // The other three limbs tear 0.15, 0.3 and 0.45 seconds after the first; a second is
        // enough to see that they do not end the game again.
        player.Seconds(1);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void ALiftIsUpOnlyWhileAFootIsOnItsButton()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(3);
        var boy = player.Find<PlayerCtrl>();
        var lift = player.Find<Mechanism>();
        var low = lift.moveGo.Position.Y;
        var hand = boy.limbs[RightHand].Transform.Position.Y;
        Drag(player, boy.limbs[LeftFoot], -3, -4.2f);
        player.Seconds(3);
        // Three seconds must be enough for the lift to arrive.
        Assert.Equal(lift.point2.Position.Y, lift.moveGo.Position.Y, 0.01f);
        // Whoever holds on to it goes up, too.
        Assert.Equal(lift.point2.Position.Y - low, boy.limbs[RightHand].Transform.Position.Y - hand, 0.05f);
        // Moving the foot from -3 to -1 takes it off the button.
        Drag(player, boy.limbs[LeftFoot], -1, -4.2f);
        player.Seconds(3);
        Assert.Equal(low, lift.moveGo.Position.Y, 0.01f);
    }

    [Fact]
    public void AButtonComesUpWhenWhatLayOnItIsUsedUp()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(3);
        var button = player.Find<MButton>();
        // Has only a collider and a body and is no Prop, so the button has to go by the layer or
        // the touch. Being kinematic, it stays where it is put instead of falling off.
        var shell = player.World.Create("Shell", null, typeof(SphereCollider), typeof(Body3D));
        shell.Layer = LayerManager.Prop;
        shell.Get<Body3D>()!.Kind = BodyKind.Kinematic;
        shell.Transform.Position = button.Transform.Position;
        player.Seconds(0.1f);
        Assert.True(button.PutDown);
        // Vanishes in place without ever moving away, and the button must notice that too.
        shell.Destroy();
        player.Seconds(0.1f);
        Assert.False(button.PutDown);
    }

    [Fact]
    public void TwoLeversForOneWayMustBothBeFlipped()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(12);
        var gate = player.Find<Mechanism>();
        var closed = gate.moveGo.Position;
        // With one lever of two flipped the gate may not move even a little, hence the exact
        // comparison.
        using (player.World.Use()) gate.mbts[0].PutDown = true;
        player.Seconds(2);
        Assert.Equal(closed, gate.moveGo.Position);
        using (player.World.Use()) gate.mbts[1].PutDown = true;
        player.Seconds(2);
        Assert.Equal(gate.point2.Position, gate.moveGo.Position);
    }

    [Fact]
    public void AShellBreaksAPlankOnlyOnceItWasFired()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play(9);
        var planks = Planks();
        var shell = player.Find<Bullet>();
        // Puts the shell among the planks without firing it, where it must break nothing.
        using (player.World.Use()) shell.Transform.Position = new(0, 2.4f, 0);
        player.Seconds(1);
        Assert.Equal(planks, Planks());
        using (player.World.Use()) shell.Transform.Position = player.Find<Gun>().Transform.Position;
        // Covers the second of loading, and then the flight.
        player.Seconds(4.5f);
        Assert.Equal(planks - 1, Planks());

        // Counts enabled colliders, since a broken plank loses its collider at once but its object
        // only two seconds later.
        int Planks() => player.World.FindAll<BoxCollider>().Count(box => box.Enabled && box.Object.Tag == TagManager.BreakWood);
    }

    /// <summary>
    /// The half second after the drag lets limb and body settle before anything is checked.
    /// </summary>
    private static void Drag(GamePlayer player, LimbsCtrl limb, float x, float y)
    {
        player.Drag(limb.Transform, new Vector3(x, y, 0), 1);
        player.Seconds(0.5f);
    }

    /// <summary>
    /// Tries the edges of the default lengths 4, 6 and 7.2: at 4 the blend is still 0, at 6 it is
    /// exactly 1, and at 9 the share (9 - 6) / 1.2 = 2.5 is capped at 1.
    /// </summary>
    [Theory]
    [InlineData(3.9f, 0xFFFFFF)]
    [InlineData(4, 0xFFFFFF)]
    [InlineData(6, 0xFFE3CF)]
    [InlineData(9, 0xFF9A88)]
    public void HisHeadTellsHowFarHeIsPulled(float length, int color)
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var wanted = Color.Rgb(color);
        var shown = host.Play().Find<PlayerCtrl>().ColorAt(length);
        Assert.Equal((wanted.R, wanted.G, wanted.B), (shown.R, shown.G, shown.B));
    }

    [Fact]
    public void WhoeverIsGivenAnotherTryAtOnceCanPlayIt()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        host.Play();
        host.TryAgainAtOnce();
        // Looks the manager up afresh after the new try, instead of keeping one from before it.
        Assert.False(host.Game.World!.Find<GameManager>()!.gameOver);
    }

    [Fact]
    public void WhoeverOnlyHangsThereLosesWhenTheLightsGoOut()
    {
        using var host = new TestHost(VedivavAzoEnter.Instance);
        var player = host.Play();
        // Leaves three seconds on the clock and lets four pass without a drag, so only the time
        // can end the round.
        host.Game.World!.Find<GameManager>()!.Seconds = 3;
        player.Seconds(4);
        Assert.Equal(["Finish False 51"], host.Heard);
    }
}
