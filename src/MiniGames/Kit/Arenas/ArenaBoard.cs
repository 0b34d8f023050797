namespace Kit;

/// <summary>
/// What stands over a match of many: a tag over everybody, the faces of those who are out of the picture, the three best, and the time.
/// The rules say how many seconds there are, when they pass, and what happens when they are over.
/// </summary>
[Order(600)]
public sealed class ArenaBoard : Component
{
    private const float Top = 118, RowWidth = 134, RowStep = 144, RowHeight = 44;
    private const float FlightTime = 0.7f, FlightHeight = 160, FlyingSize = 110;
    private const int Rows = 3, LastSeconds = 5;

    /// <summary>Between them faces stand at the edge.</summary>
    private static readonly Vector2 Lowest = new(114, 250), Highest = new(626, 1060);

    /// <summary>Seen this far outside the screen, somebody counts as being in it.</summary>
    public float Margin = 20;

    /// <summary>Only the nearest ones have a face at the edge.</summary>
    public int MostAtEdge = 5;

    /// <summary>Round him everybody else is.</summary>
    public Transform? Middle;

    private readonly Dictionary<int, NameInfoUI> mNameInfoBindingDict = [];
    private readonly List<NameInfoUI> tags = [], ranked = [], distant = [];
    private readonly List<RoleInfoItem> rows = [];
    private Widgets widgets = null!;
    private Transform canvas = null!, front = null!;
    private Image? clock;
    private Text? time, last;
    private int shownSeconds = -1;

    /// <summary>On its way to whoever has just won it.</summary>
    private Image? crown;

    private NameInfoUI? crowned;
    private Vector2 crownFrom;
    private float flight = 1;
    private float elapsed;

    /// <summary>Sorted: whoever has most is first, and the player before others who have as much.</summary>
    public IReadOnlyList<NameInfoUI> Ranking => ranked;

    /// <param name="id">By it he is found again.</param>
    /// <param name="portrait">The name of a toy.</param>
    /// <param name="isDyed">It is white, and each has his own colour.</param>
    public NameInfoUI Add(int id, string name, Color color, string portrait, bool isPlayer, bool isDyed = false)
    {
        Remove(id);
        var tag = new NameInfoUI(widgets, canvas, name, color, widgets.Portrait(portrait), isDyed) { IsPlayer = isPlayer };
        tags.Add(tag);
        return mNameInfoBindingDict[id] = tag;
    }

    /// <summary>For a thing: it is not in the ranking, and only its way is told.</summary>
    /// <param name="picture">The name of a picture of the skin.</param>
    public NameInfoUI AddThing(string name, Color color, string picture)
    {
        var tag = new NameInfoUI(widgets, canvas, name, color, widgets.Picture(picture)) { IsThing = true };
        tags.Add(tag);
        return tag;
    }

    /// <summary>Null for somebody who has none.</summary>
    public NameInfoUI? Find(int id) => mNameInfoBindingDict.GetValueOrDefault(id);

    public void Remove(int id)
    {
        if (!mNameInfoBindingDict.Remove(id, out var tag)) return;
        Remove(tag);
        UpdateRankItem();
    }

    public void Remove(NameInfoUI tag)
    {
        tags.Remove(tag);
        tag.Remove();
    }

    /// <summary>Tells the tag of somebody where he is and how much he has.</summary>
    /// <param name="place">In the world; the tag stands above it.</param>
    /// <param name="show">Whether he wears the crown.</param>
    /// <returns>The tag; null for somebody who has none.</returns>
    public NameInfoUI? Update(int id, Vector3 place, int num, bool show)
    {
        if (Find(id) is not { } tag) return null;
        var before = tag.CellNum;
        tag.Place = place;
        tag.CellNum = num;
        tag.IsCrownVisible = show;
        if (before != num) UpdateRankItem();
        return tag;
    }

    /// <summary>Seconds that are left.</summary>
    public int Remaining { get; private set; }

    /// <summary>So long the match will be.</summary>
    public void Begin(int seconds)
    {
        Remaining = seconds;
        elapsed = 0;
        UpdateTimeTxt(seconds);
    }

    /// <summary>For each frame of the match.</summary>
    /// <returns>True in the moment in which the time is over.</returns>
    public bool Count(float seconds)
    {
        elapsed += seconds;
        if (elapsed <= 1) return false;
        elapsed--;
        UpdateTimeTxt(--Remaining);
        return Remaining == 0;
    }

    /// <summary>The last seconds fill the picture, and tick.</summary>
    private void UpdateTimeTxt(int seconds)
    {
        if (seconds == shownSeconds || seconds < 0) return;
        shownSeconds = seconds;
        if (clock == null)
        {
            clock = widgets.Show(front, "pill/dark", "Clock");
            clock.Rectangle.Pin(0, 1).Put(24, -Top, 116, RowHeight);
            time = widgets.PictureLabel(clock.Transform, "", 26);
            last = widgets.PictureLabel(front, "", 110);
            last.Rectangle.Pin(0.5f, 0.5f).Put(0, 250, 300, 150);
        }

        time!.Content = $"{seconds / 60:d2}:{seconds % 60:d2}";
        var isLast = seconds is > 0 and <= LastSeconds;
        last!.Content = isLast ? $"{seconds}" : "";
        if (!isLast) return;
        World.Sounds.Play("count tick");
        last.Transform.LocalScale = new(1.4f);
        last.Transform.ScaleTo(1, 0.25f);
    }

    protected override void OnCreate()
    {
        widgets = new(World.Assets);
        canvas = Widgets.Canvas(World, "Tags", 60).Transform;
        canvas.SetParent(Transform, keepPose: false);
        front = Widgets.Canvas(World, "Ranking", 90).Transform;
        front.SetParent(Transform, keepPose: false);
    }

    protected override void OnLateUpdate()
    {
        if (World.MainCamera is not { IsDestroyed: false } eye) return;
        distant.Clear();
        foreach (var tag in tags)
        {
            var seen = eye.WorldToScreen(tag.Place);
            tag.UpdatePosWhenVisible(new(seen.X, seen.Y));
            var isIn = seen.Z > 0 && seen.X > -Margin && seen.X < 720 + Margin && seen.Y > -Margin && seen.Y < 1280 + Margin;
            if (isIn || tag.IsPlayer) tag.Show(!tag.IsThing, false, Clock.Delta);
            else distant.Add(tag);
        }

        PutAtEdge(eye);
        MoveCrown();
    }

    /// <summary>From the number of one to that of the other, in a high arc, and as large as one likes it.</summary>
    private void MoveCrown()
    {
        NameInfoUI? now = null;
        foreach (var tag in tags)
            if (tag.IsCrownVisible) now = tag;
        if (now != crowned)
        {
            if (crowned is not null && now is { IsPlayer: true })
            {
                flight = 0;
                crownFrom = Vector2.Clamp(crowned.Point, Lowest, Highest);
            }

            crowned = now;
        }

        if (flight >= 1) return;
        if (crown == null)
        {
            crown = widgets.Show(front, widgets.Portrait("crown"), "Crown");
            crown.Rectangle.Put(0, 0, FlyingSize, FlyingSize);
        }

        flight = Math.Min(1, flight + Clock.UnscaledDelta / FlightTime);
        var isFlying = flight < 1 && now is not null;
        crown.Object.SetActive(isFlying);
        if (now is not null) now.IsCrownOnItsWay = isFlying;
        if (!isFlying) return;
        var share = Ease.SineInOut.At(flight);
        var arc = MathF.Sin(flight * MathF.PI);
        crown.Transform.Position = new(Vector2.Lerp(crownFrom, now!.CrownPoint, share) + new Vector2(0, FlightHeight * arc), 0);
        crown.Transform.LocalScale = new(0.7f + arc);
    }

    private void PutAtEdge(Camera eye)
    {
        if (distant.Count == 0) return;
        var middle = Middle != null ? Middle.Position : eye.Transform.Position;
        distant.Sort((a, b) => Vector3.DistanceSquared(a.Place, middle).CompareTo(Vector3.DistanceSquared(b.Place, middle)));
        var center = (Lowest + Highest) / 2;
        for (var i = 0; i < distant.Count; i++)
        {
            var tag = distant[i];
            if (i >= MostAtEdge)
            {
                tag.Show(false, true, Clock.Delta);
                continue;
            }

            var way = eye.Transform.DirectionToLocal(tag.Place - middle);
            var flat = new Vector2(tag.Place.X - middle.X, tag.Place.Z - middle.Z);
            if (eye.IsFlat) flat = new(way.X, way.Y);
            if (flat == Vector2.Zero) flat = Vector2.UnitY;
            var room = (Highest - Lowest) / 2;
            var point = center + flat * Math.Min(room.X / Math.Max(MathF.Abs(flat.X), 0.001f), room.Y / Math.Max(MathF.Abs(flat.Y), 0.001f));
            // Faces don't cover each other.
            for (var k = 0; k < i; k++)
                if (Vector2.Abs(distant[k].Point - point) is { X: < 110, Y: < 66 }) point.Y = distant[k].Point.Y + (point.Y > center.Y ? -68 : 68);
            tag.UpdatePosWhenInvisible(MathF.Atan2(flat.Y, flat.X) * 180 / MathF.PI, point);
            tag.Show(true, true, Clock.Delta);
        }
    }

    /// <summary>The three best; whoever is not among them has the last row for himself.</summary>
    public void UpdateRankItem()
    {
        ranked.Clear();
        foreach (var tag in mNameInfoBindingDict.Values) ranked.Add(tag);
        ranked.Sort(static (a, b) => a.CellNum != b.CellNum ? b.CellNum.CompareTo(a.CellNum) : b.IsPlayer.CompareTo(a.IsPlayer));
        var own = ranked.FindIndex(static tag => tag.IsPlayer);
        for (var i = 0; i < Rows; i++)
        {
            if (rows.Count <= i) rows.Add(new(widgets, front, new(150 + i * RowStep, -Top, RowWidth, RowHeight)));
            var place = i == Rows - 1 && own >= Rows ? own : i;
            rows[i].UpdateByInfoItem(place + 1, place < ranked.Count ? ranked[place] : null);
        }
    }
}
