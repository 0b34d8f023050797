using Kit;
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
    public float width = 0.3f;

    /// <summary>Shows how much of the ink is left.</summary>
    public GoalBar? bar;

    /// <summary>Goes where one draws.</summary>
    public Transform? pencil;

    /// <summary>Remembers the way of the finger.</summary>
    public DrawLine? way;

    /// <summary>Shows the line before, once it was taken back.</summary>
    public LineRenderer? last;

    /// <summary>A line as long as this has used up the bar; one may go on drawing.</summary>
    [NotStored] public float ink = 10;

    private readonly Stroke stroke = new();
    private SoundSource? scratching;
    private Body2D body = null!;
    private Vector3 away;

    /// <summary>A line is being drawn.</summary>
    public bool IsCanTouch { get; private set; }

    public IReadOnlyList<Vector2> points => stroke.Points;

    private ShieldGameMgr Game => Root.Any<ShieldGameMgr>()!;

    private ShieldInputMgr Input => Root.Any<ShieldInputMgr>()!;

    public void OnPointerDown()
    {
        if (!Game.CanDraw || !IsFree(InputToWorldPos())) return;
        IsCanTouch = true;
        Game.EndGuide();
        GameSigns.HideHint(World);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
        scratching!.Play();
        Draw();
    }

    public void OnDrag(Vector2 way)
    {
        if (Game.CanDraw && IsCanTouch) Draw();
    }

    public void OnPointerUp()
    {
        if (!IsCanTouch) return;
        IsCanTouch = false;
        scratching!.Stop();
        pencil!.Position = away;
        if (Game.CanDraw) DrawFinish();
    }

    /// <summary>Wipes the line away, also one that is being drawn.</summary>
    public void ResetGame()
    {
        IsCanTouch = false;
        scratching!.Stop();
        pencil!.Position = away;
        stroke.Clear();
        line!.Points.Clear();
        bar!.Value = 1;
        last!.Object.SetActive(last.Points.Count > 1);
        body.Enabled = false;
        (line.Transform.LocalPosition, line.Transform.LocalRotation) = (default, Quaternion.Identity);
    }

    protected override void OnStart()
    {
        (body, scratching, away) = (line!.Get<Body2D>()!, Get<SoundSource>(), pencil!.Position);
        stroke.LeastStep = width / 2;
        foreach (var part in line!.Object.GetAllBelow<LineRenderer>()) part.Points = line.Points;
        Root.WhenReady(() =>
        {
            Input.onPointerDown += OnPointerDown;
            Input.onPointerUp += OnPointerUp;
            Input.onDrag += OnDrag;
        });
    }

    private Vector2 InputToWorldPos()
    {
        var camera = Root.mainCam!;
        return camera.ScreenToWorld(new(Input.ped!.Position, Transform.Position.Z - camera.Transform.Position.Z)).AsVector2();
    }

    private void Draw()
    {
        var point = InputToWorldPos();
        pencil!.Position = new(point, away.Z);
        if (!IsFree(point) || ForbiddenArea(point) || !stroke.Add(point)) return;
        line!.Points.Add(new(point, 0));
        bar!.Value = MathF.Max(0, 1 - stroke.Length / ink);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.LightImpact);
    }

    /// <summary>The thick line must fit there, or physics would tear things apart.</summary>
    private bool IsFree(Vector2 point) => World.Physics2D.Overlap(Probe.Ball(width / 2), new(point, 0)) == null;

    /// <summary>On its way to that point the line would cut through something.</summary>
    private bool ForbiddenArea(Vector2 point)
    {
        if (points.Count == 0) return false;
        var way = point - points[^1];
        return World.Physics2D.Sweep(Probe.Ball(width / 2), new(points[^1], 0), new(way, 0), way.Length()) is not null;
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
        Strokes.MakeSolid(line!.Object, points, width);
        (body.Mass, body.GravityShare, body.Enabled) = (stroke.Length, Gravity, true);
        (body.Velocity, body.Spin) = (default, default);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
        Game.StartShowing();
    }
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
            if (player.Hurt(DeathType.Cry)) Blow(contact);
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
