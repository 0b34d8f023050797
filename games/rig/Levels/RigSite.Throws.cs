/*
 * Adds the moving contraptions to RigSite: seesaw, pendulum, ball shooter and spring launcher.
 * Each method creates groups below the shared level, gives them colliders, bodies and joints, and
 * connects them to the component that runs them during play. The toys from the art folder are only
 * the looks and hang below those bodies, so sizes and offsets of both must be changed together.
 * The plans call these methods while a level is built; the shooter needs its wheel to exist by
 * then.
 */
using DiviveZeri.JaroHostageRig;

namespace Content.RigGame;

// What throws, swings and tips.
internal sealed partial class RigSite
{
    /// <summary>Who stands on one end flies when something heavy falls on the other.</summary>
    public void Seesaw(float x)
    {
        const float Size = 1.2f, Height = 0.62f * Size;
        // The toy's own plank would stay still, so it is removed and the one below, which has a
        // body, takes its place.
        level.Put("toys/seesaw").At(x, Ground, 0.3f).Turned(180).Sized(Size).Object.Transform.Find("plank")!.Object.DestroyNow();
        var plank = level.Group("Seesaw").At(x, Ground + Height + 0.1f, 0).Box2D(new(3.6f * Size, 0.16f));
        plank.Object.Layer = Layer.Wall;
        // At the limit of 14 degrees an end sinks by 2.16 * sin 14 = 0.52. The plank turns about
        // 0.84 above the floor, so it stops before touching it.
        plank.With<Body2D>(body => (body.Mass, body.SpinDrag) = (1, 0.5f)).With<HingeJoint>(hinge => hinge.Limits = new(-14, 14)).With<Ele_Seesaw>();
        plank.Put("toys/wood block").At(0, -0.1f, 0).Turned(180).Object.Transform.LocalScale = new(3.6f * Size, 0.2f, 1);
    }

    /// <summary>A heavy ball on a rope, held aside by a peg.</summary>
    public void Pendulum(string peg, float x, float top, float length, float degrees)
    {
        const float Link = 0.5f;
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        var from = new Vector3(x, top, 0);
        // The angle is measured from straight down, towards the left. With x 0.6, top 5.9, length
        // 6.2 and 42 degrees the ball starts at about (-3.55, 1.29), exactly one rope's length
        // from the beam, so the rope begins taut.
        var to = new Vector3(x - length * sin, top - length * cos, 0);
        var beam = level.Group("Beam").At(x, top, 0).With<Body2D>(body => body.Kind = BodyKind.Static);
        beam.Put("toys/claw socket").At(0, 0, Hanging).Turned(180).Object.Transform.Find("glow")!.Object.DestroyNow();

        var ball = level.Group("Ball").At(to.X, to.Y, 0).With<CircleCollider2D>(disc => disc.Radius = 0.5f);
        ball.Object.Layer = Layer.Stone;
        ball.With<Body2D>(body =>
        {
            body.Mass = 5;
            body.Drag = 0.5f;
            body.SpinDrag = 0.5f;
        }).With<Ele_LittleRock>()
            .With<HingeJoint>(hinge => hinge.Enabled = false);
        // The toy's origin is at its foot, hence lower by the radius. The size is 0.5 / 0.3, as in
        // Ball.
        ball.Put("toys/cannonball").At(0, -0.5f, -0.3f).Turned(180).Sized(1.67f);

        var rope = level.Group("Rope");
        // A hidden pattern for the parts of the rope. Its collider is a trigger, so the links push
        // nothing aside.
        var link = rope.Group("Link").Hidden().With<CircleCollider2D>(disc =>
        {
            disc.Radius = 0.05f;
            disc.Offset = new(0, -Link / 2, 0);
            disc.IsTrigger = true;
        });
        link.Object.Layer = Layer.Socket;
        link.With<Body2D>(body => (body.Drag, body.SpinDrag) = (1, 6)).With<HingeJoint>();
        link.Put("toys/rope link").At(0, 0, -0.6f).Turned(180);
        rope.With<Ele_Rope>(made =>
        {
            made.ropePart = link.Object.Get<HingeJoint>();
            // A rope of 6.2 is thus divided into a little more than twelve parts.
            made.partDistance = Link;
            made.beginConnected = beam.Object.Get<Body2D>();
            // This hinge was added disabled, as there is nothing for it to hold on to until the
            // rope has been made.
            made.jointConnectedToEnd = ball.Object.Get<HingeJoint>();
            made.tranList = [from, to];
            made.ropePartBeginConnectedAnchor = Vector3.Zero;
        });

        // The peg sits in the wall, and the ball in the peg.
        var holder = Socket(level, $"Hole of {peg}", to.X, to.Y, EMagnet.Pin);
        var made = Piece(peg, to.X, to.Y, EMagnet.Pin, default, "toys/pin knob", 1.3f).With<CircleCollider2D>(disc => disc.Radius = 0.35f);
        // The peg starts out in its hole, at the very place of the ball.
        made.With<Body2D>(body => body.Mass = 0.3f).With<Ele2_Magnet>(magnet => (magnet.initMag, magnet.follow) = (holder, true));
        // The peg holds the ball's body, so pulling it out is what lets the ball swing.
        made.With<Peg>(pin => pin.held = ball.Object.Get<Body2D>());
    }

    /// <summary>Shoots ball after ball as long as a wheel turns.</summary>
    /// <param name="speed">To the right; the toy looks to the left.</param>
    public void Shooter(float x, float y, string wheel, float speed)
    {
        // Looks directly by name below the level; if no such wheel has been placed yet, this
        // throws.
        var driver = level.Object.Transform.Find(wheel)!.Object.Get<Wheel>()!;
        var shooter = level.Group("Shooter").At(x, y, 0);
        var toy = shooter.Put("toys/ball shooter").At(0, 0, Hanging + 0.6f).Turned(180);
        Belt(driver, x, y);
        shooter.With<Ele_BallShooter>(made =>
        {
            made.otherFollowed = driver;
            made.speed = new(speed, 0, 0);
            made.barrel = toy.Object.Transform.Find("barrel");
            made.sumToShoot = 5;
            made.warnings = 3;
            // The balls are made hidden and in advance, so that the shooter only has to use those
            // in its list.
            for (var i = 0; i < 4; i++) made.balls.Add(Ball(level.Group($"Ball {i + 1}").Hidden(), 0.24f, 0.8f).Object.Get<Body2D>()!);
        });
    }

    private static Place Ball(Place ball, float radius, float mass)
    {
        ball.With<CircleCollider2D>(disc => (disc.Radius, disc.Surface) = (radius, new Surface(0.4f, 0.1f))).Object.Layer = Layer.Stone;
        ball.With<Body2D>(body => (body.Mass, body.SpinDrag) = (mass, 0.5f)).With<Ele_LittleRock>();
        // At size 1 the toy has a radius of 0.3, so a ball of 0.24 gets 0.8.
        ball.Put("toys/cannonball").At(0, -radius, -0.2f).Turned(180).Sized(radius / 0.3f);
        return ball;
    }

    /// <summary>Throws a ball.</summary>
    /// <param name="turn">Degrees to the left.</param>
    public void Launcher(string name, float x, float y, float turn)
    {
        // Plate, rims and slider are all below this turned holder, so the plate slides along the
        // tilted axis. A turn of -20 leans to the right.
        var launcher = level.Group("Holder").At(x, y, 0).Turned(0, 0, turn);
        var toy = launcher.Put("toys/spring launcher").At(0, -1.44f, Hanging).Turned(180);
        var plate = launcher.Group(name).Box2D(new(1.1f, 0.12f), new(0, 0.02f, 0));
        plate.Object.Layer = Layer.Bar;
        // A rim on each side keeps the ball from rolling off the plate.
        foreach (var side in new[] { -0.5f, 0.5f })
            plate.Group("Rim").At(side, 0.2f, 0).Box2D(new(0.1f, 0.4f)).Object.Layer = Layer.Bar;
        // Without a share of gravity the plate does not sink under its own weight. The grip is at
        // the same point as the handle's collider below, 1.65 under the plate.
        plate.With<Body2D>(body => (body.Mass, body.GravityShare) = (2, 0)).With<Ele2_Draggable>(made => made.grip = new(0, -1.65f, 0));
        plate.Group("Handle").At(0, -1.65f, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (0.3f, true)).Object.Layer = Layer.Bar;
        // The plate can only be drawn back, by at most 0.6, and never goes beyond its place of
        // rest.
        plate.With<SliderJoint>(slider => (slider.Axis, slider.Limits) = (Vector3.UnitY, new(-0.6f, 0)));
        foreach (var part in new[] { "plate", "handle" })
        {
            var moving = toy.Object.Transform.Find(part)!;
            // These parts of the toy now move along with the plate, while the rest of it, with the
            // coil, stays in the holder.
            moving.SetParent(plate.Object.Transform);
        }

        // Belongs to the level and not to the holder, so it flies free of it.
        var ball = level.Group("Ball").At(x, y + 0.4f, 0).With<CircleCollider2D>(disc => disc.Radius = 0.3f);
        ball.Object.Layer = Layer.Stone;
        ball.With<Body2D>(body => (body.Mass, body.SpinDrag) = (1, 0.5f)).With<Ele_LittleRock>();
        ball.Put("toys/cannonball").At(0, -0.3f, -0.2f).Turned(180);
        launcher.With<Ele_SpringFire>(made =>
        {
            made.plate = plate.Object.Get<Body2D>();
            made.drag = plate.Object.Get<Ele2_Draggable>();
            made.ball = ball.Object.Get<Body2D>();
            made.coil = toy.Object.Transform.Find("coil");
            // All thirteen dots start at the same point; placing them is left to Ele_SpringFire.
            for (var i = 0; i < 13; i++)
                made.dots.Add(level.Flat("skin/hint/dot", 9).With<SpriteRenderer>(dot => dot.Color = Night).At(0, 0, Marks).Object.Transform);
        });
    }
}
