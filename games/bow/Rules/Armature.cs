namespace RurireziVodevezod;

/// <summary>Moves a figure by the names that the game has for its moves, and tells when one is over.</summary>
public sealed class Armature : Component
{
    /// <summary>Soft from one move to the next.</summary>
    private const float FadeTime = 0.1f;

    /// <summary>An aim is held where the string is drawn.</summary>
    private const float Drawn = 0.5f, MostBend = 34, DegreesOfFrame = 9;

    /// <summary>What one sees, looking along x while it isn't turned.</summary>
    public Transform Figure = null!;

    /// <summary>The moves, and what shows each.</summary>
    public List<string> Names = [];

    public List<Clip> Clips = [];

    private ClipPlayer player = null!;
    private Transform body = null!;
    private Action? complete;
    private int times;
    private float turn;

    /// <summary>1 is as fast as ever.</summary>
    public float timeScale { get => player.Speed; set => player.Speed = value; }

    /// <summary>1 looks to the right, -1 to the left.</summary>
    [field: NotStored] public int Side { get; private set; } = 1;

    /// <param name="times">0 for ever, -1 as it is made.</param>
    /// <param name="complete">Hears of its end; whoever waited for the move before waits no more.</param>
    public void FadeIn(string name, int times = -1, Action? complete = null)
    {
        var clip = Clips[Names.IndexOf(name)];
        this.times = times < 0 && !clip.IsLoop ? 1 : times;
        this.complete = complete;
        body.LocalEuler = Vector3.Zero;
        player.Play(clip, FadeTime);
    }

    /// <summary>Holds an aim.</summary>
    /// <param name="frame">10 is straight up, 0 ahead, and from there on 20 to 30 is straight down.</param>
    public void GotoAndStop(string name, int frame)
    {
        complete = null;
        player.Play(Clips[Names.IndexOf(name)]);
        player.Time = Drawn;
        player.Stop();
        player.Step(0);
        var bend = (frame < 20 ? -frame : frame - 20) * DegreesOfFrame * 0.5f;
        body.LocalRotation = Rotation.FromEuler(Math.Clamp(bend, -MostBend, MostBend), 0, 0) * body.LocalRotation;
    }

    public void Face(int side)
    {
        Side = side;
        Figure.LocalEuler = new(0, side * turn, 0);
    }

    protected override void OnCreate()
    {
        player = Figure.Object.GetBelow<ClipPlayer>()!;
        body = Figure.FindDeep("body")!;
        turn = Figure.LocalEuler.Y;
    }

    protected override void OnUpdate()
    {
        if (times <= 0 || player.Clip == null || player.Time < player.Clip.Length * times) return;
        times = 0;
        player.Stop();
        var waiting = complete;
        complete = null;
        waiting?.Invoke();
    }
}
