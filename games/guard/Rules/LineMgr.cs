using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>
/// Follows the finger with a line that goes through nothing. When the finger is lifted the line falls like any other thing, and is as heavy
/// as it is long.
/// </summary>
public sealed class LineMgr : QuibMonoSingleton<LineMgr>
{
    private const float Gravity = 3;
    private const int LastSteps = 40;

    public LineRenderer? line;

    /// <summary>Remembers the way of the finger.</summary>
    public DrawLine? way;

    /// <summary>Shows the line before, once it was taken back.</summary>
    public LineRenderer? last;

    private Pen pen = null!;
    private Body2D body = null!;

    /// <summary>A line as long as this has used up the bar; one may go on drawing.</summary>
    public float ink { get => pen.Ink; set => pen.Ink = value; }

    /// <summary>A line is being drawn.</summary>
    public bool IsCanTouch => pen.IsDrawing;

    public IReadOnlyList<Vector2> points => pen.Stroke.Points;

    private ShieldGameMgr Game => Root.Any<ShieldGameMgr>()!;

    private ShieldInputMgr Input => Root.Any<ShieldInputMgr>()!;

    public void OnPointerDown()
    {
        if (!Game.CanDraw || !pen.IsFree(Input.ped!.Position)) return;
        Game.EndGuide();
        GameSigns.HideHint(World);
        Vibrate(HapticType.SoftImpact);
        pen.Begin(Input.ped.Position);
    }

    public void OnDrag(Vector2 way)
    {
        if (!IsCanTouch) return;
        var count = points.Count;
        pen.Draw(Input.ped!.Position);
        if (points.Count != count) Vibrate(HapticType.LightImpact);
    }

    public void OnPointerUp() => pen.End();

    /// <summary>Wipes the line away, also one that is being drawn.</summary>
    public void ResetGame()
    {
        pen.Clear();
        last!.Object.SetActive(last.Points.Count > 1);
        body.Enabled = false;
        line!.Transform.LocalPosition = default;
        line.Transform.LocalRotation = Quaternion.Identity;
    }

    protected override void OnStart()
    {
        body = line!.Get<Body2D>()!;
        pen = Get<Pen>()!;
        pen.Done += DrawFinish;
        Root.WhenReady(() =>
        {
            Input.onPointerDown += OnPointerDown;
            Input.onPointerUp += OnPointerUp;
            Input.onDrag += OnDrag;
        });
    }

    /// <summary>A screen that is hidden does not hear the finger go.</summary>
    protected override void OnUpdate()
    {
        if (IsCanTouch && Input.ped is null) OnPointerUp();
    }

    private void DrawFinish()
    {
        if (points.Count < 2)
        {
            ResetGame();
            return;
        }

        last!.Object.SetActive(false);
        last.Points.Clear();
        for (var i = 0; i <= LastSteps; i++) last.Points.Add(way!.splineShape.At((float)i / LastSteps));
        Strokes.MakeSolid(line!.Object, pen.Width);
        body.Mass = pen.Stroke.Length;
        body.GravityShare = Gravity;
        body.Enabled = true;
        body.Velocity = default;
        body.Spin = default;
        Vibrate(HapticType.SoftImpact);
        Game.StartShowing();
    }

    private void Vibrate(HapticType how) => Root.Any<VibrationMgr>()!.PlayPreset(how);
}

/// <summary>Hurts the character when it falls on him. One sees what it holds off.</summary>
public sealed class Line : QuibMono, IContactHooks
{
    private const float SlowestBlow = 2;
    private const double Pause = 0.25;

    private double next;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Get<Player>() is { } player)
        {
            if (!player.Hurt(DeathType.Cry)) return;
            player.IsHurtByLine = true;
            Blow(contact);
        }
        else if (contact.Speed > SlowestBlow && Clock.Time > next && contact.OtherObject.Layer is LayerUtily.MapObjectLayer or LayerUtily.NpcLayer)
        {
            next = Clock.Time + Pause;
            Blow(contact);
        }
    }

    private void Blow(Contact contact)
    {
        Root.Any<AudioMgr>()!.PlaySound(AudioType.Pound);
        Root.Any<EffectMgr>()!.ShowHitEffect(contact.Point);
    }
}
