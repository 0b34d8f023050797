namespace VodIravIze;

/// <summary>Makes walls of what a finger draws: a rosette beside the other. Not in milk.</summary>
public sealed class DrawLines : Component
{
    /// <summary>What cannot be drawn on, what stands on the table, and who runs over it.</summary>
    public const int Milk = 13, Things = 15, Horde = 14;

    public const float Apart = 0.34f, Thick = 0.34f;

    private const float Shortest = 0.5f, PopTime = 0.12f, Shown = 1, Mass = 5, Stickiness = 120;

    public Pen Pen = null!;

    /// <summary>What a wall hangs on: a body that slides, but neither falls nor tips.</summary>
    public SceneObject m_Line = null!;

    /// <summary>A wall is made of these.</summary>
    public List<SceneObject> m_target = [];

    /// <summary>Shakes its head where one cannot draw.</summary>
    public SceneObject cross = null!;

    /// <summary>How many walls are enough, and one star for each that a win is worth.</summary>
    public int Enough = 1;

    public Image[] Marks = [];

    private readonly List<Transform> rosettes = [];
    private StarMark[] marks = [];
    private float ntime;

    /// <summary>How many walls there are.</summary>
    public int nClick { get; private set; }

    /// <summary>Each wall too many costs one, but the last.</summary>
    public int Stars => Math.Clamp(3 + Enough - nClick, 1, 3);

    /// <summary>The finger is where nothing can be drawn.</summary>
    public bool CantDraw { get; private set; }

    protected override void OnStart()
    {
        Pen.Began += Begin;
        Pen.Drawn += Pipe;
        Pen.Done += Finish;
        marks = [.. Marks.Select(static (star, i) => new StarMark(star, i + 0.5f))];
    }

    protected override void OnUpdate()
    {
        if (VodIravIzeLevelEnter.Ins.CountOver && Pen.Enabled)
        {
            Pen.Clear();
            Pen.Enabled = false;
        }

        // In milk a line can't begin, and one that comes there waits.
        var hasBegun = Pen.Stroke.Points.Count > 0;
        var cantDraw = Pen.IsDrawing && (!hasBegun || Pen.IsStopped && Vector2.Distance(Pen.Tip, Pen.Finger) > Thick);
        if (cantDraw != CantDraw) Hush(cantDraw);
        if (cantDraw) crossblink(hasBegun ? Pen.Tip : Pen.Finger);
    }

    private void Hush(bool cantDraw)
    {
        CantDraw = cantDraw;
        ntime = 0;
        cross.SetActive(cantDraw);
        if (cantDraw) SoundManager.Ins.StopSound();
        else if (Pen.IsDrawing) SoundManager.Ins.PlaySoundByType(SoundType.DrawLine, loop: true);
    }

    /// <summary>It shakes its head for a second, and is gone for the next.</summary>
    private void crossblink(Vector2 touchPos)
    {
        ntime += Clock.Delta;
        cross.SetActive(ntime % (2 * Shown) < Shown);
        cross.Transform.Position = Pen.Transform.ToWorld(new(touchPos, 0)) + new Vector3(0, 0.6f, 0);
        cross.Transform.LocalEuler = new(0, 25 * MathF.Sin(ntime * 14), 0);
    }

    private void Begin()
    {
        SoundManager.Ins.PlaySoundByType(SoundType.DrawLine, loop: true);
        rosettes.Clear();
        Pen.Line = World.Instantiate(m_Line, Pen.Transform);
        Pen.Line!.Name = "drawlines";
        Pen.Line.SetActive(true);
    }

    private void Pipe()
    {
        // Its end is soft, and follows the finger.
        var way = Strokes.Spread(Pen.Points, Apart);
        for (var i = 0; i < way.Count; i++)
        {
            if (i == rosettes.Count)
            {
                var rosette = World.Instantiate(m_target[i % m_target.Count], Pen.Line!.Transform).Transform;
                rosette.Object.SetActive(true);
                rosette.LocalScale = Vector3.Zero;
                rosette.ScaleTo(1, PopTime);
                rosettes.Add(rosette);
            }

            rosettes[i].LocalPosition = way[i];
        }
    }

    private void Finish()
    {
        SoundManager.Ins.StopSound();
        if (Pen.Stroke.Length < Shortest)
        {
            Pen.Line!.Destroy();
            return;
        }

        nClick++;
        foreach (var mark in marks) mark.Show(Stars);
        var body = Pen.Line!.Add<Body3D>();
        body.Mass = Mass;
        body.GravityShare = 0;
        body.Drag = Stickiness;
        body.SpinDrag = Stickiness;
        body.Frozen = Axes.MoveY | Axes.TurnX | Axes.TurnZ;
        Strokes.MakeSolid(Pen.Line, Thick);
        Pen.Line.Add<Wall>();
        VodIravIzeLevelEnter.Ins.Run();
    }
}

/// <summary>Gives in a little where somebody runs into it.</summary>
public sealed class Wall : Component, IContactHooks
{
    private const float Dent = 0.15f, Reach = 0.4f;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Get<MonsterMove>() == null) return;
        World.Sounds.Play($"jelly {World.Dice.Range(1, 4)}", 0.4f);
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var rosette = Transform[i];
            if (rosette.Object.Get<Collider>() != null || Vector3.Distance(rosette.Position, contact.Point) > Reach) continue;
            rosette.PunchScale(new(0.2f, -Dent, -Dent), 0.3f);
        }
    }
}
