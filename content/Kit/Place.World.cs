namespace Content;

public sealed partial class Place
{
    /// <summary>Looks along z, from a height that suits toys.</summary>
    /// <param name="down">Degrees.</param>
    public Place Camera(float y = 5, float z = -15, float down = 12)
    {
        var camera = Group("Camera").At(0, y, z).Turned(0, down).With<Camera>(camera => camera.FieldOfView = 34);
        return camera.With<SoundListener>();
    }

    /// <summary>Ground, light, sky and fog of "dawn", "day", "desert", "dusk", "night" or "snow". Things can fall on it.</summary>
    public Place Ground(string mood = "day") => Put($"grounds/{mood}").With<BoxCollider>(box => (box.Size, box.Offset) = (new(120, 2, 120), new(0, -1, 0)));

    public Place Toy(string name)
    {
        var toy = Put($"toys/{name}");
        var (low, high) = toy.Extent();
        return toy.With<BlobShadow>(spot => spot.Radius = Math.Max(high.X - low.X, high.Z - low.Z) * 0.55f);
    }

    /// <summary>A mesh that the scene makes itself.</summary>
    public Place Shape(Mesh mesh) => Group(mesh.Name).With<MeshRenderer>(shown => (shown.Mesh, shown.Material) = (mesh, art.Get<Material>("materials/lit")));

    /// <summary>For what plays its motions by itself.</summary>
    public Clip MotionOf(string name) => art.Get<Clip>($"motions/{name}");

    /// <summary>Moves like "run" or "wave"; see motions/.</summary>
    public Place Plays(string motion) => With<ClipPlayer>(player => player.Clip = art.Get<Clip>($"motions/{motion}"));

    /// <summary>Others cannot pass through it, but it stays where it is.</summary>
    public Place Solid()
    {
        var (low, high) = Extent();
        return With<BoxCollider>(box => (box.Size, box.Offset) = (high - low, (low + high) / 2));
    }

    /// <summary>It falls, and can be pushed.</summary>
    public Place Body(float mass = 1) => Solid().With<Body3D>(body => body.Mass = mass);

    /// <summary>The same for what is round.</summary>
    public Place Ball(float mass = 1)
    {
        var (low, high) = Extent();
        return With<SphereCollider>(ball => (ball.Radius, ball.Offset) = ((high.Y - low.Y) / 2, (low + high) / 2)).With<Body3D>(body => body.Mass = mass);
    }

    /// <summary>A place that notices what enters it; see <see cref="Does"/>.</summary>
    public Place Trigger(float width, float height, float depth) =>
        Group("Trigger").With<BoxCollider>(box => (box.Size, box.IsTrigger) = (new(width, height, depth), true)).With<TriggerEvents>();

    /// <summary>An effect that waits for "Play"; see effects/.</summary>
    public Place Burst(string effect)
    {
        var burst = Put($"effects/{effect}");
        foreach (var emitter in burst.Object.GetAllBelow<Emitter>(true)) (emitter.PlaysWhenEnabled, emitter.End) = (false, EmitterEnd.Stay);
        return burst;
    }

    /// <summary>A sound that waits for "Play".</summary>
    public Place Sound(string name) => Group(name).With<SoundSource>(source => (source.Sound, source.PlaysWhenEnabled) = (SoundOf(name), false));

    /// <summary>For what plays its sounds by itself.</summary>
    public Sound SoundOf(string name) => art.Get<Sound>($"sounds/{name}");

    /// <summary>Music from the start on.</summary>
    public Place Song(string name) => Group(name).Sings(name);

    /// <summary>The same from the thing itself.</summary>
    public Place Sings(string song) => With<SoundSource>(source => (source.Sound, source.Loops) = (art.Get<Sound>($"songs/{song}"), true));

    /// <summary>The box round all its meshes, in its own space.</summary>
    private (Vector3 Low, Vector3 High) Extent()
    {
        var bounds = new Bounds();
        foreach (var part in Object.GetAllBelow<MeshRenderer>(true))
            bounds = bounds.With(part.LocalBounds.Transform(part.Transform.Matrix * Object.Transform.InverseMatrix));
        return (bounds.Min, bounds.Max);
    }
}
