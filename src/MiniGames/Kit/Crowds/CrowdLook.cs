namespace Kit;

/// <summary>
/// What one of a crowd looks like: one of several people by chance, a little larger or smaller than the next, and with legs that run.
/// All of them are in one piece; clips say which leg is ahead.
/// </summary>
public sealed class CrowdLook : Component
{
    private const int Poses = 3;

    /// <summary>Whoever comes, or becomes somebody else, pops up.</summary>
    private const float Small = 0.55f, PopTime = 0.28f;

    /// <summary>Three for each look: at rest, with the left leg ahead, with the right one.</summary>
    public List<Mesh> Meshes = [];

    public MeshRenderer Shown = null!;

    /// <summary>The same people with arms and faces that move, one for each look: for moments when the camera is near.</summary>
    public List<SceneObject> Fine = [];

    /// <summary>How much larger than usual the tallest are.</summary>
    public float Spread = 0.07f;

    private int look, pose;
    private float step;
    private SceneObject? fine;

    /// <summary>Below 0 the left leg is ahead, above 0 the right one; 0 stands.</summary>
    public float Step
    {
        get => step;
        set
        {
            step = value;
            var next = MathF.Abs(value) < 0.05f ? 0 : value < 0 ? 1 : 2;
            if (next == pose) return;
            pose = next;
            Show();
        }
    }

    /// <summary>Takes the place of the simple figure until <see cref="Fold"/>.</summary>
    public SceneObject? Unfold(Clip motion)
    {
        if (look >= Fine.Count) return null;
        if (fine == null) fine = World.Instantiate(Fine[look], Transform);
        var player = fine.GetOrAdd<ClipPlayer>();
        player.Play(motion);
        // Not all in step.
        player.Time = World.Dice.Value * motion.Length;
        Shown.Enabled = false;
        return fine;
    }

    public void Fold()
    {
        if (fine == null) return;
        fine.Destroy();
        fine = null;
        Shown.Enabled = true;
    }

    protected override void OnCreate()
    {
        look = World.Dice.Range(0, Meshes.Count / Poses);
        var size = Transform.LocalScale * (1 + (World.Dice.Value * 2 - 1) * Spread);
        Transform.LocalScale = size * Small;
        Transform.ScaleTo(size, PopTime).Ease(Ease.BackOut).Delay(World.Dice.Value * PopTime / 2);
        Show();
    }

    private void Show()
    {
        if (Shown != null) Shown.Mesh = Meshes[look * Poses + pose];
    }
}
