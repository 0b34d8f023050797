using System.Collections;

namespace SheepHoming;

/// <summary>An evening on the hill: a loop is drawn, becomes a rope, and comes home with whoever is inside.</summary>
public sealed class SheepHomingLevel : ComponentSingleton<SheepHomingLevel>
{
    /// <summary>Layers: what no line can cross, those that a rope takes along, and those it slips below.</summary>
    public const int NoLine = 12, Herd = 13, Outside = 14, Ground = 15;

    /// <summary>A touch shorter than that was none.</summary>
    private const float LeastStroke = 1;

    private const float RopeHeight = 0.16f, Link = 0.17f;
    private const int MostParticles = 190;

    /// <summary>So near to where it began a line is a ring.</summary>
    private const float RingGap = 1.2f, Beside = 0.7f;

    /// <summary>Units a second that each drum winds, and how short the rope can get.</summary>
    private const float Haul = 2.6f, HaulTime = 2.4f, LeastRope = 4.2f;

    /// <summary>Who is so near to the door goes in, when the rope has come home as well.</summary>
    private const float HomeReach = 2, RopeAtHome = 8;

    /// <summary>So much longer than it should be the rope hangs somewhere; after some time everybody has seen it.</summary>
    private const float Taut = 1.12f, Patience = 1.4f;

    private const float HomecomingTime = 0.28f;

    /// <summary>Before his door the shepherd meets the flock, and us.</summary>
    private static readonly Vector3 Meeting = new(1.1f, 0, -0.2f);

    private const float MeetingTime = 1, Nearness = 1.45f;

    /// <summary>From the middle of an animal to the rope that touches it.</summary>
    private const float TouchReach = 0.6f;

    /// <summary>Until one believes that the rope is empty.</summary>
    private const float EmptyTime = 0.9f;

    private static readonly Color Ink = Color.Rgb(0x3A2A63), Red = Color.Rgb(0xE8473F);

    public Pen Pen = null!;

    /// <summary>Where the ends of the rope are wound, the left one first.</summary>
    public Transform[] Drums = [];

    public Transform Door = null!;
    public ParticleRope Rope = null!;
    public SceneObject laoTou = null!;

    /// <summary>The ten seconds.</summary>
    public GoalBar Time = null!;

    /// <summary>The rope also takes along whom it touches on its way home.</summary>
    public bool CatchesByTouch;

    private readonly List<Vector2> loop = [];
    private readonly List<Animals> caught = [];
    private float speed, hanging, whole;
    private int home;

    /// <summary>Whoever the rope touches now is too late.</summary>
    private bool isClosed;

    [Stored] private float left = 10;

    /// <summary>Seconds that are left; they are counted as soon as the rope lies.</summary>
    public int totalTime
    {
        get => (int)MathF.Ceiling(left);
        set => left = value;
    }

    public List<Animals> Animals { get; } = [];

    /// <summary>How many sheep there are.</summary>
    [field: NotStored] public int TotalNum { get; set; }

    /// <summary>The rope lies.</summary>
    public bool IsHauling { get; private set; }

    /// <summary>The rope hangs on something.</summary>
    public bool IsStuck { get; private set; }

    private static SheepHomingEnter Game => SheepHomingEnter.Instance;

    /// <summary>It has been shown how it ended.</summary>
    public bool GameEnd { get; private set; }

    /// <summary>How it looks when it is lost.</summary>
    public void Fail() => ShowEnd("Failed", "sad", Mood.Sad);

    /// <summary>And when all are home.</summary>
    public void Succeed() => ShowEnd("Succeed", "cheer", Mood.Grin);

    /// <summary>From now on time runs out.</summary>
    public void DeleteTime() => whole = left;

    /// <summary>Whoever stands inside goes with the rope. Nobody there: the level is lost.</summary>
    public void GetRangeObj(Vector2[] points)
    {
        foreach (var animal in Animals)
        {
            if (Maths.IsInside(animal.Place, points)) Catch(animal);
            else if (!CatchesByTouch) animal.Leave();
        }

        if (caught.Count == 0) CallLater(Game.Fail, EmptyTime);
    }

    /// <summary>Counts who has come home: all sheep must.</summary>
    public void EndGetRangeObj()
    {
        if (home < TotalNum) Game.Fail();
        else Game.Finish();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (a, b) in new[] { (0, NoLine), (0, Outside), (Herd, Ground), (Herd, NoLine), (Herd, Outside), (Outside, Ground), (Outside, NoLine),
            (Outside, Outside) })
            World.Layers.SetTouch(a, b, false);
    }

    protected override void OnStart()
    {
        Pen.Began += () => GameSigns.HideHint(World);
        Pen.Drawn += Look;
        Pen.Done += Lay;
    }

    protected override void OnUpdate()
    {
        // From the door on nobody is late.
        if (whole == 0 || GameEnd || isClosed) return;
        left -= Clock.Delta;
        Time.Value = Math.Max(0, left / whole);
        if (left <= 0) Game.Fail();
    }

    protected override void OnFixedUpdate()
    {
        if (!IsHauling || IsStuck) return;
        if (CatchesByTouch && !isClosed) CatchTouched();
        var isTaut = Rope.CurrentLength > Rope.Length * Taut;
        hanging = isTaut ? hanging + Clock.FixedStep : 0;
        // Wool is heavy: the more of it is in the loop, the slower it comes.
        Rope.Length = Math.Max(LeastRope, Rope.Length - speed * Clock.FixedStep * (isTaut ? 0.1f : 1));
    }

    protected override void OnDestroy() => EventManager.DispatchEvent("LevelEnd");

    private void ShowEnd(string name, string motion, Mood mood)
    {
        if (GameEnd) return;
        GameEnd = true;
        IsHauling = false;
        EventManager.DispatchEvent(name);
        laoTou.Get<ClipPlayer>()!.Play(motion, 0.2f);
        laoTou.Feel(mood);
    }

    /// <summary>Those who are inside already smile, and a line round a wolf is red.</summary>
    private void Look()
    {
        Close();
        var hasWolf = false;
        foreach (var animal in Animals)
        {
            var comesAlong = Maths.IsInside(animal.Place, loop) || CatchesByTouch && loop.Exists(point => IsTouching(point, animal.Place));
            animal.Watch(comesAlong);
            hasWolf |= comesAlong && animal.AnimalsType == AnimalsType.Lang;
        }

        foreach (var part in Pen.Line!.GetAllBelow<LineRenderer>()) part.Look.Color = hasWolf ? Red : Ink;
    }

    /// <summary>From the drum beside which the line began, along it, to the other one. A ring opens towards the door, or the rope would cross itself.</summary>
    private void Close()
    {
        loop.Clear();
        var points = Pen.Stroke.Points;
        var first = points[0].X <= points[^1].X ? 0 : 1;
        if ((Strokes.Ring(points, RingGap) ?? Overlap(points)) is { } ring)
        {
            var door = Flat(Door) - Flat(Pen.Transform);
            var opening = ring.IndexOf(ring.MinBy(point => Vector2.DistanceSquared(point, door)));
            points = [.. ring.Skip(opening), .. ring.Take(opening)];
            first = IsLeftTurn(points) ? 0 : 1;
        }

        loop.Add(Flat(Drums[first]));
        foreach (var point in points) loop.Add(point + Flat(Pen.Transform));
        loop.Add(Flat(Drums[1 - first]));
    }

    /// <summary>A ring whose end goes on beside its beginning, without a crossing: once round is enough.</summary>
    private static List<Vector2>? Overlap(List<Vector2> points)
    {
        var middle = points.Count / 2;
        var again = points.FindLastIndex(point => Vector2.Distance(point, points[0]) < Beside);
        return again > middle && points.FindIndex(point => Vector2.Distance(point, points[^1]) < Beside) < middle ? points[..(again + 1)] : null;
    }

    private static bool IsLeftTurn(List<Vector2> ring)
    {
        var area = 0f;
        for (int i = 0, j = ring.Count - 1; i < ring.Count; j = i++) area += ring[j].X * ring[i].Y - ring[i].X * ring[j].Y;
        return area > 0;
    }

    private void Lay()
    {
        if (Pen.Stroke.Length < LeastStroke || IsHauling)
        {
            Pen.Clear();
            return;
        }

        Look();
        Pen.Enabled = false;
        Pen.Line!.SetActive(false);
        GameSigns.HideHint(World, forGood: true);
        IsHauling = true;
        StartRoutine(BringHome());
    }

    private IEnumerator BringHome()
    {
        Rope.Way = [.. loop.Select(point => new Vector3(point.X, RopeHeight, point.Y))];
        var length = loop.Zip(loop.Skip(1), Vector2.Distance).Sum();
        Rope.Particles = Math.Clamp((int)(length / Link), 24, MostParticles);
        speed = Math.Max(Haul, length / HaulTime);
        Rope.Object.SetActive(true);
        Rope.Tie(0, loop[0].X < loop[^1].X ? Drums[0] : Drums[1], new(0, RopeHeight, 0), pulls: false);
        Rope.Tie(-1, loop[0].X < loop[^1].X ? Drums[1] : Drums[0], new(0, RopeHeight, 0), pulls: false);
        DeleteTime();
        EventManager.DispatchEvent("LevelStart");
        laoTou.Get<ClipPlayer>()!.Play("pull", 0.2f);
        World.Sounds.Play("winch loop", 0.6f);

        GetRangeObj([.. loop]);
        if (caught.Count == 0) yield break;
        yield return Wait.Until(() => hanging > Patience || HasWolf() || IsAtHome());
        if (HasWolf())
        {
            // Nobody has to wait for what everybody sees.
            foreach (var animal in caught) animal.Figure.Object.Feel(animal.AnimalsType == AnimalsType.Lang ? Mood.Grin : Mood.Scared);
            yield return Wait.Seconds(1.3f);
            Game.Fail();
            yield break;
        }

        IsStuck = !IsAtHome();
        if (IsStuck)
        {
            Game.Fail();
            yield break;
        }

        isClosed = true;
        yield return Squeeze();
        laoTou.Get<ClipPlayer>()!.Play("run", 0.15f);
        laoTou.Transform.Parent!.MoveTo(Meeting, MeetingTime).Ease(Ease.SineInOut);
        laoTou.Transform.Parent!.ScaleTo(Nearness, MeetingTime);
        foreach (var (i, sheep) in caught.Index())
        {
            sheep.Object.Layer = Outside;
            sheep.Get<Body3D>()!.Kind = BodyKind.Kinematic;
            sheep.Transform.JumpTo(Door.Position, 0.7f, HomecomingTime);
            sheep.Figure.ScaleTo(0.35f, HomecomingTime);
            yield return Wait.Seconds(HomecomingTime);
            sheep.Object.SetActive(false);
            home++;
            FlyingText.Show(World, $"{i + 1}", Door.Position + new Vector3((i - (caught.Count - 1) / 2f) * 0.8f, 2.6f, -1), 0.9f);
            World.Sounds.Play($"combo {Math.Min(i + 1, 8)}");
            Door.PunchScale(new(0.1f), 0.2f);
        }

        EndGetRangeObj();

        bool HasWolf() => caught.Exists(animal => animal.AnimalsType == AnimalsType.Lang);

        bool IsAtHome() => caught.TrueForAll(animal => IsNear(animal.Place, HomeReach)) && (Rope.CurrentLength < RopeAtHome || LiesAtDoor());
    }

    private bool IsNear(Vector2 place, float reach) => Vector2.Distance(place, Flat(Door)) < reach;

    /// <summary>However long it is: it may lie round the flock, and round nothing else, in many bends.</summary>
    private bool LiesAtDoor()
    {
        foreach (var part in Rope.Positions)
            if (!IsNear(new(part.X, part.Z), HomeReach + TouchReach)) return false;
        return true;
    }

    private void Catch(Animals animal)
    {
        caught.Add(animal);
        animal.Run();
    }

    private void CatchTouched()
    {
        foreach (var animal in Animals)
        {
            if (animal.IsCaught) continue;
            foreach (var part in Rope.Positions)
            {
                if (!IsTouching(new(part.X, part.Z), animal.Place)) continue;
                Catch(animal);
                // It hangs on the rope, and so doesn't hold it up.
                animal.Object.Layer = Outside;
                break;
            }
        }
    }

    /// <summary>All of them are one ball of wool for a moment.</summary>
    private IEnumerator Squeeze()
    {
        World.Clock.Scale = 0.5f;
        foreach (var sheep in caught)
        {
            sheep.Figure.Object.Feel(Mood.Grin);
            sheep.Figure.PunchScale(new(-0.15f, 0.12f, -0.15f), 0.5f);
        }

        World.Effects.Play("hearts", caught[0].Transform.Position + new Vector3(0, 1.4f, -0.5f));
        yield return Wait.RealSeconds(0.6f);
        World.Clock.Scale = 1;
        Rope.Object.SetActive(false);
    }

    private static bool IsTouching(Vector2 rope, Vector2 animal) => Vector2.DistanceSquared(rope, animal) < TouchReach * TouchReach;

    private static Vector2 Flat(Transform place) => new(place.Position.X, place.Position.Z);
}
