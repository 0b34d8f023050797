namespace DuvevorIzozozOV;

/// <summary>
/// What one sees of the board: a hill of cushions, on which node (x, y) lies further up the larger y is. Garlands hang between posts that hold
/// together, and in the end the sun rises.
/// </summary>
public sealed class QuiltHill : Component
{
    /// <summary>Each row lies so much higher than the one before.</summary>
    public const float Rise = 0.36f;

    private const float PostTop = 0.74f, StoneTop = 0.42f;
    private const float PostHeight = 1.3f, PostWidth = 0.22f;
    private const float Patience = 10;

    private static readonly Color Glow = Color.Rgb(0x803A00);

    public PathGrid Grid = null!;

    /// <summary>One for each node, row by row.</summary>
    public Transform[] Patches = [];

    /// <summary>A unit long, from its own place forwards.</summary>
    public SceneObject Garland = null!;

    /// <summary>Shows where a post would help.</summary>
    public Transform Ring = null!;

    /// <summary>Taps there, as long as there is one.</summary>
    public Rectangle? Hand;

    /// <summary>One way to hold the pasture.</summary>
    public int[] Solution = [];

    /// <summary>The first lesson shows it at once.</summary>
    public bool ShowsFirst;

    // The sky, by night and in the morning.
    public SpriteRenderer Morning = null!;
    public Transform Sun = null!;
    public Surroundings Dawn = new();
    public SceneLight Light = null!;

    private readonly Dictionary<int, bool> holders = [];
    private readonly Dictionary<(int, int), SceneObject> garlands = [];
    private readonly List<Transform> trodden = [];
    private float idle;

    public static QuiltHill? Instance => Only<QuiltHill>.Instance;

    private float Cell => Transform.LocalScale.X;

    /// <summary>Where something on the grid is seen.</summary>
    public Vector3 Lift(Vector3 place, float up = 0) => Transform.ToWorld(new Vector3(place.X - (Grid.Columns - 1) / 2f, place.Y * Rise + up, place.Y));

    /// <summary>The middle of the node below a finger. Whoever taps a lantern means it, not what is behind it.</summary>
    public Vector3? PlaceBelow(Camera camera, Vector2 finger)
    {
        foreach (var post in GameMgr.Instance.Posts)
        {
            var foot = camera.WorldToScreen(Lift(PathGrid.PlaceOf(post)));
            var top = camera.WorldToScreen(Lift(PathGrid.PlaceOf(post), PostHeight));
            if (finger.Y > foot.Y && finger.Y < top.Y && MathF.Abs(finger.X - foot.X) < (top.Y - foot.Y) * PostWidth) return PathGrid.PlaceOf(post);
        }

        var sight = camera.ScreenToRay(finger);
        var origin = Transform.ToLocal(sight.Origin);
        var direction = Transform.ToLocal(sight.Origin + sight.Direction) - Transform.ToLocal(sight.Origin);
        // Where height and depth fit together.
        var way = origin + direction * ((origin.Y - Rise * origin.Z) / (Rise * direction.Z - direction.Y));
        var place = new Vector3(MathF.Round(way.X + (Grid.Columns - 1) / 2f), MathF.Round(way.Z), 0);
        return place.X < 0 || place.Y < 0 || place.X >= Grid.Columns || place.Y >= Grid.Rows ? null : place;
    }

    /// <summary>Something stands there now that holds; it gets a garland to each neighbour that does.</summary>
    /// <param name="isPost">Or a stone.</param>
    public void Hold(int index, bool isPost)
    {
        holders[index] = isPost;
        if (isPost) Press(PathGrid.PlaceOf(index));
        var fresh = 0;
        foreach (var other in Neighbours(index))
        {
            // Two stones need none.
            if (!holders.TryGetValue(other, out var isOtherPost) || !isPost && !isOtherPost) continue;
            var from = Lift(PathGrid.PlaceOf(index), isPost ? PostTop : StoneTop);
            var to = Lift(PathGrid.PlaceOf(other), isOtherPost ? PostTop : StoneTop);
            var garland = garlands[Key(index, other)] = World.Instantiate(Garland, from, Rotation.Towards(to - from));
            garland.SetActive(true);
            garland.Transform.LocalScale = new(Cell, Cell, 0.01f);
            garland.Transform.ScaleTo(new Vector3(Cell, Cell, Vector3.Distance(from, to)), 0.3f).Ease(Ease.BackOut).Delay(0.14f + 0.08f * fresh);
            World.Sounds.Play("switch on", 0.4f + 0.15f * fresh++);
        }
    }

    public void Free(int index)
    {
        holders.Remove(index);
        foreach (var other in Neighbours(index))
            if (garlands.Remove(Key(index, other), out var garland)) garland.Destroy();
    }

    /// <summary>Nothing can stand there.</summary>
    public void Refuse(Vector3 place)
    {
        PatchAt(place).Shake(new(0.09f, 0, 0), 0.35f, 12);
        World.Sounds.Play("error", 0.5f);
        // An animal hides the cushion behind it, so this is nearer to the eye.
        if (World.MainCamera is { IsDestroyed: false } eye) FlyingText.Show(World, "No room!", Lift(place) - 5 * eye.Transform.Forward, 0.42f);
    }

    /// <summary>Somebody steps on it.</summary>
    public void Tread(Vector3 place)
    {
        Press(place);
        trodden.Add(PatchAt(place));
        World.Sounds.Play("step grass", 0.5f);
    }

    /// <summary>The last lantern burns; an owl calls.</summary>
    public void HoldBreath()
    {
        GameSigns.HideHint(World, forGood: true);
        Ring.Object.SetActive(false);
        CallLater(() => World.Sounds.Play("owl"), 0.2f);
    }

    public void Decide(Seeker wolf, bool hasWay)
    {
        wolf.Object.GetBelow<Standing>(inactive: true)!.Figure.Feel(hasWay ? Mood.Grin : Mood.Sleepy);
        if (hasWay) World.Sounds.Play("wolf", 0.5f);
    }

    /// <summary>Nobody has come: the night is over.</summary>
    public void Sunrise()
    {
        var night = Light.Surroundings;
        var now = World.Drawing.Surroundings;
        Morning.Object.SetActive(true);
        Morning.Color = Color.White.Fade(0);
        this.Count(0, 1, 1.8f, share =>
        {
            Morning.Color = Color.White.Fade(share);
            now.Shade = Color.Lerp(night.Shade, Dawn.Shade, share);
            now.Bounce = Color.Lerp(night.Bounce, Dawn.Bounce, share);
            now.Sun = Color.Lerp(night.Sun, Dawn.Sun, share);
        });
        Sun.Object.SetActive(true);
        Sun.MoveBy(new(0, 5, 0), 1.4f).Ease(Ease.BackOut);
        foreach (var sheep in World.FindAll<Sleeper>()) sheep.Wake(isGlad: true, World.Dice.Range(0.7f, 1.5f));
        foreach (var lamp in World.FindAll<Lamp>()) lamp.GoOut(0.6f + 0.12f * lamp.Transform.Position.X);
    }

    /// <summary>He stands before her. She wakes up, and one sees the way that was left to him.</summary>
    public void Catch(ObstacleInit wolf, ObstacleInit prey)
    {
        wolf.Get<Seeker>()!.Heading = default;
        wolf.GetBelow<Standing>()!.Figure.Feel(Mood.Grin);
        prey.GetBelow<Sleeper>()!.Wake(isGlad: false, 0.25f);
        World.Sounds.Play("sheep");
        foreach (var (i, patch) in trodden.Index())
            this.Count(0, 1, 0.25f, light =>
            {
                foreach (var look in patch.Object.GetAllBelow<MeshRenderer>()) look.Values.Set("_EmissionColor", Color.Lerp(default, Glow, light));
            }).Delay(0.05f * i);
    }

    protected override void OnCreate() => Only<QuiltHill>.Instance = this;

    /// <summary>Whoever hesitates is shown a place that fits.</summary>
    protected override void OnUpdate()
    {
        if (GameMgr.Instance.HasBegun)
        {
            GameMgr.Instance.CheckWolves();
            return;
        }

        idle = World.Input.IsHeld ? 0 : idle + Clock.Delta;
        var next = ShowsFirst || idle > Patience ? NextPost() : null;
        if (next != null != Ring.Object.IsActive) Ring.Object.SetActive(next != null);
        if (next == null) return;
        Ring.Position = Lift(PathGrid.PlaceOf(next.Value), 0.03f);
        if (Hand == null) return;
        Hand.PutOver(Ring.Position);
        Hand.LocalScale = new(1 + 0.1f * MathF.Sin((float)Clock.Time * 6));
    }

    /// <summary>None for who goes a way of his own.</summary>
    private int? NextPost()
    {
        foreach (var post in GameMgr.Instance.Posts)
            if (!Solution.Contains(post)) return null;
        foreach (var post in Solution)
            if (!GameMgr.Instance.Posts.Contains(post) && Grid.IsWalkable(post)) return post;
        return null;
    }

    private static (int, int) Key(int a, int b) => (Math.Min(a, b), Math.Max(a, b));

    private static IEnumerable<int> Neighbours(int index)
    {
        for (var y = -1; y <= 1; y++)
            for (var x = -1; x <= 1; x++)
                if ((x, y) != (0, 0)) yield return index + x + y * Const.RowGridNum;
    }

    private Transform PatchAt(Vector3 place) => Patches[(int)place.X + (int)place.Y * Grid.Columns];

    private void Press(Vector3 place)
    {
        var patch = PatchAt(place);
        if (patch.Object.Get<Dent>() is var dent && dent != null) dent.Press();
    }
}
