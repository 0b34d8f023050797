/*
 * Builds small scenes with joints and steps them until a balance, a limit or a break must show. A
 * test opens a Stage, places bodies through Toy, adds joints to a body's object, lets time run and
 * compares the outcome with values that can be worked out by hand. Tests with the flat flag run
 * the same scene in 2D and in 3D. A joint without Other holds its body to the world, and settings
 * changed between two runs of time must take effect on the living joint.
 */
namespace Tests.Physics;

public class JointTests
{
    /// <summary>
    /// Link i has its left end at 0.4i - 0.2, just where the right end of link i - 1 lies. Any gap
    /// seen later therefore comes from joints giving way.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AChainOfThirtyLinksStaysWholeUnderAHardPull(bool flat)
    {
        using var stage = new Stage();
        var hook = Toy.Box(stage.World, flat, new(0, 20, 0), new(0.3f));
        hook.Kind = BodyKind.Kinematic;
        var links = new List<Body> { hook };
        for (var i = 1; i <= 30; i++)
        {
            var link = Toy.Box(stage.World, flat, new(i * 0.4f, 20, 0), new(0.35f, 0.15f, 0.15f));
            link.Mass = 0.5f;
            var joint = link.Object.Add<BallJoint>();
            joint.Other = links[^1];
            joint.Anchor = new(-0.2f, 0, 0);
            links.Add(link);
        }

        links[^1].Mass = 4;
        for (var i = 0; i < 300; i++)
        {
            // These moves add up to a sway: in the first half wave, about 31 passes, the hook
            // travels some 3 units aside and then returns.
            hook.Transform.Position += new Vector3(MathF.Sin(i * 0.1f) * 0.15f, 0, 0);
            stage.Frames();
            for (var k = 2; k <= 30; k++)
                Toy.Near(links[k - 1].Transform.ToWorld(new(0.2f, 0, 0)), links[k].Transform.ToWorld(new(-0.2f, 0, 0)), 0.2f);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AHingeHasLimitsMotorAndSpring(bool flat)
    {
        using var stage = new Stage();
        var arm = Toy.Box(stage.World, flat, new(1, 0, 0));
        arm.Mass = 10;
        var hinge = arm.Object.Add<HingeJoint>();
        // Puts the pivot in the origin, with the arm level at angle 0. Its weight turns it towards
        // negative angles, onto the lower limit.
        hinge.Anchor = new(-1, 0, 0);
        hinge.Limits = new(-30, 45);
        stage.Seconds(3);
        Assert.Equal(-30, hinge.Angle, 1f);
        // The limits go first: at 90 degrees a second the motor takes the arm from -30 to 60, past
        // the old limit of 45.
        hinge.Limits = null;
        hinge.Motor = new(90, 1e5f);
        stage.Seconds(1);
        Assert.Equal(60, hinge.Angle, 4f);
        hinge.Motor = null;
        // Strength counts per radian: at -11 degrees, or 0.192 radians, the spring gives 500 *
        // 0.192 = 96, and the weight turns the arm with 98.1 * cos(11) = 96.3.
        hinge.Spring = new(500, 100);
        stage.Seconds(6);
        // Where the spring holds the weight.
        Assert.Equal(-11, hinge.Angle, 0.5f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatShrinksToNothingOnARodIsThereAgainLaterAndTakesNobodyAlong(bool flat)
    {
        using var stage = new Stage();
        var door = Toy.Box(stage.World, flat, new(5, 0, 0));
        // The door has no part in the shrinking. It shows whether a joint that comes to nothing
        // disturbs others in the same space.
        door.Object.Add<HingeJoint>();
        var toy = stage.World.Create("Toy").Transform;
        var balls = new[] { Toy.Ball(stage.World, flat, new(0, 0, 0), 0.3f), Toy.Ball(stage.World, flat, new(0, -2, 0), 0.3f) };
        foreach (var ball in balls)
        {
            ball.GravityShare = 0;
            ball.Transform.SetParent(toy);
        }

        balls[1].Object.Add<DistanceJoint>().Other = balls[0];
        stage.Frames(3);
        // Both balls now lie in one point, so the rod has neither length nor direction until the
        // scale returns. It must still know its length of 2.
        toy.LocalScale = Vector3.Zero;
        stage.Frames(3);
        toy.LocalScale = Vector3.One;
        stage.Seconds(2);
        Assert.Equal(2, Vector3.Distance(balls[0].Transform.Position, balls[1].Transform.Position), 0.1f);
        Toy.Near(new(5, 0, 0), door.Transform.Position, 0.01f);
    }

    /// <summary>It pops up from nothing, or was made small.</summary>
    [Theory, InlineData(true, 0), InlineData(false, 0), InlineData(true, 0.2f), InlineData(false, 0.2f)]
    public void ACarThatGrowsHasItsWheelsWhereTheyBelong(bool flat, float from)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var car = stage.World.Create("Car").Transform;
        var chassis = Toy.Box(stage.World, flat, new(0, 1, 0), new(3, 0.5f, 1));
        var wheels = new[] { Toy.Ball(stage.World, flat, new(-1, 0.5f, 0)), Toy.Ball(stage.World, flat, new(1, 0.5f, 0)) };
        foreach (var part in (Body[])[chassis, .. wheels]) part.Transform.SetParent(car);
        foreach (var wheel in wheels) wheel.Object.Add<HingeJoint>().Other = chassis;
        var sign = Toy.Box(stage.World, flat, new(5, 5, 0));
        sign.Object.Add<HingeJoint>().Anchor = new(0, 0.5f, 0);
        // Both shrink before the first step, so the joints start at the small size and must follow
        // the growth. The car's parts shrink through their parent, the sign by its own scale.
        car.LocalScale = new(from);
        sign.Transform.LocalScale = new(from);
        car.ScaleTo(1, 0.3f);
        sign.Transform.ScaleTo(1, 0.3f);
        stage.Seconds(2);
        // Measured in the chassis's own space, so the car may roll. 2 * i - 1 gives -1 and 1, and
        // -0.5 is the wheels' height of 0.5 less the chassis's 1.
        for (var i = 0; i < 2; i++) Toy.Near(new(2 * i - 1, -0.5f, 0), chassis.Transform.ToLocal(wheels[i].Transform.Position), 0.05f);
        Toy.Near(new(5, 5, 0), sign.Transform.Position, 0.05f);
    }

    /// <summary>Toys are used again: a limb that sits a little off each time is soon far away.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatPopsUpTimeAndAgainKeepsItsLimbs(bool flat)
    {
        using var stage = new Stage();
        var toy = stage.World.Create("Toy").Transform;
        var trunk = Toy.Ball(stage.World, flat, new(0, 0, 0), 0.3f);
        var limb = Toy.Ball(stage.World, flat, new(2, 0, 0), 0.3f);
        foreach (var part in (Body[])[trunk, limb])
        {
            part.GravityShare = 0;
            part.Transform.SetParent(toy);
        }

        limb.Object.Add<HingeJoint>().Other = trunk;
        for (var i = 0; i < 10; i++)
        {
            // The scale drops to zero while the toy is inactive, so it returns with both parts in
            // one point.
            toy.Object.SetActive(false);
            toy.LocalScale = Vector3.Zero;
            toy.Object.SetActive(true);
            toy.ScaleTo(1, 0.2f);
            stage.Seconds(1);
        }

        // Ten rounds may be off by 0.02 together, so an error that adds up has to stay below 0.002
        // a round.
        Assert.Equal(2, Vector3.Distance(trunk.Transform.Position, limb.Transform.Position), 0.02f);
    }

    /// <summary>An arm is tied while it points up, and still knows where it may go.</summary>
    [Fact]
    public void AConeMayLieElsewhereThanTheAxisDid()
    {
        using var stage = new Stage();
        var arm = Toy.Box(stage.World, false, new(0, 1, 0), new(0.3f, 2, 0.3f));
        arm.Transform.Euler = new(5, 0, 3);
        var shoulder = arm.Object.Add<BallJoint>();
        shoulder.Anchor = new(0, -1, 0);
        shoulder.Axis = Vector3.UnitY;
        // Axis belongs to the arm, OtherAxis to what holds it, here the world. They start about 90
        // degrees apart, so the joint must bring the arm down by some 50 degrees to meet the cone.
        shoulder.OtherAxis = Vector3.UnitX;
        shoulder.Cone = 40;
        stage.Seconds(4);
        Assert.InRange(Rotation.Angle(Quaternion.Identity, Rotation.Between(Vector3.UnitX, arm.Transform.Up)), 0, 45);
    }

    /// <summary>A pendulum would swing on for a minute.</summary>
    [Fact]
    public void WhatIsSlowerThanItsRestSpeedFallsAsleep()
    {
        using var stage = new Stage();
        // The pivot is the origin. Swinging from 0.04 aside on a length of 2, the bob reaches
        // about 0.04 * sqrt(9.81 / 2) = 0.09, well below its RestSpeed.
        var bob = Toy.Box(stage.World, false, new(0.04f, -2, 0), new(0.3f));
        bob.RestSpeed = 0.3f;
        bob.Object.Add<BallJoint>().Anchor = new(-0.04f, 2, 0);
        var hinge = bob.Object.Add<HingeJoint>();
        hinge.Anchor = new(-0.04f, 2, 0);
        hinge.Spring = new(0.1f, 0.1f);
        stage.Seconds(2);
        Assert.True(bob.IsAsleep);
        bob.AddForce(new(3, 0, 0), Push.Impulse);
        stage.Seconds(0.2f);
        Assert.False(bob.IsAsleep);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ASliderHasLimitsMotorAndSpring(bool flat)
    {
        using var stage = new Stage();
        var lift = Toy.Box(stage.World, flat, default);
        lift.Mass = 2;
        var slider = lift.Object.Add<SliderJoint>();
        slider.Axis = Vector3.UnitY;
        // The weight of 2 * 9.81 = 19.62 stretches a spring of 100 by 0.196, downwards and so
        // negative.
        slider.Spring = new(100, 20);
        stage.Seconds(3);
        Assert.Equal(-0.196f, slider.Distance, 0.02f);
        Assert.Equal(slider.Distance, lift.Transform.Position.Y, 0.01f);
        slider.Spring = null;
        slider.Limits = new(-1, 2);
        stage.Seconds(2);
        Assert.Equal(-1, slider.Distance, 0.05f);
        // After one second the lift is near 0 and still rising at speed 1. Four more seconds would
        // take it to 4, but the upper limit stops it at 2.
        slider.Motor = new(1, 1000);
        stage.Seconds(1);
        Assert.Equal(1, lift.Velocity.Y, 0.05f);
        stage.Seconds(4);
        Assert.Equal(2, slider.Distance, 0.05f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void SpringsRopesAndRodsKeepTheirLength(bool flat)
    {
        using var stage = new Stage();
        var bob = Toy.Box(stage.World, flat, new(0, 0, 0));
        var bag = Toy.Box(stage.World, flat, new(5, 0, 0));
        var ball = Toy.Box(stage.World, flat, new(10, 0, 0));
        var spring = bob.Object.Add<SpringJoint>();
        spring.OtherAnchor = new(0, 3, 0);
        // Between 1 and 4 the spring is slack. The bob falls until the length is 4, then stretches
        // it by 9.81 / 100 = 0.098 at a mass of 1, and rests at 3 - 4.098 = -1.098.
        spring.Shortest = 1;
        spring.Longest = 4;
        spring.Strength = 100;
        spring.Damping = 10;
        var rope = bag.Object.Add<DistanceJoint>();
        rope.OtherAnchor = new(5, 3, 0);
        // A rope sets only the greatest length, so the bag falls until it is 5 below its anchor,
        // at 3 - 5 = -2.
        rope.IsRope = true;
        rope.Length = 5;
        var rod = ball.Object.Add<DistanceJoint>();
        // Without a Length the rod keeps the distance it finds, here 3.
        rod.OtherAnchor = new(10, 3, 0);
        stage.Seconds(4);
        Assert.Equal(-1.098f, bob.Transform.Position.Y, 0.02f);
        Assert.Equal(-2, bag.Transform.Position.Y, 0.02f);
        Assert.Equal(0, ball.Transform.Position.Y, 0.02f);
        rod.Length = 2;
        stage.Seconds(2);
        Assert.Equal(1, ball.Transform.Position.Y, 0.02f);
        // Now both ends are in one place.
        (rod.OtherAnchor, rod.Length) = (null, null);
        // Unset, both values come from where the ball is now, so it has to stay at height 1. A
        // length of zero gives no direction to push along, and the ball must not gain speed from
        // that.
        stage.Seconds(2);
        Toy.Near(new(10, 1, 0), ball.Transform.Position, 0.02f);
        Toy.Near(default, ball.Velocity, 0.1f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AJointTellsItsLoadAndBreaksUnderTooMuch(bool flat)
    {
        using var stage = new Stage();
        var shelf = Toy.Box(stage.World, flat, new(1, 0, 0));
        shelf.Mass = 10;
        var joint = shelf.Object.Add<FixedJoint>();
        joint.Anchor = new(-1, 0, 0);
        // A mass of 10 loads the joint with 98.1, below this bound. A mass of 16 makes it 157.
        joint.BreakForce = 150;
        var ear = shelf.Object.Add<BreakEar>();
        stage.Seconds(2);
        Toy.Near(new(0, 98.1f, 0), joint.Force, 1);
        // The weight acts 1 unit beside the anchor, so torque and force have the same number. The
        // sign is left open.
        Assert.Equal(98.1f, MathF.Abs(joint.Torque.Z), 1f);
        Assert.Null(ear.Broken);
        shelf.Mass = 16;
        stage.Seconds(1);
        Assert.Same(joint, ear.Broken);
        // The variable still refers to the object just compared, yet equals null: the == of joints
        // counts a broken one as null.
        Assert.True(joint == null && shelf.Transform.Position.Y < -1);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void JoinedBodiesPassThroughEachOtherUntilReleased(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var low = Toy.Box(stage.World, flat, new(0, 0.5f, 0));
        var high = Toy.Box(stage.World, flat, new(0, 1.5f, 0));
        stage.Seconds(2);
        // Joined bodies do not collide and the slider has no limits, so the upper box sinks
        // through the lower one until the floor holds it at 0.5.
        var joint = high.Object.Add<SliderJoint>();
        joint.Axis = Vector3.UnitY;
        joint.Other = low;
        stage.Seconds(2);
        Assert.Equal(0.5f, high.Transform.Position.Y, 0.1f);
        joint.Enabled = false;
        stage.Seconds(2);
        Assert.True(Vector3.Distance(low.Transform.Position, high.Transform.Position) > 0.9f);
    }

    /// <summary>A windmill that code turns, with a bucket on its sail.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatHangsOnSomethingIsNotWoundBackWhenThatHasGoneRound(bool flat)
    {
        using var stage = new Stage();
        stage.World.Space(flat).Gravity = default;
        var sail = Toy.Box(stage.World, flat, default);
        var bucket = Toy.Box(stage.World, flat, new(2, 0, 0));
        sail.Kind = BodyKind.Kinematic;
        var hinge = bucket.Object.Add<HingeJoint>();
        hinge.Other = sail;
        hinge.Anchor = new(-1, 0, 0);
        hinge.Limits = new(-20, 20);
        for (var i = 0; i < 500; i++)
        {
            // 500 passes of one degree go beyond a full turn, where the Euler angle jumps. The
            // bucket must follow across that jump; 5 degrees past the limits are slack.
            sail.Transform.Rotate(new Vector3(0, 0, 1));
            stage.Frames();
            Assert.InRange(Maths.AngleBetween(sail.Transform.Euler.Z, bucket.Transform.Euler.Z), -25, 25);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AWheelKeepsItsPaceHoweverManyHoursItTurns(bool flat)
    {
        using var stage = new Stage();
        var wheel = Toy.Ball(stage.World, flat, default);
        wheel.FastestSpin = 1e6f;
        var axle = wheel.Object.Add<HingeJoint>();
        // 6000 steps of 0.02 seconds at this speed make about 2 million degrees. A float of that
        // size moves in steps of 0.125, so an angle summed up in it would lose the 0.06 degrees
        // that a step at speed 3 adds.
        axle.Motor = new(17000, 1e7f);
        for (var i = 0; i < 6000; i++) stage.World.FixedStep();
        axle.Motor = new(3, 1e7f);
        // One step lets the motor brake before the angle is taken. The 500 that follow last 10
        // seconds, which makes 30 degrees.
        stage.World.FixedStep();
        var before = wheel.Transform.Euler.Z;
        for (var i = 0; i < 500; i++) stage.World.FixedStep();
        Assert.Equal(30, Maths.AngleBetween(before, wheel.Transform.Euler.Z), 1f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatSleepsOnAJointWakesWhenCodeMovesWhatItHangsOn(bool flat)
    {
        using var stage = new Stage();
        var hook = Toy.Box(stage.World, flat, new(0, 5, 0));
        var bob = Toy.Box(stage.World, flat, new(0, 3, 0));
        hook.Kind = BodyKind.Static;
        var joint = bob.Object.Add<HingeJoint>();
        joint.Other = hook;
        joint.Anchor = new(0, 2, 0);
        stage.Seconds(2);
        Assert.True(bob.IsAsleep);
        // Nothing touches the bob. It has to wake because the other end of its joint moved, and
        // then hang 2 below the hook again, at 4.
        hook.Transform.Position += Vector3.UnitY;
        stage.Seconds(0.5f);
        Assert.Equal(4, bob.Transform.Position.Y, 0.1f);
    }

    [Theory, InlineData(true, typeof(FixedJoint)), InlineData(false, typeof(BallJoint))]
    public void WhatShrinksAwayInAChainFlingsNobody(bool flat, Type kind)
    {
        using var stage = new Stage();
        var hook = Toy.Box(stage.World, flat, new(0, 8, 0), new(0.5f));
        hook.Kind = BodyKind.Kinematic;
        var links = new List<Body> { hook };
        for (var i = 1; i <= 3; i++)
        {
            var link = Toy.Box(stage.World, flat, new(i * 0.5f, 8 - i, 0), new(0.5f));
            var joint = (Joint)link.Object.Add(kind);
            joint.Other = links[^1];
            joint.Anchor = new(0, 0.5f, 0);
            links.Add(link);
        }

        stage.Seconds(1);
        links[2].Transform.ScaleTo(0, 0.4f);
        for (var i = 0; i < 120; i++)
        {
            stage.Frames();
            // A free fall of two seconds reaches 19.6, so the last link may drop but not be
            // thrown.
            Assert.InRange(links[3].Velocity.Length(), 0, 20);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AJointHoldsItsPlaceWhenTheWeightOfItsBodyShifts(bool flat)
    {
        using var stage = new Stage();
        var shelf = Toy.Box(stage.World, flat, default);
        shelf.Object.Add<FixedJoint>();
        stage.Frames(5);
        // Equal boxes at 0 and 2 put the centre at 1, without a step in between. The joint must go
        // on holding the same place of the body although its centre has moved.
        Toy.AddBox(shelf.Object, flat, Vector3.One).Offset = new(2, 0, 0);
        Assert.Equal(1, shelf.Center.X, 0.01f);
        stage.Frames(5);
        Toy.Near(default, shelf.Transform.Position, 0.02f);
        shelf.CenterOfMass = new(0, -2, 0);
        Assert.Equal(-2, shelf.Center.Y, 0.01f);
        stage.Frames(5);
        Toy.Near(default, shelf.Transform.Position, 0.02f);
    }

    [Fact]
    public void AJointMayComeBeforeItsBody()
    {
        using var stage = new Stage();
        // The list names the joint ahead of the body. If the two did not find each other, the lamp
        // would fall about 5 units in the second that follows.
        var template = new SceneObject("Lamp", typeof(SphereCollider), typeof(FixedJoint), typeof(Body3D));
        var lamp = stage.World.Instantiate(template);
        stage.Seconds(1);
        Toy.Near(default, lamp.Transform.Position, 0.01f);
    }

    /// <summary>
    /// Sits on the joint's object and keeps the joint reported as broken. Null means that no break
    /// was reported.
    /// </summary>
    private sealed class BreakEar : Component, IJointHooks
    {
        public Joint? Broken;

        public void OnJointBreak(Joint joint) => Broken = joint;
    }
}
