using Client.Gallery;
using ZodeRivizaze;

namespace Client.Games;

/// <summary>
/// The pieces of the football game, each by itself: somebody who dodges, a ball that hops, walkers, and a crate that flies to where one taps.
/// </summary>
internal sealed class TrainingPage : Page
{
    private static readonly Vector3 Flag = new(0, 0, 6);

    public override string Name => "training";

    public override string About => "a footballer who dodges, a ball that hops from one to the other, and a dog who follows whoever walks where one taps";

    public override Tile Tile => new("Training", "football", "green");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        using var _ = world.Use();
        TimeSet.IsTimeRun = true;
        var eye = world.Create<Camera>("Camera");
        eye.FieldOfView = 49;
        eye.Transform.Position = new(0, 17, -16);
        eye.Transform.Euler = new(46, 0, 0);
        var floor = Camp.Put(world, "grounds/stadium", Vector3.Zero, 0).Add<BoxCollider>();
        floor.Size = new(60, 2, 60);
        floor.Offset = new(0, -1, 0);

        var flag = Camp.Put(world, "toys/flag", Flag);
        var runner = Person<TestPlayer>(world, "footballer", new(-0.5f, 0, -5), 2.6f);
        runner.targetTran = flag.Transform;
        foreach (var place in new[] { new Vector3(0.4f, 0, -0.5f), new(-1, 0, 3) })
        {
            var chaser = Person<TestCatchAI>(world, "rival defender", place);
            chaser.Object.Tag = "Player";
            chaser.targetPlayer = runner;
            runner.testCatchAis.Add(chaser);
        }

        var ball = Camp.Put(world, "toys/match ball", new(-4.6f, 0.3f, 2));
        ball.Add<Body3D>().Kind = BodyKind.Kinematic;
        var hops = world.Create<TestBall>("Hops");
        hops.ball = ball.Transform;
        foreach (var place in new[] { new Vector3(-5, 0, 5), new(-4, 0, -1), new(-5.4f, 0, -4) })
        {
            var mate = Person<TestPlayer>(world, "winger", place);
            mate.isPlay = true;
            hops.testPlayers.Add(mate);
        }

        var area = new WalkArea();
        area.Build([[new(2, -6), new(7, -6), new(7, 7), new(2, 7)]], [[new(3.4f, 0), new(5.6f, 0), new(5.6f, 1), new(3.4f, 1)]], 0.4f);
        Camp.Put(world, "toys/crate", new(4, 0, 0.5f));
        Camp.Put(world, "toys/crate", new(5, 0, 0.5f));
        var walker = Camp.Put(world, "toys/coach", new(4.5f, 0, -3));
        walker.Add<WalkAgent>().Area = area;
        var moves = walker.Add<AIMove>();
        moves._agent = walker.Get<WalkAgent>()!;
        moves.targetPoint = Camp.Put(world, "toys/daisy", new(4.5f, 0, -3)).Transform;
        var dog = Camp.Put(world, "toys/dog", new(6, 0, -5));
        dog.Add<WalkAgent>().Area = area;
        dog.Add<TestNav>().targetTran = walker.Transform;

        var crate = Camp.Put(world, "toys/gift", new(1.6f, 0.5f, -4));
        crate.Transform.LocalScale = new(0.5f);
        crate.Add<BoxCollider>().Offset = new(0, 0.5f, 0);
        crate.Add<Body3D>();
        crate.Add<TestCube>().point = world.Create("Hit").Transform;
    }

    private static T Person<T>(World world, string toy, Vector3 place, float speed = 0.8f) where T : Component
    {
        var made = Camp.Put(world, $"toys/{toy}", place, 0);
        var body = made.Add<Body3D>();
        body.GravityShare = 0;
        body.Drag = 8;
        body.Frozen = Axes.Turn | Axes.MoveY;
        made.Add<BodyMovement>().Init(1, 2, 10, speed);
        made.Add<BlobShadow>();
        return made.Add<T>();
    }

    private static void Try(Stage stage)
    {
        var eye = stage.World.MainCamera!;
        var walker = stage.World.Find<AIMove>()!.Transform;
        var ball = stage.World.Find<TestBall>()!.ball;
        var runner = stage.World.FindAll<TestPlayer>().First(one => !one.isPlay);
        Press(new(4.5f, 0, 4));
        stage.Until(() => walker.Position.Z > 3.5f, 15);
        Press(new(-5, 0, 5));
        stage.Until(() => Vector3.Distance(ball.Position, new(-5, 0, 5)) < 0.5f, 5);
        stage.Until(() => runner.DistanceTarget(Flag) < 1, 20);

        void Press(Vector3 place) => stage.Press(eye.WorldToScreen(place).X, eye.WorldToScreen(place).Y);
    }
}
