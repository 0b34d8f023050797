namespace DuvevorIzozozOV;

/// <summary>Below a piece of the board: stands where that is on the hill, and looks where it goes.</summary>
public sealed class Standing : Component
{
    public SceneObject Figure = null!;

    /// <summary>Degrees.</summary>
    public float Facing = 180;

    private ObstacleInit piece = null!;
    private Seeker? seeker;

    protected override void OnStart()
    {
        (piece, seeker) = (GetAbove<ObstacleInit>()!, GetAbove<Seeker>());
        Transform.Rotation = Rotation.FromEuler(0, Facing, 0);
        // A dream begins to rise at once, where it finds its sheep.
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        var hill = QuiltHill.Instance!;
        Transform.Position = hill.Lift(piece.Transform.Position);
        Transform.LocalScale = hill.Transform.LocalScale;
        var heading = seeker != null ? seeker.Heading : default;
        var wanted = heading == default ? Facing : MathF.Atan2(heading.X, heading.Y) * 180 / MathF.PI;
        Transform.Rotation = Rotation.Step(Transform.Rotation, Rotation.FromEuler(0, wanted, 0), 540 * Clock.Delta);
    }
}

/// <summary>Somebody who sleeps and can wake up: one figure for each.</summary>
public sealed class Sleeper : Component
{
    public SceneObject Asleep = null!;
    public SceneObject Awake = null!;

    public void Wake(bool isGlad, float delay) => CallLater(() =>
    {
        Asleep.SetActive(false);
        Awake.SetActive(true);
        Awake.Feel(isGlad ? Mood.Grin : Mood.Surprised);
    }, delay);
}

/// <summary>Drops to its place, and lights up.</summary>
public sealed class Lamp : Component
{
    public SpriteRenderer Glow = null!;

    private Color warm;

    protected override void OnStart()
    {
        warm = Glow.Color;
        Glow.Color = warm.Fade(0);
        Transform.LocalPosition += new Vector3(0, 0.6f, 0);
        Transform.LocalMoveYTo(Transform.LocalPosition.Y - 0.6f, 0.14f).Ease(Ease.QuadIn)
            .OnDone(() => this.Count(0, warm.A, 0.25f, light => Glow.Color = warm.Fade(light)).Delay(0.1f));
    }

    public void GoOut(float delay) => CallLater(() => this.Count(warm.A, 0, 0.3f, light => Glow.Color = warm.Fade(light)), delay);
}

/// <summary>A cushion that gives way below a foot.</summary>
public sealed class Dent : Component
{
    private const float Depth = 0.08f;

    private Tween? swing;

    public void Press()
    {
        swing?.Finish();
        swing = Transform.Punch(new(0, -Depth, 0), 0.5f, 3);
    }
}
