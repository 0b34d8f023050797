/*
 * Checks what colliders are told when they touch, and how bodies bounce, slide and roll on each
 * other. An Ear on an object collects words such as "hit", "left", "in" and "out" with the name of
 * the other thing; Take hands them over and starts afresh, so a test reads just what happened
 * since the last call. The usual path is to build a Stage with Toy, add an Ear, change something,
 * step the world, and compare the words. Where a flag named flat is given, true means the 2D space
 * and false the 3D one.
 */
using System.Runtime.CompilerServices;

namespace Tests.Physics;

public class ContactTests
{
    [Theory, InlineData(true), InlineData(false)]
    public void BothSidesHearOfATouchFromItsBeginningToItsEnd(bool flat)
    {
        using var stage = new Stage();
        var floor = Toy.Floor(stage.World, flat).Object.Add<Ear>();
        var box = Toy.Box(stage.World, flat, new(0, 3, 0));
        box.Mass = 2;
        var ear = box.Object.Add<Ear>();
        stage.Seconds(4);
        Assert.True(box.IsAsleep);
        // The floor's word is evened out, so the box may be told under either name.
        Assert.Equal(("hit Block", "hit Box"), (ear.Take(), floor.Take().Replace("Block", "Box")));
        // Each side gets the normal from its own point of view: up for the box, down for the
        // floor.
        Toy.Near(Vector3.UnitY, ear.First.Normal, 0.01f);
        Toy.Near(-Vector3.UnitY, floor.First.Normal, 0.01f);
        // A fall from 3 to 0.5 is 2.5 high and ends at about 7. Stopping a mass of 2 from that
        // speed takes an impulse of 14.
        Assert.Equal(7, ear.First.Speed, 0.5f);
        Assert.Equal(14, ear.First.Impulse, 1.5f);
        Assert.Equal(0, ear.First.Point.Y, 0.1f);

        // The box is asleep here, and still one step has to bring exactly one more stay.
        var stays = ear.Stays;
        stage.World.FixedStep();
        Assert.Equal(stays + 1, ear.Stays);
        box.Velocity = new(0, 5, 0);
        // Thrown up at 5 the box is in the air for about a second, so after 0.3 it has left and
        // not yet landed again.
        stage.Seconds(0.3f);
        Assert.Equal("left Block", ear.Take());
    }

    /// <summary>The same in each process, though the library keeps pairs by hash codes: else no game would go twice the same way.</summary>
    [Fact]
    public void WhatIsTouchedAtOnceIsToldInTheOrderOfItsMaking()
    {
        using var stage = new Stage();
        // The blocks stand at x from -9 to 9 with equal tops, so the long box coming down level
        // meets them in the same step.
        for (var i = 0; i < 10; i++) Toy.Block(stage.World, false, new(i * 2 - 9, 0, 0), Vector3.One).Object.Name = $"{i}";
        var ear = Toy.Box(stage.World, false, new(0, 2, 0), new(20, 1, 1)).Object.Add<Ear>();
        stage.Seconds(1);
        Assert.Equal("hit 0 hit 1 hit 2 hit 3 hit 4 hit 5 hit 6 hit 7 hit 8 hit 9", ear.Take());
    }

    /// <summary>
    /// The box sleeps and the trigger has no body, so nothing moves by itself: each change alone
    /// must bring its word. The checks build on each other, since each starts from the state the
    /// last one left.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void TriggersHearOfSleepersSwitchesAndMoves(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var box = Toy.Box(stage.World, flat, new(0, 0.5f, 0));
        stage.Seconds(2);
        // Added after the landing, so the hit on the floor is not among the words.
        var ear = box.Object.Add<Ear>();
        var trigger = Toy.Block(stage.World, flat, new(0, 1, 0), Vector3.One, true);
        Assert.Equal("in Trigger", After(() => { }));
        Assert.Equal("out Trigger", After(() => trigger.Object.SetActive(false)));
        Assert.Equal("in Trigger", After(() => trigger.Object.SetActive(true)));
        // Off and on again between two steps is no change as far as the touch goes, so nothing is
        // told.
        Assert.Equal("", After(() =>
        {
            trigger.Enabled = false;
            trigger.Enabled = true;
        }));
        Assert.Equal("out Trigger", After(() => trigger.Transform.Position += new Vector3(5, 0, 0)));
        // The trigger is at x 5 by now; 20 wide it reaches from -5 to 15 and covers the box again.
        Assert.Equal("in Trigger", After(() => trigger.Transform.LocalScale = new(20, 1, 1)));
        // Switching the touch of layers 0 and 9 off does nothing yet, as the trigger is still on
        // 0; moving it to 9 ends the touch.
        Assert.Equal("out Trigger", After(() => stage.World.Layers.SetTouch(0, 9, false), () => trigger.Object.Layer = 9));
        Assert.Equal("in Trigger", After(() => trigger.Object.Layer = 0));
        Assert.Equal("out Trigger", After(() => trigger.Ignore(box.Get<Collider>()!)));
        Assert.Equal("in Trigger", After(() => trigger.Ignore(box.Get<Collider>()!, false)));
        // Unlike switching it off, destroying the trigger brings no "out".
        Assert.Equal("", After(trigger.Object.DestroyNow));

        // Makes the changes in order with no step between them, then steps three times, so that a
        // word told twice would show as well.
        string After(params Action[] changes)
        {
            foreach (var change in changes) change();
            for (var i = 0; i < 3; i++) stage.World.FixedStep();
            return ear.Take();
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void TriggersNeedNoBody(bool flat)
    {
        using var stage = new Stage();
        var ear = Toy.Block(stage.World, flat, default, Vector3.One, true).Object.Add<Ear>();
        // A second one on the same object is no other thing.
        Toy.AddBox(ear.Object, flat, Vector3.One);
        var other = Toy.Block(stage.World, flat, new(3, 0, 0), Vector3.One, true);
        stage.World.FixedStep();
        Assert.Equal("", ear.Take());
        other.Transform.Position = new(0.5f, 0, 0);
        stage.World.FixedStep();
        // The object carries two colliders and the other trigger meets both, hence two words.
        Assert.Equal("in Trigger in Trigger", ear.Take());
    }

    /// <summary>
    /// Twenty starts from x 0 to 0.589, each with another slope, shift the places where the steps
    /// end, so that a thin trigger or the wall is not hit just by luck.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AFastBallCrossesNoWallAndMissesNoTrigger(bool flat)
    {
        for (var i = 0; i < 20; i++)
        {
            using var stage = new Stage();
            stage.World.Space(flat).Gravity = default;
            for (var k = 0; k < 6; k++) Toy.Block(stage.World, flat, new(4 + k * 0.5f, 0, 0), new(0.02f, 30, 30), true).Object.Name = $"{k}";
            Toy.Block(stage.World, flat, new(8, 0, 0), new(0.05f, 30, 30));
            var ball = Toy.Ball(stage.World, flat, new(i * 0.031f, 0, 0), 0.2f);
            ball.Velocity = new(30, i * 0.5f, 0);
            var ear = ball.Object.Add<Ear>();
            stage.Seconds(0.5f);
            // Without the wall the ball would be near 15 by now.
            Assert.True(ball.Transform.Position.X < 8);
            // Only the first six count, since the ball bounces off the wall and may enter the same
            // triggers on its way back.
            Assert.Equal("in 0 in 1 in 2 in 3 in 4 in 5", string.Join(" ", ear.Heard.Where(what => what.StartsWith("in", StringComparison.Ordinal)).Take(6)));
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatCodeMovesFastMissesNoTriggerEither(bool flat)
    {
        using var stage = new Stage();
        for (var k = 0; k < 4; k++) Toy.Block(stage.World, flat, new(1 + k * 0.5f, 0, 0), new(0.02f, 3, 3), true).Object.Name = $"{k}";
        var runner = Toy.Ball(stage.World, flat, default, 0.1f);
        runner.Kind = BodyKind.Kinematic;
        var ear = runner.Object.Add<Ear>();
        for (var i = 0; i < 20; i++)
        {
            // The centre goes from 1.8 to 2.1 and never stops on the trigger at 2, so the way
            // between two places has to be looked at, not just the places.
            runner.Transform.Position += new Vector3(0.3f, 0, 0);
            stage.Frames();
        }

        // The runner goes one way only, so here the whole list is compared and a second "in" would
        // fail.
        Assert.Equal("in 0 in 1 in 2 in 3", string.Join(" ", ear.Heard.Where(what => what.StartsWith("in", StringComparison.Ordinal))));
    }

    /// <summary>What sweeps along its way by itself tells of its touches as a body would.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void TriggersKnowWhoHasOnlyPassedThemAndWhoComesBack(bool flat)
    {
        using var stage = new Stage();
        var box = Toy.Box(stage.World, flat, default, new(0.2f));
        box.Kind = BodyKind.Kinematic;
        var ear = box.Object.Add<Ear>();
        var trigger = Toy.Block(stage.World, flat, new(0.5f, 0, 0), new(0.1f, 1, 1), true);
        Assert.Equal("", At(0));
        // The jump from 0 to 1 ends beyond the trigger at 0.5, so it was entered and left within
        // one call.
        Assert.Equal("in Trigger out Trigger", At(1));
        trigger.Object.DestroyNow();
        // Leads the box away before the next trigger is made; the words are not needed.
        At(5);
        Toy.Block(stage.World, flat, new(1, 0, 0), Vector3.One, true);
        // The new trigger lies on the way the box took before. It was not there then, so it must
        // tell nothing.
        Assert.Equal("", At(5));
        // Coming back ends inside it, as it reaches from 0.5 to 1.5, so there is no "out" this
        // time.
        Assert.Equal("in Trigger", At(1));

        string At(float x)
        {
            box.Transform.Position = new(x, 0, 0);
            for (var i = 0; i < 3; i++) stage.World.FixedStep();
            return ear.Take();
        }
    }

    [Fact]
    public void EachTouchOfAFlatHeapHasAPoint()
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, true);
        // The boxes are shifted by 0.7 and overlap by 0.3, so they land on edges and tumble, which
        // gives touches at single corners too.
        for (var i = 0; i < 12; i++) Toy.Box(stage.World, true, new(i % 3 * 0.7f, i + 1, 0)).Object.Add<PointEar>();
        stage.Seconds(3);
        Assert.All(stage.World.FindAll<PointEar>(), ear => Assert.InRange(ear.FewestPoints, 1, 2));
    }

    /// <summary>
    /// Keeps the smallest number of points over the beginning and each later step of its touches,
    /// so a single touch without a point is not lost among good ones.
    /// </summary>
    private sealed class PointEar : Component, IContactHooks
    {
        /// <summary>
        /// Starts above the range that is checked, so an ear that never heard of a touch fails too.
        /// </summary>
        public int FewestPoints = 4;

        public void OnContactEnter(Contact contact) => FewestPoints = Math.Min(FewestPoints, contact.PointCount);

        public void OnContactStay(Contact contact) => FewestPoints = Math.Min(FewestPoints, contact.PointCount);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void BothSidesHearOfATouchThatAQueryHasFound(bool flat)
    {
        using var stage = new Stage();
        var space = stage.World.Space(flat);
        var wall = Toy.Block(stage.World, flat, new(5, 0, 0), new(1, 3, 3));
        var bullet = Toy.Block(stage.World, flat, default, new(0.1f), true);
        var wallEar = wall.Object.Add<Ear>();
        var ear = bullet.Object.Add<Ear>();
        // The ray starts inside the bullet, which is a trigger; leaving triggers out keeps it from
        // finding the bullet itself. It meets the wall's near side at 5 - 0.5 = 4.5. No step
        // follows, so both sides must be told within the call.
        space.TellTouch(bullet, space.Ray(default, Vector3.UnitX, triggers: false)!.Value, new(30, 0, 0));
        // The bullet is a trigger, yet the touch is told as a hit and not as an "in".
        Assert.Equal(("hit Trigger", "hit Block"), (wallEar.Take(), ear.Take()));
        Toy.Near(-Vector3.UnitX, ear.First.Normal, 0.01f);
        Toy.Near(Vector3.UnitX, wallEar.First.Normal, 0.01f);
        Toy.Near(new(30, 0, 0), wallEar.First.Velocity, 0.01f);
        Toy.Near(new(4.5f, 0, 0), wallEar.First.Point, 0.05f);
    }

    /// <summary>Two coins at once: the first one blinds whoever takes it for a moment.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhoIsSwitchedOffForAMomentStillHearsOfEachTouch(bool flat)
    {
        using var stage = new Stage();
        stage.World.Space(flat).Gravity = default;
        for (var i = 0; i < 2; i++) Toy.Block(stage.World, flat, default, Vector3.One, true);
        var hero = Toy.Ball(stage.World, flat, default);
        var ear = hero.Object.Add<Ear>();
        var collider = hero.Get<Collider>()!;
        // The answer removes itself before it switches the collider off, so the second coin does
        // not switch it off again.
        ear.Answer = _ => (ear.Answer, collider.Enabled) = (null, false);
        stage.World.FixedStep();
        collider.Enabled = true;
        for (var i = 0; i < 3; i++) stage.World.FixedStep();
        // Both coins are told once: the second is not lost while the collider is off, and the
        // first is not told again when it is back on.
        Assert.Equal("in Trigger in Trigger", ear.Take());
    }

    /// <summary>
    /// Handlers run amid the telling of touches, and here they destroy their own object or the
    /// other one, switch themselves off, grow, and make new bodies and joints. None of it may end
    /// in an exception.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AHandlerMayDoAnything(bool flat)
    {
        using var stage = new Stage();
        using var log = new LogProbe();
        var floor = Toy.Floor(stage.World, flat);
        var own = Drop(0);
        var others = Drop(3);
        var switched = Drop(6);
        var grown = Drop(9);
        own.Answer = _ => own.Object.DestroyNow();
        switched.Answer = _ => switched.Object.SetActive(false);
        grown.Answer = _ =>
        {
            // Cleared first, so the growing and the new ball happen once.
            grown.Answer = null;
            grown.Transform.LocalScale = new(2);
            Toy.Ball(stage.World, flat, new(12, 5, 0)).Object.Add<HingeJoint>().Other = grown.Get<Body>();
        };
        others.Answer = other => other.Object.DestroyNow();
        stage.Seconds(2);
        // Neither variable is ever set to null here; the comparison asks whether the thing has
        // been destroyed.
        Assert.True(own == null && floor == null);
        Assert.False(switched.Object.IsActive);
        // Neither growing while it touches the floor nor the floor's end adds a word.
        Assert.Equal("hit Block", grown.Take());
        Assert.DoesNotContain(log.Entries, entry => entry.Kind == LogKind.Exception);

        // The one at 3, which destroys the floor, starts 0.2 higher and so lands after the others
        // have had their touch.
        Ear Drop(float x) => Toy.Box(stage.World, flat, new(x, x == 3 ? 2.2f : 2, 0)).Object.Add<Ear>();
    }

    [Fact]
    public void ABallRollsOverAMeshWithoutABump()
    {
        const int length = 70;
        var ground = new Mesh();
        for (var z = 0; z < 7; z++)
            for (var x = 0; x <= length; x++) ground.Positions.Add(new(x, 0, z - 3));
        for (var z = 0; z < 6; z++)
            for (var x = 0; x < length; x++)
            {
                // A row has length + 1 = 71 points, so adding 71 leads to the same x in the next
                // row. For z 1 and x 2 the corner is 73, and the triangles are 73, 144, 74 and 74,
                // 144, 145, both facing up.
                var corner = z * (length + 1) + x;
                ground.Triangles.AddRange([corner, corner + length + 1, corner + 1, corner + 1, corner + length + 1, corner + length + 2]);
            }

        using var stage = new Stage();
        stage.World.Create<MeshCollider>("Ground").Mesh = ground;
        var ball = Toy.Ball(stage.World, false, new(1, 0.5f, 0.3f));
        ball.SpinDrag = 0;
        // The spin below is about 3438 degrees a second, so the limit is raised well beyond it.
        ball.FastestSpin = 1e6f;
        ball.Velocity = new(30, 0, 0);
        // Rolling without sliding needs speed / radius = 30 / 0.5 = 60 radians a second, given
        // here in degrees. It is negative because the ball moves towards +x.
        ball.Spin = new(0, 0, -60 * 180 / MathF.PI);
        // No count of frames is needed: a ball that slows down fails the speed check before it
        // could keep the loop going.
        while (ball.Transform.Position.X < length - 5)
        {
            stage.Frames();
            Assert.Equal(0.5f, ball.Transform.Position.Y, 0.05f);
            Assert.Equal(0.3f, ball.Transform.Position.Z, 0.05f);
            Assert.Equal(30, ball.Velocity.X, 0.2f);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void SurfacesTellHowThingsBounceAndSlide(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat).Surface = new(0.5f, 1);
        var ball = Toy.Ball(stage.World, flat, new(0, 5.5f, 0));
        ball.Get<Collider>()!.Surface = new(0.5f, 1);
        var sled = Toy.Box(stage.World, flat, new(10, 0.5f, 0));
        // The least of both values counts, so the floor's friction of 0.5 does not slow the sled.
        sled.Get<Collider>()!.Surface = new(0) { FrictionMixing = Mixing.Least, BounceMixing = Mixing.Least };
        sled.Velocity = new(5, 0, 0);
        // The fall of 5 takes about one second. Measuring starts after it, so the starting height
        // is not taken for the bounce.
        stage.Seconds(1.1f);
        var top = 0f;
        for (var i = 0; i < 60; i++)
        {
            stage.Frames();
            top = MathF.Max(top, ball.Transform.Position.Y);
        }

        Assert.Equal(5.5f, top, 0.5f);
        Assert.Equal(5, sled.Velocity.X, 0.1f);
        // The sled lies on the floor all the while, so the touch that already exists must take up
        // the new friction.
        sled.Get<Collider>()!.Surface = null;
        stage.Seconds(2);
        Assert.Equal(0, sled.Velocity.X, 0.1f);
    }

    /// <summary>However fast a ball is, and however closely its way is watched.</summary>
    [Theory]
    [InlineData(5, Detection.Discrete)]
    [InlineData(5, Detection.Continuous)]
    [InlineData(30, Detection.Discrete)]
    public void FastThingsBounceAsWell(float speed, Detection detection)
    {
        using var stage = new Stage();
        stage.World.Physics3D.Gravity = default;
        // The greater bounce counts, so the ball's own surface cannot make it less than 0.8.
        Toy.Block(stage.World, false, new(0, 0, 3), new(4, 1, 0.2f)).Surface = new(0, 0.8f) { BounceMixing = Mixing.Most };
        var ball = Toy.Ball(stage.World, false, default, 0.25f);
        ball.Mass = 3;
        ball.Drag = 0;
        ball.Velocity = new(0, 0, speed);
        ball.Detection = detection;
        stage.Until(() => ball.Velocity.Z < 0);
        // A speed of 30 must come back as -24, give or take 0.6. Gravity and drag are off, so
        // nothing but the wall changes it.
        Toy.Near(new(0, 0, speed * -0.8f), ball.Velocity, speed * 0.02f);
    }

    /// <summary>Where it touches the ground it stands still, however fast it spins.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AFastBallRollsOnWithoutAHop(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var ball = Toy.Ball(stage.World, flat, new(0, 0.5f, 0));
        ball.Detection = Detection.Continuous;
        ball.Get<Collider>()!.Surface = new(0.5f, 0.25f);
        ball.Velocity = new(20, 0, 0);
        // At the lowest point the spin takes away just what the motion gives: 20 - 40 * 0.5 = 0.
        ball.Spin = new(0, 0, -40 * 180 / MathF.PI);
        var ear = ball.Object.Add<Ear>();
        for (var i = 0; i < 50; i++)
        {
            stage.World.FixedStep();
            Assert.Equal(0.5f, ball.Transform.Position.Y, 0.02f);
        }

        // The speed of a touch is that of the touching points, not the 20 of the ball's centre;
        // taken for an impact, that would make the ball hop.
        Assert.InRange(ear.First.Speed, 0, 1);
    }

    /// <summary>As a cart does with all that it shoots.</summary>
    [Fact]
    public void ThingsToIgnoreAreForgottenOnceTheyAreGone()
    {
        using var stage = new Stage();
        var cart = Toy.Floor(stage.World, false);
        // Just weak references are kept, so the array itself holds no ball alive.
        var balls = Enumerable.Range(0, 500).Select(_ => Shoot(cart)).ToArray();
        stage.Seconds(0.1f);
        GC.Collect();
        // Some balls may still be held for a while, but far from all 500: what the living cart is
        // to ignore must not keep them.
        Assert.InRange(balls.Count(ball => ball.IsAlive), 0, 200);
    }

    /// <summary>
    /// Kept out of the caller's code, so that no local variable there still holds the last ball
    /// when the garbage is collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Shoot(Collider cart)
    {
        var ball = Toy.Ball(cart.World, false, new(0, 5, 0));
        ball.Get<Collider>()!.Ignore(cart);
        ball.Object.DestroyNow();
        return new(ball);
    }
}
