namespace RescueLine;

/// <summary>Lets a finger draw one line a round. Too short or too long a line is gone when the finger is lifted, and one may try again.</summary>
public sealed class DrawController : Component
{
    public float mLineWidth = 0.3f;

    /// <summary>How long a finished line may be.</summary>
    public float mMinLength = 1.2f, mMaxLength = 12;

    private Pen pen = null!;
    private LineBehaviour? mCurrentLine;

    private static LevelBehaviour Level => WorldManager.Instance!.Level!;

    /// <summary>One may draw.</summary>
    public void OnBattleStart()
    {
        (pen.Enabled, pen.Ink) = (true, mMaxLength);
        pen.Clear();
    }

    public void OnBattleReset()
    {
        SoundManager.Instance!.StopDrawing();
        pen.Clear();
        RemoveLine();
    }

    public void RemoveLine()
    {
        if (mCurrentLine != null) PrefabPoolManager.Instance!.Recycle(mCurrentLine.Object);
        mCurrentLine = null;
    }

    protected override void OnCreate()
    {
        pen = Get<Pen>()!;
        (pen.Enabled, pen.Width, pen.Return, pen.InkEnd) = (false, mLineWidth, 0, InkEnd.GoesOn);
        // A zone of wind or of judgment is nothing that one sees.
        pen.Passes = thing => thing is { IsTrigger: true, Object.Layer: 0 };
        pen.Began += OnDrawBegin;
        pen.Drawn += OnDrawing;
        pen.Done += OnDrawEnd;
    }

    private void OnDrawBegin()
    {
        GameSigns.HideHint(World);
        SoundManager.Instance!.PlayDrawing();
        var line = PrefabPoolManager.Instance!.Get(GameDefine.PREFAB_KEY_LINE)!;
        line.Transform.SetParent(Transform);
        line.Transform.SetLocalPose(default, Quaternion.Identity, Vector3.One);
        mCurrentLine = line.Get<LineBehaviour>()!;
        mCurrentLine.Init();
        Level.OnDrawStartEvent();
    }

    private void OnDrawing()
    {
        var tip = new Vector3(pen.Tip, 0);
        if (mCurrentLine!.PosCount > 0 && mCurrentLine.LastPos == tip) return;
        mCurrentLine.AddPoint(tip);
        mCurrentLine.ShowUse(mCurrentLine.Length <= mMaxLength);
    }

    private void OnDrawEnd()
    {
        SoundManager.Instance!.StopDrawing();
        if (pen.Stroke.Points.Count == 0 || mCurrentLine!.Length < mMinLength || mCurrentLine.Length > mMaxLength)
        {
            // The ink comes back as well.
            OnBattleReset();
            return;
        }

        pen.Enabled = false;
        GameSigns.HideHint(World, forGood: true);
        mCurrentLine.EnablePhysics();
        Level.OnDrawEndEvent();
    }
}

/// <summary>A drawn line, which becomes a thing that is as heavy as it is long.</summary>
public sealed class LineBehaviour : Component, IContactHooks
{
    private const float Step = 0.15f;
    private const float Weight = 0.5f;

    /// <summary>Faster things are heard and seen when they hit it, but not all the time.</summary>
    private const float SlowestBlow = 2;

    private const double Pause = 0.2;

    private static readonly Color Useless = Color.Rgb(0xE8473F);

    private Body2D body = null!;
    private LineRenderer line = null!;
    private Color color;
    private double next;

    public int PosCount => line.Points.Count;

    public Vector3 LastPos => line.Points[^1];

    [field: NotStored] public float Length { get; private set; }

    public void Init()
    {
        Length = 0;
        line.Points.Clear();
        ShowUse(true);
        body.Kind = BodyKind.Kinematic;
        Get<Collider2D>()!.Enabled = false;
    }

    public void AddPoint(Vector3 pos)
    {
        line.Points.Add(pos);
        Strokes.Round(line.Points, Step);
        Length = 0;
        for (var i = 1; i < PosCount; i++) Length += Vector3.Distance(line.Points[i - 1], line.Points[i]);
    }

    /// <summary>Red when nothing will come of it.</summary>
    public void ShowUse(bool isAny) => line.Look.Color = isAny ? color : Useless;

    public void EnablePhysics()
    {
        Strokes.MakeSolid(Object, line.Look.StartWidth);
        Get<Collider2D>()!.Enabled = true;
        body.Kind = BodyKind.Dynamic;
        body.Mass = Length * Weight;
        body.Velocity = default;
        body.Spin = default;
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.Speed < SlowestBlow || Clock.Time < next) return;
        next = Clock.Time + Pause;
        World.Effects.Play(contact.OtherBody == null ? "dust" : "hit", contact.Point with { Z = -2 }, 0.7f);
        World.Sounds.Play("hit soft", MathF.Min(1, contact.Speed / 8));
    }

    protected override void OnCreate()
    {
        body = Get<Body2D>()!;
        line = Get<LineRenderer>()!;
        color = line.Look.StartColor;
        foreach (var part in Object.GetAllBelow<LineRenderer>()) part.Points = line.Points;
    }
}
