/*
 * Compares the engine's physics with the bare libraries by stepping like scenes: 1,000 boxes in
 * 3D, the same with triggers among them, and 500 circles in 2D. MakeBoxes and MakeBareBoxes both
 * take their positions from Places, so both sides start with the same grid on the same floor.
 * Bodies are kept from sleeping, as resting ones could otherwise drop out of the work being timed.
 * MakeBareBoxes also serves as the yardstick for the figures.
 */
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using World = Engine.World;

namespace Bench;

[Area("physics")]
public static class PhysicsBench
{
    private const int Side = 10;
    private const float Step = 0.02f;

    public static IEnumerable<Measure> Boxes()
    {
        var plain = MakeBoxes();
        var watched = MakeBoxes();
        for (var i = 0; i < 300; i++)
        {
            var trigger = watched.Create($"Trigger {i}").Add<BoxCollider>();
            trigger.IsTrigger = true;
            // Three layers of 100 at heights 0.5, 3.5 and 6.5, on spots where boxes start: number
            // 215 lies at (7.5, 6.5, 1.5).
            trigger.Transform.Position = new(i % Side * 1.5f, 0.5f + i / (Side * Side) * 3, i / Side % Side * 1.5f);
        }

        var bare = MakeBareBoxes();
        yield return new("1,000 boxes kept awake", () => plain.Step(Step), "the library alone", () => bare.Step(Step, false), 1.3);
        yield return new("the same among 300 triggers", () => watched.Step(Step), "without triggers", () => plain.Step(Step), 1.1);
    }

    public static IEnumerable<Measure> Circles()
    {
        var world = new World();
        var bare = new nkast.Aether.Physics2D.Dynamics.World(new nkast.Aether.Physics2D.Common.Vector2(0, -9.81f));
        var ground = world.Create("Ground").Add<BoxCollider2D>();
        ground.Size = new(100, 1);
        ground.Transform.Position = new(0, -0.5f, 0);
        bare.CreateRectangle(100, 1, 1, new(0, -0.5f));
        for (var i = 0; i < 500; i++)
        {
            // Ten rows of 50, x from -25 to 24: with a radius of 0.5 neighbours just touch, and
            // the lowest row rests on the ground's top at height 0.
            var place = new Vector3(i % 50 - 25, 0.5f + i / 50, 0);
            var ball = world.Create("Ball", null, typeof(CircleCollider2D)).Add<Body2D>();
            ball.CanSleep = false;
            ball.Transform.Position = place;
            var other = bare.CreateCircle(0.5f, 1, new(place.X, place.Y), nkast.Aether.Physics2D.Dynamics.BodyType.Dynamic);
            other.SleepingAllowed = false;
        }

        yield return new("500 circles kept awake in 2D", () => world.Step(Step), "the library alone", () => bare.Step(Step), 1.5);
    }

    private static IEnumerable<Vector3> Places()
    {
        // Ten layers of 100, 1.5 apart sideways and 1 apart upwards, so unit boxes start as
        // separate columns: number 123 is at (4.5, 1.5, 3).
        for (var i = 0; i < Side * Side * Side; i++) yield return new(i % Side * 1.5f, 0.5f + i / (Side * Side), i / Side % Side * 1.5f);
    }

    private static World MakeBoxes()
    {
        var world = new World();
        var floor = world.Create("Floor").Add<BoxCollider>();
        floor.Size = new(100, 1, 100);
        floor.Transform.Position = new(0, -0.5f, 0);
        foreach (var place in Places())
        {
            var box = world.Create("Box", null, typeof(BoxCollider)).Add<Body3D>();
            box.CanSleep = false;
            box.Transform.Position = place;
        }

        return world;
    }

    internal static Jitter2.World MakeBareBoxes(int count = Side * Side * Side)
    {
        var world = new Jitter2.World { SubstepCount = 4, SolverIterations = (6, 4), SolveMode = SolveMode.Deterministic, AllowDeactivation = false };
        var floor = world.CreateRigidBody();
        floor.AddShape(new BoxShape(100, 1, 100));
        floor.Position = new JVector(0, -0.5f, 0);
        floor.MotionType = MotionType.Static;
        // Places yields the bottom layer first, so a count of 100 gives one layer lying on the
        // floor; above 1,000 there are no more places.
        foreach (var place in Places().Take(count))
        {
            var box = world.CreateRigidBody();
            box.AddShape(new BoxShape(1));
            box.Position = place;
        }

        return world;
    }
}
