namespace VodIravIze;

/// <param name="countTime">Seconds for which one must hold out.</param>
public sealed record Levels(int levelId, float countTime);

public static class GameData
{
    private const int All = 48;
    private const float Usual = 6;

    /// <summary>One for each level.</summary>
    public static readonly List<Levels> CountTimeList = [.. Enumerable.Range(1, All).Select(level => new Levels(level, Usual))];

    public static float CountTimeOf(int level) => CountTimeList.Find(row => row.levelId == level)?.countTime ?? Usual;
}

/// <summary>Six seconds from the first wall on.</summary>
public sealed class CountDown : Component
{
    private const float Soon = 3;

    private static readonly Color Red = Color.Rgb(0xFF6A5E);

    public Text texTimer = null!;

    private bool canCount = true;

    public float fSecond { get; private set; }

    protected override void OnStart()
    {
        fSecond = GameData.CountTimeOf(VodIravIzeLevelEnter.Ins.levelId);
        Show();
    }

    protected override void OnUpdate()
    {
        if (!canCount || !VodIravIzeLevelEnter.Ins.canMove) return;
        canCount = false;
        CallLater(Timer, 1, 1);
    }

    public void Timer()
    {
        if (VodIravIzeLevelEnter.Ins.CountOver) return;
        fSecond--;
        Show();
        World.Sounds.Play("count tick");
        texTimer.Transform.PunchScale(new(fSecond <= Soon ? 0.5f : 0.2f), 0.3f);
        if (fSecond <= Soon) texTimer.Color = Red;
        if (fSecond <= 0) VodIravIzeLevelEnter.Ins.GameSuccess();
    }

    private void Show() => texTimer.Content = $"{(int)fSecond / 60:d2}:{(int)fSecond % 60:d2}";
}

/// <summary>On the one who guards the cake: whatever touches him while they run has lost the game.</summary>
public sealed class GameDetermine : Component, IContactHooks
{
    private const float Near = 1.5f, TurnHaste = 6.3f, MostAside = 0.9f;

    public Transform Figure = null!, Cake = null!;

    /// <summary>Over his head: one goes with the first stroke, the other one comes when all is lost.</summary>
    public SceneObject Question = null!, Gloom = null!;

    public static GameDetermine Ins => Only<GameDetermine>.Instance!;

    /// <summary>To where the way of the horde ends.</summary>
    public void Playerlct() => Transform.Position = World.Find<GetPath>()!.End.Position;

    public void Win()
    {
        Figure.Object.Feel(Mood.Grin);
        Play("cheer");
    }

    public void Lose()
    {
        Figure.Object.Feel(Mood.Sad);
        Gloom.SetActive(true);
        Play("sad");
    }

    void IContactHooks.OnContactEnter(Contact contact) => Meet(contact);

    /// <summary>Somebody may have stood there before they ran.</summary>
    void IContactHooks.OnContactStay(Contact contact) => Meet(contact);

    private void Meet(Contact contact)
    {
        var level = VodIravIzeLevelEnter.Ins;
        if (!level.canMove) return;
        var thief = contact.OtherObject.Get<MonsterMove>();
        if (thief != null || contact.OtherObject.Get<Wall>() != null) level.GameFail(thief);
    }

    protected override void OnCreate() => Only<GameDetermine>.Instance = this;

    protected override void OnUpdate()
    {
        var level = VodIravIzeLevelEnter.Ins;
        if (Question.IsSelfActive && World.Find<DrawLines>()!.Pen is { IsDrawing: true, Stroke.Points.Count: > 0 }) Question.SetActive(false);
        if (!level.canMove) return;
        var nearest = level.NearestTo(Figure.Position).Position;
        // Over his shoulder: one wants to see his face.
        MonsterMove.Rotate(Figure, Math.Clamp(nearest.X - Figure.Position.X, -MostAside, MostAside), -1, Clock.Share(TurnHaste));
        if (Vector3.Distance(nearest, Figure.Position) < Near) Figure.Object.Feel(Mood.Surprised);
    }

    private void Play(string motion) => Figure.Object.GetBelow<ClipPlayer>()!.Play(motion);
}

/// <summary>Comes from nothing, as milk that is being spilled, and grows by its own size in a second.</summary>
public sealed class ScaleAnim : Component
{
    /// <summary>So large it becomes.</summary>
    public const float Full = 91 / 60f;

    /// <summary>Seconds for which it has grown.</summary>
    [field: NotStored] public float enlargetime { get; private set; }

    protected override void OnStart() => Transform.LocalScale = Vector3.Zero;

    protected override void OnUpdate()
    {
        if (enlargetime >= Full) return;
        enlargetime = Math.Min(Full, enlargetime + Clock.Delta);
        Transform.LocalScale = new(enlargetime);
    }
}

/// <summary>Marks a place until there is a wall: a good one for it, for those who need help, or where somebody will come from.</summary>
public sealed class location : Component
{
    public bool IsForAll;

    protected override void OnStart() => Object.SetActive(IsForAll || VodIravIzeEnter.Instance.NeedsHelp);

    protected override void OnUpdate()
    {
        if (VodIravIzeLevelEnter.Ins.canMove) Object.SetActive(false);
    }
}

/// <summary>Rockets on both sides, when the cake is saved.</summary>
public sealed class firework : Component
{
    private const float Lasts = 2, Apart = 0.45f;

    private float Time, next;

    private Transform left => Transform[0];

    private Transform right => Transform[1];

    protected override void OnUpdate()
    {
        if (!VodIravIzeLevelEnter.Ins.IsWon || Time > Lasts) return;
        Time += Clock.Delta;
        if (Time < next) return;
        World.Effects.Play("fireworks", ((int)(next / Apart) % 2 == 0 ? left : right).Position);
        next += Apart;
    }
}

/// <summary>A slice of bread that closes a gap, or opens one, while they run.</summary>
public sealed class WallMove : Component
{
    public GSDir Type;

    /// <summary>How far.</summary>
    public float Way;

    /// <summary>Goes back then, and comes again.</summary>
    public bool Returns;

    private float gone, sense = 1;

    public bool StopMove { get; private set; }

    protected override void OnFixedUpdate()
    {
        var level = VodIravIzeLevelEnter.Ins;
        StopMove |= level.CountOver;
        if (!level.canMove || StopMove) return;
        var step = Clock.Delta;
        gone += step;
        Get<Body3D>()!.MoveTo(Transform.Position + Type.Way() * sense * step);
        if (gone < Way) return;
        gone = 0;
        sense = -sense;
        StopMove = !Returns;
    }
}
