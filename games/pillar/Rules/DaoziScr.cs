namespace PillarRace;

/// <summary>A knife: turns slowly in the hand, flies into its slot, and is a step there.</summary>
public sealed class DaoziScr : PillarPart
{
    /// <summary>From the hand to the slot.</summary>
    public const float Way = 2.5f;

    private const float Start = 3.3f, FlightTime = 0.1f;

    /// <summary>How it lies in the slot, in degrees about its own way.</summary>
    private const float Lean = -10;

    /// <summary>Degrees in a sixtieth of a second.</summary>
    private const float IdleSpin = 1;

    /// <summary>One for each side.</summary>
    public SceneObject blue = null!, red = null!;

    /// <summary>Shows by its colour how long one has been jumping high.</summary>
    public MeshRenderer daocai = null!;

    private Thrower thrower = null!;
    private TrailRenderer tuowei = null!;
    private Vector3 _qidian;
    private int side;

    /// <summary>It has been thrown.</summary>
    public bool dong { get; private set; }

    public Material Paint => daocai.Material!;

    public void Onset(Thrower owner, int slot, int ownSide)
    {
        thrower = owner;
        side = ownSide;
        _qidian = new(side * Start, slot * Thrower.SlotHeight + 0.25f, 0);
        Transform.Position = _qidian;
        Transform.Euler = new(0, side > 0 ? 0 : 180, 0);
        blue.SetActive(side > 0);
        red.SetActive(side < 0);
        Colour(0);
    }

    /// <summary>Into the tower.</summary>
    /// <param name="panduan">What happens when it arrives.</param>
    public void Charu(Action? panduan)
    {
        thrower.tuonum = thrower.Ball.chahca < 1 ? 0 : (thrower.tuonum + 1) % Game._templates.tuoweiArr.Length;
        Colour(thrower.tuonum);
        Transform.Euler = new(side * Lean, side > 0 ? 0 : 180, 0);
        dong = true;
        tuowei.Clear();
        Fly(_qidian - new Vector3(side * Way, 0, 0)).OnDone(() =>
        {
            Transform.PunchTurn(new(0, 0, 4), 0.2f, 4);
            panduan?.Invoke();
        });
    }

    /// <summary>Back out of it.</summary>
    public void Bachu() => Fly(_qidian).OnDone(ChuOver);

    /// <summary>Nobody needs it for now.</summary>
    public void ChuOver()
    {
        dong = false;
        Object.SetActive(false);
    }

    /// <summary>In the hand again.</summary>
    public void Show()
    {
        Transform.KillTweens();
        Transform.Position = _qidian;
        dong = false;
        Object.SetActive(true);
    }

    /// <summary>Somebody has landed on it.</summary>
    public void TanDong() => (side > 0 ? blue : red).Transform.Punch(new(0, -0.12f, 0), 0.25f, 3);

    protected override void OnCreate() => tuowei = Transform.Find("Knife_Trail")!.Object.Get<TrailRenderer>()!;

    protected override void OnUpdate()
    {
        if (!dong) Transform.Rotate(new(side * IdleSpin * 60 * Clock.Delta, 0, 0));
    }

    private Tween Fly(Vector3 to)
    {
        Transform.KillTweens();
        return Transform.MoveTo(to, FlightTime);
    }

    private void Colour(int index)
    {
        var paint = Game._templates.tuoweiArr[index];
        daocai.Material = paint;
        tuowei.Look.Color = paint.Color.Fade(0.7f);
    }
}
