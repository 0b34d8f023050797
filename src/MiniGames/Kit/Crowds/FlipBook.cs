namespace Kit;

/// <summary>
/// A toy that was photographed in motion: each moment is one finished mesh, shared by all who look like it. Made when first needed.
/// </summary>
public sealed class FlipPictures : Asset
{
    private const int FramesASecond = 24;

    /// <summary>With all its parts.</summary>
    public SceneObject Toy = null!;

    public List<Clip> Motions = [];

    [NotStored] private readonly Dictionary<string, Mesh[]> ready = [];

    /// <returns>Nothing for motions that it doesn't know.</returns>
    public (Mesh[] Frames, float Seconds)? Of(string motion)
    {
        var clip = Motions.Find(clip => clip.Name == motion);
        if (clip == null) return null;
        if (!ready.TryGetValue(motion, out var frames)) ready[motion] = frames = Take(clip);
        return (frames, clip.Length);
    }

    private Mesh[] Take(Clip clip)
    {
        // "sad" and its like also change the face.
        var (toy, mood) = (Toy.Copy(), Enum.TryParse<Mood>(clip.Name, true, out var named) ? named : Mood.Usual);
        var frames = new Mesh[Math.Max(1, (int)MathF.Round(clip.Length * FramesASecond))];
        for (var i = 0; i < frames.Length; i++)
        {
            clip.Sample(toy, clip.Length * i / frames.Length);
            frames[i] = Melt(toy, mood);
        }

        return frames;
    }

    /// <summary>All solid parts as they stand now, in one.</summary>
    private static Mesh Melt(SceneObject toy, Mood mood)
    {
        var melted = new Mesh { Name = toy.Name };
        foreach (var part in toy.GetAllBelow<MeshRenderer>(true))
        {
            var mesh = part.Mesh;
            if (mesh == null) continue;
            var face = mesh.Moods?[mood];
            Append(mesh, face == null ? mesh.Part(0).Count : mesh.Moods!.Start, part.Transform.Matrix);
            if (face != null) Append(face, face.Triangles.Count, mesh.Moods!.Place * part.Transform.Matrix);
        }

        return melted;

        void Append(Mesh mesh, int count, Matrix4x4 place)
        {
            var first = melted.Positions.Count;
            foreach (var corner in mesh.Positions) melted.Positions.Add(Vector3.Transform(corner, place));
            foreach (var normal in mesh.Normals) melted.Normals.Add(Vector3.Normalize(Vector3.TransformNormal(normal, place)));
            melted.Colors.AddRange(mesh.Colors);
            for (var i = 0; i < count; i++) melted.Triangles.Add(first + mesh.Triangles[i]);
        }
    }
}

/// <summary>
/// People who move without moving parts, as in a flip book: one draw call each, whatever they do. For crowds that are seen from near.
/// </summary>
public sealed class FlipBook : Component
{
    public FlipPictures Pictures = null!;

    /// <summary>What it does until it is told something else.</summary>
    public string First = "";

    private Mesh[] frames = [];
    private float seconds, time;
    private string playing = "";

    /// <param name="from">0 to 1: so far into the motion, so that nobody keeps in step.</param>
    public void Play(string motion, float from = 0)
    {
        if (motion == playing || Pictures.Of(motion) is not var (next, length)) return;
        playing = motion;
        frames = next;
        seconds = length;
        time = from * length;
        Show();
    }

    protected override void OnStart()
    {
        if (playing == "") Play(First, World.Dice.Value);
    }

    protected override void OnUpdate()
    {
        if (frames.Length == 0) return;
        time = (time + Clock.Delta) % seconds;
        Show();
    }

    private void Show() => Get<MeshRenderer>()!.Mesh = frames[Math.Min((int)(time / seconds * frames.Length), frames.Length - 1)];
}
