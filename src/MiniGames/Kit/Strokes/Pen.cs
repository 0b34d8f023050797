namespace Kit;

/// <summary>
/// Draws a line below a finger: smooth, up to the finger, and never through what is in its way. It draws on the x and y of its object, so a pen
/// that lies draws on the floor. <see cref="Strokes"/> makes something of the line. A pen that is switched off leaves the finger to
/// whoever calls <see cref="Begin"/>, <see cref="Draw(Vector2)"/> and <see cref="End"/>.
/// </summary>
public sealed class Pen : Component
{
    /// <summary>Stays between the line and what it slides along.</summary>
    private const float Gap = 0.01f;

    /// <summary>Whatever is nearer to the line than this touches it, and in 3D a line that touches something passes into it.</summary>
    private const float LeastGap = Gap / 20;

    private static readonly Color Red = Color.Rgb(0xE8473F);

    public float Width = 0.3f;

    /// <summary>How far the finger goes from one point of the line to the next.</summary>
    public float LeastStep = 0.1f;

    /// <summary>How long a line can become.</summary>
    public float Ink = float.PositiveInfinity;

    public InkEnd InkEnd;

    /// <summary>Shows how much ink is left.</summary>
    public GoalBar? Bar;

    /// <summary>Only from the first touch to the finger, such as a cut.</summary>
    public bool IsStraight;

    /// <summary>A bit for each layer that no line can pass.</summary>
    public int Blocks;

    /// <summary>What stands in the way are things of 3D physics.</summary>
    public bool Is3D;

    /// <summary>Those along which the tip goes on; at the others it stops.</summary>
    public int Slides;

    /// <summary>Once it was stopped the finger must come back so near to the tip; 0 ends the line there.</summary>
    public float Return = float.PositiveInfinity;

    /// <summary>The finger may also come back beyond what has stopped the line: it goes on there.</summary>
    public bool Leaps;

    /// <summary>Its strokes show the line. It lies where the pen does.</summary>
    public SceneObject? Line;

    /// <summary>Goes where one draws, and back.</summary>
    public Transform? Pencil;

    /// <summary>Plays as long as one draws.</summary>
    public SoundSource? Sound;

    /// <summary>The main one otherwise.</summary>
    public Camera? Camera;

    /// <summary>Every line begins here, wherever the finger comes down.</summary>
    [NotStored] public Vector2? Start;

    /// <summary>What can be passed although its layer cannot.</summary>
    [NotStored] public Predicate<Collider>? Passes;

    private readonly List<RayHit> hits = [];
    private readonly List<Collider> below = [];
    private List<Vector3> points = [];
    private LineRenderer? warning;
    private Vector3 away;
    private Vector2 last;
    private bool isHeld;

    /// <summary>A finger is down; there is no point yet, and another <see cref="Line"/> can be chosen.</summary>
    public event Action? Began;

    public event Action? Drawn;

    /// <summary>The finger is up again. A tap has made one point; a line has none that was wiped away since the system took the finger.</summary>
    public event Action? Done;

    public bool IsDrawing { get; private set; }

    /// <summary>The finger is where the line cannot follow.</summary>
    public bool IsStopped { get; private set; }

    /// <summary>Where the finger was, as far as the line could follow.</summary>
    public Stroke Stroke { get; } = new();

    public Vector2 Tip => Stroke.Points[^1];

    /// <summary>Where the line would go if nothing were in its way.</summary>
    public Vector2 Finger { get; private set; }

    /// <summary>The line as one sees it, in the x and y of this object.</summary>
    public IReadOnlyList<Vector3> Points => points;

    private PhysicsSpace Space => Is3D ? World.Physics3D : World.Physics2D;

    /// <summary>Whether a finger is on nothing. So near to a thing that the line has no room yet, it begins as soon as it has.</summary>
    public bool IsFree(Vector2 finger) => IsFreeAt(PlaceOf(finger), Gap);

    public void Begin(Vector2 finger)
    {
        // The line before keeps its own.
        points = [];
        Clear();
        IsDrawing = true;
        if (Start is { } start) Stroke.Lead(start);
        Began.Tell();
        if (Line != null)
            foreach (var part in Line.GetAllBelow<LineRenderer>(true)) part.Points = points;
        if (Pencil != null) away = Pencil.Position;
        if (Sound != null) Sound.Play();
        Draw(finger);
    }

    /// <summary>Follows the finger all the way that it has gone since the frame before.</summary>
    public void Draw(Input input)
    {
        // A finger that goes up may have moved on in that same frame.
        if (!IsDrawing || !input.IsHeld && input.Position == last) return;
        foreach (var place in input.Way[..Math.Max(0, input.Way.Length - 1)]) Follow(place);
        Draw(input.Position);
    }

    public void Draw(Vector2 finger)
    {
        if (!IsDrawing || !Follow(finger)) return;
        Show();
        Drawn.Tell();
    }

    private bool Follow(Vector2 finger)
    {
        last = finger;
        var before = Finger;
        var wanted = PlaceOf(finger);
        Finger = wanted;
        if (Stroke.Points.Count == 0 && !IsFreeAt(wanted)) return false;
        var tip = Stroke.Points.Count == 0 ? wanted : Reach(IsStraight ? Stroke.Points[0] : Tip, before, wanted);
        IsStopped = Vector2.Distance(tip, wanted) > 2 * Gap;
        Stroke.Lead(tip);
        return true;
    }

    public void End()
    {
        if (!IsDrawing) return;
        PutAway();
        // Nobody meant to end it there, so it counts for nothing and one draws anew.
        if (World.Input.WasTaken) Clear();
        Done.Tell();
    }

    /// <summary>Wipes the line away, also one that is being drawn.</summary>
    public void Clear()
    {
        if (IsDrawing) PutAway();
        Stroke.LeastStep = IsStraight ? float.PositiveInfinity : LeastStep;
        Stroke.Ink = Ink;
        Stroke.InkEnd = InkEnd;
        Stroke.Clear();
        points.Clear();
        if (Bar != null) Bar.Value = 1;
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position)) Begin(input.Position);
        else if (input.IsHeld || input.WentUp) Draw(input);
        // Whoever was hidden did not see the finger go.
        if (!input.IsHeld) End();
    }

    protected override void OnDestroy() => IsDrawing = false;

    /// <summary>Below the finger, as seen from here.</summary>
    private Vector2 PlaceOf(Vector2 finger)
    {
        var sight = (Camera != null ? Camera : World.MainCamera!).ScreenToRay(finger);
        var ahead = Vector3.Dot(Transform.Forward, sight.Direction);
        var distance = ahead == 0 ? 0 : Vector3.Dot(Transform.Forward, Transform.Position - sight.Origin) / ahead;
        return Transform.ToLocal(sight.Origin + sight.Direction * distance).AsVector2();
    }

    private bool IsFreeAt(Vector2 place) => IsFreeAt(place, Width / 2 + LeastGap);

    private bool IsFreeAt(Vector2 place, float radius)
    {
        Space.OverlapAll(Probe.Ball(radius), Transform.ToWorld(new(place, 0)), Blocks, into: below);
        return below.TrueForAll(CanPass);
    }

    private bool CanPass(Collider thing) => Passes?.Invoke(thing) == true;

    /// <summary>Where the finger has been near enough to the tip, and free.</summary>
    private Vector2? Beyond(Vector2 tip, Vector2 before, Vector2 finger)
    {
        const int Looks = 8;
        for (var i = 1; i <= Looks; i++)
        {
            var place = Vector2.Lerp(before, finger, i / (float)Looks);
            if (Vector2.Distance(tip, place) <= Return && IsFreeAt(place)) return place;
        }

        return null;
    }

    /// <summary>As near to the finger as the line can come from its tip.</summary>
    /// <param name="before">Where the finger was last.</param>
    private Vector2 Reach(Vector2 tip, Vector2 before, Vector2 finger)
    {
        if (isHeld && Leaps && Beyond(tip, before, finger) is { } place)
        {
            tip = place;
            isHeld = false;
        }

        if (isHeld && Vector2.Distance(tip, finger) > Return) return tip;
        isHeld = false;
        // Along one thing, then along the next, and no farther than into the corner between them.
        for (var turns = 3; turns > 0 && !isHeld && tip != finger; turns--)
        {
            var way = finger - tip;
            if (Meet(tip, way) is not { } hit) return IsFreeAt(finger) ? finger : tip;
            isHeld = (Slides & 1 << hit.Object.Layer) == 0;
            if (hit.Normal == default) break;
            var normal = Vector2.Normalize(Transform.DirectionToLocal(hit.Normal).AsVector2());
            var touch = tip + Vector2.Normalize(way) * hit.Distance;
            // The next thing may be near: both get their share of the room between them.
            var room = Meet(touch, normal * 2 * Gap, hit.Collider)?.Distance / 2 ?? Gap;
            if (!IsFreeAt(touch + normal * room)) break;
            tip = touch + normal * room;
            finger -= normal * Vector2.Dot(finger - tip, normal);
        }

        return tip;
    }

    private RayHit? Meet(Vector2 from, Vector2 way, Collider? except = null)
    {
        Space.SweepAll(Probe.Ball(Width / 2), Transform.ToWorld(new(from, 0)), Transform.DirectionToWorld(new(way, 0)), way.Length(), Blocks, into: hits);
        foreach (var hit in hits)
            if (hit.Collider != except && !CanPass(hit.Collider)) return hit;
        return null;
    }

    private void Show()
    {
        points.Clear();
        foreach (var point in Stroke.Points) points.Add(new(point, 0));
        var tip = points[^1];
        // Also a tap is seen.
        if (points.Count == 1) points.Add(tip + new Vector3(Gap, 0, 0));
        Strokes.Round(points, LeastStep);
        if (Bar != null) Bar.Value = Stroke.InkLeft;
        if (Pencil != null) Pencil.Position = Transform.ToWorld(tip with { Z = Transform.ToLocal(away).Z });
        Warn(tip, new Vector3(Finger, 0) - tip);
    }

    /// <summary>A red end that points to where the line cannot go.</summary>
    private void Warn(Vector3 tip, Vector3 missing)
    {
        if (warning == null)
        {
            if (!IsStopped) return;
            warning = World.Create<LineRenderer>("Stopped", Transform);
            warning.IsInWorld = false;
            warning.Order = 24;
            warning.Look.Color = Red;
            warning.Look.Width = Width;
        }

        warning.Object.SetActive(IsStopped);
        if (IsStopped) warning.Points = [tip, tip + Vector3.Normalize(missing) * MathF.Min(missing.Length(), Width / 2)];
    }

    private void PutAway()
    {
        IsDrawing = false;
        IsStopped = false;
        isHeld = false;
        if (warning != null) warning.Object.SetActive(false);
        if (Pencil != null) Pencil.Position = away;
        if (Sound != null) Sound.Stop();
    }
}
