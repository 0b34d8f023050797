/*
 * Checks rigid bodies as code in the world sees them: motion, sleep, forces, frozen axes, joints,
 * moving platforms and values that are not numbers. Most tests run twice, with flat choosing
 * between 2D and 3D physics, which must behave alike. Toy builds the bodies and compares positions
 * within a tolerance. World.FixedStep advances the physics by exactly one step of 0.02 seconds,
 * while Seconds and Frames run whole frames.
 */
namespace Tests.Physics;

public class BodyTests
{
    [Theory, InlineData(true), InlineData(false)]
    public void AThrownBallFollowsTheFormula(bool flat)
    {
        using var stage = new Stage();
        var ball = Toy.Ball(stage.World, flat, new(0, 10, 0));
        ball.Velocity = new(3, 8, 0);
        for (var i = 0; i < 100; i++) stage.World.FixedStep();
        // 100 steps are 2 seconds: 3 * 2 = 6 sideways and 10 + 8 * 2 - 9.81 * 2 = 6.38 up. The
        // tolerance covers the difference between small steps and the exact curve.
        Toy.Near(new(6, 10 + 16 - 9.81f * 2, 0), ball.Transform.Position, 0.25f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ATowerOfTenBoxesStandsAndFallsAsleep(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        // Each box starts just touching the one below, so any movement comes from the solver and
        // not from a fall.
        var boxes = Enumerable.Range(0, 10).Select(i => Toy.Box(stage.World, flat, new(0, 0.5f + i, 0))).ToArray();
        stage.Seconds(5);
        for (var i = 0; i < boxes.Length; i++) Toy.Near(new(0, 0.5f + i, 0), boxes[i].Transform.Position, 0.15f);
        Assert.All(boxes, box => Assert.True(box.IsAsleep));
    }

    /// <summary>Also in the very step in which it falls asleep, and while what never moves is still awake itself.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhateverMomentABoxIsPushedOrLosesItsGroundItGoes(bool flat)
    {
        // Ways to set a resting box in motion: two act on the box itself, three only on the ground
        // below it, where the box must be woken by a change to something else.
        var changes = new (string Name, Action<Body, Collider> Make)[]
        {
            ("thrown", static (box, _) => box.Velocity = new(3, 0, 0)),
            ("pushed", static (box, _) => box.AddForce(new(0, 500, 0))),
            ("ground gone", static (_, ground) => ground.Object.DestroyNow()),
            ("ground lower", static (_, ground) => ground.Transform.Position -= Vector3.UnitY),
            ("ground turned", static (_, ground) => ground.Transform.Euler = new(0, 0, 45)),
        };
        using var stage = new Stage();
        // Gives each of the 5 changes its own box and ground for each of the steps 20 to 59, so
        // 200 pairs that try the moments around falling asleep. They stand 5 and 20 units apart
        // and do not meet. ToArray is needed because the query creates objects and would create
        // them again at each reading.
        var tries = (from row in changes.Index()
            from step in Enumerable.Range(20, 40)
            let at = new Vector3(step * 5, row.Index * 20, 0)
            select (row.Item, step, at, Ground: Toy.Block(stage.World, flat, at, Vector3.One), Box: Toy.Box(stage.World, flat, at + Vector3.UnitY))).ToArray();
        // Runs 20 steps beyond the one with the last change, so that the latest boxes too have
        // time to move.
        for (var now = 0; now < 80; now++)
        {
            foreach (var (change, step, _, ground, box) in tries)
                if (step == now) change.Make(box, ground);
            stage.World.FixedStep();
        }

        // Collects those that have hardly moved from their start, so a failure names the change
        // and the step.
        Assert.Empty(tries.Where(one => Vector3.Distance(one.Box.Transform.Position, one.at + Vector3.UnitY) < 0.1f)
            .Select(one => $"{one.Item.Name} in step {one.step}"));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatIsHeldForAMomentHasLostItsSpeed(bool flat)
    {
        using var stage = new Stage();
        var ball = Toy.Ball(stage.World, flat, default);
        ball.GravityShare = 0;
        ball.Velocity = new(20, 0, 0);
        stage.World.FixedStep();
        ball.Kind = BodyKind.Kinematic;
        // Both switches fall between two steps, so physics never runs with the kinematic kind. The
        // speed must be lost all the same, and without gravity it is then exactly zero.
        ball.Kind = BodyKind.Dynamic;
        stage.World.FixedStep();
        Assert.Equal(default, ball.Velocity);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AnyDragOnlySlowsDown(bool flat)
    {
        using var stage = new Stage();
        // With 200 the drag takes 200 * 0.02 = 4 times the speed in one step. Simply subtracting
        // that would turn the speed round and make it grow.
        foreach (var drag in new[] { 1f, 70, 200 })
        {
            var ball = Toy.Ball(stage.World, flat, new(drag, 0, 0));
            ball.Drag = drag;
            // At the highest drag the ball falls at only about 0.05 units a second, slow enough to
            // be taken for resting.
            ball.CanSleep = false;
            ball.Velocity = new(0, 20, 0);
            stage.Seconds(8);
            // The speed settles where drag balances gravity, at 9.81 / drag, whatever it was at
            // the start.
            Assert.Equal(-9.81f / drag, ball.Velocity.Y, 0.02f);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void PushesActAsTheirKindSays(bool flat)
    {
        using var stage = new Stage();
        var box = Toy.Box(stage.World, flat, default);
        box.Mass = 4;
        box.GravityShare = 0;
        box.AddForce(new(50, 0, 0));
        box.AddForce(new(50, 0, 0));
        stage.World.FixedStep();
        // Both forces add up and act for one step: 100 / 4 * 0.02 = 0.5.
        Assert.Equal(100 / 4f * 0.02f, box.Velocity.X, 0.001f);
        box.Velocity = default;
        box.AddForce(new(8, 0, 0), Push.Impulse);
        // An impulse is divided by the mass, 8 / 4 = 2, and can be read at once without a step.
        // The push by velocity below ignores the mass and adds 1.
        Assert.Equal(2, box.Velocity.X, 0.001f);
        box.AddForce(new(1, 0, 0), Push.Velocity);
        stage.World.FixedStep();
        Assert.Equal(3, box.Velocity.X, 0.001f);
        box.AddForceAt(new(0, 1, 0), box.Center + new Vector3(0.5f, 0, 0), Push.Impulse);
        stage.World.FixedStep();
        // A cube turns about its middle with a sixth of its mass.
        Assert.Equal(0.5f / (4 / 6f) * 180 / MathF.PI, box.Spin.Z, 0.5f);
    }

    /// <summary>All of them together would throw it out of the world.</summary>
    [Fact]
    public void OfForcesThatComeBeforeABodyIsSeenOnlyTheLastCount()
    {
        using var stage = new Stage();
        var rocket = stage.World.Create("Rocket");
        rocket.SetActive(false);
        var body = rocket.Add<Body3D>();
        body.GravityShare = 0;
        for (var frame = 0; frame < 100; frame++)
        {
            body.AddForce(new(25, 0, 0));
            body.AddForce(new(25, 0, 0));
            stage.Frames();
        }

        rocket.SetActive(true);
        stage.World.FixedStep();
        // The two forces of the last frame make 50. Those of all 100 frames would make 5000.
        Assert.Equal(50 / body.Mass * 0.02f, body.Velocity.X, 0.001f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void FrozenAxesDoNotDriftByABit(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var boxes = new List<Body>();
        for (var i = 0; i < 30; i++)
        {
            // The columns are 0.7 apart and the boxes 1 wide, so they push each other aside and
            // try to turn, which puts the frozen axes under load.
            var box = Toy.Box(stage.World, flat, new(i % 5 * 0.7f, 1 + i * 0.6f, 0));
            box.Frozen = Axes.MoveZ | Axes.Turn;
            boxes.Add(box);
        }

        boxes[3].Frozen |= Axes.MoveX;
        stage.Seconds(4);
        // Compared without tolerance: a frozen axis must keep its very bits, not merely stay
        // close.
        Assert.All(boxes, box => Assert.Equal((0f, Quaternion.Identity), (box.Transform.Position.Z, box.Transform.Rotation)));
        Assert.Equal(3 % 5 * 0.7f, boxes[3].Transform.Position.X);
    }

    [Theory, InlineData(Axes.MoveY), InlineData(Axes.MoveY | Axes.TurnX), InlineData(Axes.MoveY | Axes.MoveZ | Axes.TurnZ)]
    public void WhoIsHeldAtHisHeightInTheGroundIsNotFlungAway(Axes frozen)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        var ball = Toy.Ball(stage.World, false, new(0, 0.45f, 0));
        ball.Frozen = frozen;
        ball.Velocity = new(1, 0, 0);
        var ear = ball.Object.Add<Ear>();
        // The ball may not leave the floor upwards because its height is frozen. The contact must
        // neither stop it nor throw it off: at a speed of 1 it gets 1 unit far in a second, and it
        // hears of a single hit.
        stage.Seconds(1);
        Toy.Near(new(1, 0.45f, 0), ball.Transform.Position, 0.1f);
        Assert.Equal("hit Block", ear.Take());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ALiftCarriesWhatLiesOnIt(bool flat)
    {
        using var stage = new Stage();
        var lift = Toy.Box(stage.World, flat, default, new(8, 1, 8));
        lift.Kind = BodyKind.Kinematic;
        var box = Toy.Box(stage.World, flat, new(0, 1, 0));
        stage.Seconds(1);
        // Added only once the box has settled, so that the landing is not heard. The empty text at
        // the end means that the contact held all the way, without a new hit.
        var ear = box.Object.Add<Ear>();
        for (var i = 0; i < 120; i++)
        {
            // The lift is moved through its transform, not with MoveTo, and must still carry the
            // box 1.2 units sideways and 6 up.
            lift.Transform.Position += new Vector3(0.01f, 0.05f, 0);
            stage.Frames();
        }

        Toy.Near(lift.Transform.Position + new Vector3(0, 1, 0), box.Transform.Position, 0.25f);
        Assert.Equal("", ear.Take());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AMoveIsReadAsVelocityAndEndsWithIt(bool flat)
    {
        using var stage = new Stage();
        var body = Toy.Box(stage.World, flat, default);
        body.GravityShare = 0;
        body.MoveTo(new(0.3f, 0, 0));
        stage.World.FixedStep();
        Toy.Near(new(0.3f, 0, 0), body.Transform.Position, 0.001f);
        // 0.3 units in a step of 0.02 seconds is a speed of 15. Nothing asks for a further move,
        // so the next step must bring it back to 0.
        Assert.Equal(15, body.Velocity.X, 0.01f);
        stage.World.FixedStep();
        Assert.Equal(0, body.Velocity.X, 0.01f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AHammerSwingsAboutItsPeg(bool flat)
    {
        using var stage = new Stage();
        var hammer = Toy.Box(stage.World, flat, new(1, 5, 0));
        hammer.Kind = BodyKind.Kinematic;
        // The body turns about its transform and not about its centre of mass, which lies 2 units
        // lower and swings round. The position must stay put in each of the twelve steps.
        hammer.CenterOfMass = new(0, -2, 0);
        for (var degrees = 5; degrees <= 60; degrees += 5)
        {
            hammer.TurnTo(Rotation.About(Vector3.UnitZ, degrees));
            stage.World.FixedStep();
            Toy.Near(new(1, 5, 0), hammer.Transform.Position, 0.001f);
        }

        Assert.Equal(60, Rotation.Angle(Quaternion.Identity, hammer.Transform.Rotation), 0.1f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatIsNoNumberAnyMoreTakesNobodyAlong(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var places = new Vector3[] { new(0, 0.5f, 0), new(0, 1.5f, 0), new(5, 3, 0), new(10, 0.5f, 0) };
        var bodies = places[..3].Select(place => Toy.Box(stage.World, flat, place)).ToList();
        // These joints have no other body and hold theirs in place; the third box hangs in the air
        // only by its joint.
        foreach (var i in new[] { 0, 2 }) bodies[i].Object.Add<FixedJoint>();
        stage.Seconds(1);
        // A sleeping body might not take part in the step that is meant to meet the bad value.
        bodies[0].Wake();
        // Writes into the physics library directly, past the Velocity of Body, so that the
        // simulation itself runs into a value that is not a number.
        if (bodies[0].Rigid is Rigid2D lost) lost.Library.LinearVelocity = new(float.NaN, 0);
        else ((Rigid3D)bodies[0].Rigid!).Library.Data.Velocity = new Vector3(float.NaN);
        stage.Frames(2);
        // A body that comes later must be simulated normally too, so the damage may not stay
        // behind in the space.
        bodies.Add(Toy.Box(stage.World, flat, places[3]));
        stage.Seconds(1);
        foreach (var (body, place) in bodies.Zip(places)) Toy.Near(place, body.Transform.Position, 0.05f);
    }

    /// <summary>An enemy, or a platform.</summary>
    [Fact]
    public void WhoFacesAboutAtOnceThrowsNobodyAway()
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        var turner = Toy.Box(stage.World, false, new(0, 0.51f, 0));
        // The box is half a unit wide, so its side is at 0.51 and leaves a gap of 0.01 to the
        // turner.
        var box = Toy.Box(stage.World, false, new(0.76f, 0.25f, 0), new(0.5f));
        turner.Kind = BodyKind.Kinematic;
        stage.Seconds(1);
        // After half a turn the cube fills the same space as before. Taken as a swing within one
        // step, its corners would reach out to 0.71 and strike the box away.
        turner.Transform.Euler = new(0, 180, 0);
        stage.Seconds(1);
        Toy.Near(new(0.76f, 0.25f, 0), box.Transform.Position, 0.05f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ABodyMayHangBelowAnother(bool flat)
    {
        using var stage = new Stage();
        var above = Toy.Box(stage.World, flat, new(0, 50, 0));
        var below = Toy.Box(stage.World, flat, new(5, 8, 0));
        below.Transform.SetParent(above.Transform);
        below.GravityShare = 0;
        stage.Seconds(1);
        // The upper body falls nearly 5 units in the second. The lower one has no gravity and must
        // stay where it is in the world instead of following its parent.
        Assert.True(above.Transform.Position.Y < 47);
        Toy.Near(new(5, 8, 0), below.Transform.Position, 0.001f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void PicturesShowTheWayBetweenTwoStepsAndCodeDoesNot(bool flat)
    {
        using var stage = new Stage();
        stage.World.Create<Camera>("Camera");
        var ball = Toy.Ball(stage.World, flat, default);
        ball.GravityShare = 0;
        ball.Velocity = new(10, 0, 0);
        stage.Frames(10);
        var last = 0f;
        var drawn = new List<float>();
        for (var i = 0; i < 12; i++)
        {
            // Between BeginFrame and EndFrame the transform shows the place to be drawn, between
            // two steps. After EndFrame it is back at the place of the last step, a multiple of 10
            // * 0.02 = 0.2.
            stage.World.BeginFrame(Stage.UsualFrame);
            drawn.Add(ball.Transform.Position.X - last);
            last = ball.Transform.Position.X;
            stage.World.EndFrame();
            var steps = ball.Transform.Position.X / 0.2f;
            Assert.Equal(MathF.Round(steps), steps, 0.01f);
        }

        // The first entry is measured from 0 and not from the frame before, so it is left out.
        Assert.All(drawn.Skip(1), way => Assert.Equal(10 * Stage.UsualFrame, way, 0.001f));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void TheSameStartGivesTheSameEnd(bool flat)
    {
        // Each call builds its own stage with the same seed, so two equal texts mean that nothing
        // carried over or depended on chance.
        Assert.Equal(End(), End());

        string End()
        {
            using var stage = new Stage();
            Toy.Floor(stage.World, flat);
            var dice = new Dice(5);
            var bodies = new List<Body>();
            for (var i = 0; i < 60; i++)
            {
                var at = new Vector3(dice.Range(-3f, 3), 1 + i * 0.5f, flat ? 0 : dice.Range(-3f, 3));
                bodies.Add(i % 2 == 0 ? Toy.Box(stage.World, flat, at) : Toy.Ball(stage.World, flat, at));
                // Each fifth body, from the one with index 4 on, is tied to the one before it,
                // which makes 12 joints among the 60.
                if (i % 5 != 4) continue;
                var joint = bodies[i].Object.Add<BallJoint>();
                joint.Other = bodies[i - 1];
                joint.Anchor = new(0, -1, 0);
            }

            stage.Seconds(4);
            return string.Join("\n", bodies.Select(body => $"{body.Transform.Position:R} {body.Transform.Rotation}"));
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AUnitMayBeAPixel(bool flat)
    {
        using var stage = new Stage();
        var space = stage.World.Space(flat);
        // 50 units count as 50 * 0.02 = 1 for the solver, and gravity of 490 as 9.8, so these
        // boxes should stand like those of size 1 elsewhere.
        space.LengthFactor = 0.02f;
        space.Gravity = new(0, -490, 0);
        Toy.Block(stage.World, flat, new(0, -50, 0), new(5000, 100, 5000));
        var boxes = Enumerable.Range(0, 5).Select(i => Toy.Box(stage.World, flat, new(0, 25 + i * 50, 0), new(50))).ToArray();
        stage.Seconds(3);
        for (var i = 0; i < boxes.Length; i++) Toy.Near(new(0, 25 + i * 50, 0), boxes[i].Transform.Position, 6);
        // Five boxes of 50 reach up to 250, so a ray from 1000 hits the top after 750.
        Assert.Equal(750, space.Ray(new(0, 1000, 0), -Vector3.UnitY)!.Value.Distance, 6f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatIsSentNowhereFallsOnAndSoDoAllOthers(bool flat)
    {
        using var stage = new Stage();
        var good = Toy.Ball(stage.World, flat, new(0, 10, 0));
        var bad = Toy.Ball(stage.World, flat, new(5, 10, 0));
        stage.Frames(5);
        // Dividing the zero vector by its length gives NaN in each coordinate, as happens easily
        // when code asks for a direction between two equal places.
        var nowhere = Vector3.Normalize(Vector3.Zero);
        bad.Velocity = nowhere;
        bad.Transform.Position = nowhere;
        bad.AddForce(nowhere);
        var platform = Toy.Box(stage.World, flat, new(9, 0, 0));
        platform.Kind = BodyKind.Kinematic;
        platform.MoveTo(nowhere);
        platform.TurnTo(new(nowhere, 0));
        stage.Seconds(0.5f);
        // Neither the move nor the turn may be carried out, so the position is compared exactly.
        Assert.Equal(new(9, 0, 0), platform.Transform.Position);
        Toy.Near(new(0, 8.4f, 0), good.Transform.Position, 0.5f);
        // The bad ball must have kept its column and fallen just as far as the good one, as if the
        // three values had never been set.
        Toy.Near(good.Transform.Position with { X = 5 }, bad.Transform.Position, 0.01f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhoeverCannotBeSimulatedHoldsUpNobodyElse(bool flat)
    {
        using var stage = new Stage();
        var ball = Toy.Ball(stage.World, flat, new(0, 9, 0));
        // A ball of a size that is not a number, and next a hinge with an endless anchor. Neither
        // may hinder the first ball, which falls from 9 to about 4.1 in the second.
        var endless = Toy.Ball(stage.World, flat, new(30, 0, 0), float.NaN);
        Toy.Ball(stage.World, flat, new(20, 0, 0)).Object.Add<HingeJoint>().Anchor = new(float.PositiveInfinity, 0, 0);
        stage.Seconds(1);
        Assert.InRange(ball.Transform.Position.Y, 3, 5);
        // The collider or body that cannot be simulated ends up switched off instead of failing
        // again in each step.
        Assert.False(endless.Enabled);
    }
}
