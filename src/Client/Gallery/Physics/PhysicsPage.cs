/*
 * Sets up camera, hand, score and yard, and plays the yard by itself as a test. The toys, the hand
 * and the score find each other through the world, so Build only has to create them. Try drags the
 * bowling ball about until three toys are broken, and throws an exception if twelve rounds do not
 * suffice.
 */
namespace Client.Gallery;

/// <summary>A yard full of toys to throw, hang up and smash.</summary>
internal sealed class PhysicsPage : Page
{
    public override string Name => "physics";

    public override string About => "toys to throw, hang up, pull and smash";

    public override Tile Tile => new("Tumble Yard", "wrecking ball", "red");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.FieldOfView = 34;
        camera.Transform.Position = new(0, 7.4f, -24.5f);
        camera.Transform.Euler = new(3.5f, 0, 0);
        world.Create<PhysicsHand>("Hand");
        world.Create<PhysicsScore>("Score");
        // The score counts the breakable toys in its OnStart, so the yard must be stocked by then.
        PhysicsYard.Build(world);
    }

    /// <summary>Takes the heavy ball and throws it into the crates until something is broken.</summary>
    private static void Try(Stage stage)
    {
        var score = stage.World.Find<PhysicsScore>()!;
        stage.Seconds(1.5f);
        for (var i = 0; i < 12 && score.Smashed < 3; i++)
        {
            var ball = stage.Find("bowling ball").Transform;
            // A slow drag up to the left gains room for the swing; the quick one below hurls the
            // ball at the crates on the right. Its position is read anew for each, as it moves in
            // between.
            stage.Drag(OnScreen(ball.Position), OnScreen(new(-2.6f, 5.5f, 0)), 0.6f);
            stage.Seconds(0.3f);
            stage.Drag(OnScreen(ball.Position), OnScreen(new(2.8f, 1.2f, 0)), 0.16f);
            stage.Seconds(2);
        }

        if (score.Smashed < 3) throw new InvalidOperationException($"Only {score.Smashed} toys are broken.");

        Vector2 OnScreen(Vector3 place)
        {
            var point = stage.World.MainCamera!.WorldToScreen(place + new Vector3(0, 0.3f, 0));
            return new(point.X, point.Y);
        }
    }
}
