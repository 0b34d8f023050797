namespace VedivavAzo;

/// <summary>Whether a level is still played, and how it ends.</summary>
public sealed class GameManager : ComponentSingleton<GameManager>
{
    /// <summary>No result was told yet.</summary>
    public bool gaming { get; private set; } = true;

    /// <summary>Nothing can be moved any more.</summary>
    public bool gameOver { get; private set; }

    /// <summary>A saw was it, not he himself.</summary>
    [field: NotStored] public bool WasCut { get; set; }

    /// <summary>The camera goes up with him.</summary>
    public bool CameraMove;

    /// <summary>Until the lights go out.</summary>
    public float Seconds = 90;

    public GoalBar Bar = null!;

    private float time;

    /// <summary>It was too late for a hat.</summary>
    public bool IsLate => time >= Seconds;

    protected override void OnUpdate()
    {
        if (!gaming || gameOver) return;
        time += Clock.Delta;
        Bar.Value = 1 - time / Seconds;
        if (IsLate) VedivavAzoEnter.Instance.Fail();
    }

    protected override void OnStart()
    {
        // Two lessons are the host's to word.
        var entry = VedivavAzoEnter.Instance;
        if (entry.levelId is 1 or 4 && World.Find<GameSigns>() is { IsDestroyed: false } signs)
            signs.Hint = entry.levelId == 1 ? entry.promptStr1 : entry.promptStr2;
    }

    public void GameSucceed()
    {
        gameOver = true;
        AudioManager.Instance!.PlayEffectAC("Success", false);
        PlayerCtrl.Instance!.GameOver(Mood.Grin);
        if (gaming) VedivavAzoEnter.Instance.Success();
        gaming = false;
    }

    public void GameFailed()
    {
        AudioManager.Instance!.PlayEffectAC("Fail", false);
        gaming = false;
        gameOver = true;
        PlayerCtrl.Instance!.GameOver(Mood.Sad);
    }
}

/// <summary>Goes up and down with the head, as soon as it comes near the edge of the picture.</summary>
[Order(500)]
public sealed class CameraManager : Component
{
    private const float Lag = 0.5f;

    /// <summary>Between these shares of the height he is left alone.</summary>
    public Vector2 YscreenLimit = new(0.35f, 0.6f);

    /// <summary>The same from side to side; it goes up and down all the same.</summary>
    public Vector2 XscreenLimit = new(0, 1);

    /// <summary>How high it may go.</summary>
    public float Highest;

    protected override void OnLateUpdate()
    {
        if (!GameManager.Instance!.CameraMove || GameManager.Instance.gameOver) return;
        var place = Transform.Position;
        var head = PlayerCtrl.Instance!.head.Transform.Position;
        var seen = World.MainCamera!.WorldToView(head);
        if (seen.Y >= YscreenLimit.X && seen.Y <= YscreenLimit.Y && seen.X >= XscreenLimit.X && seen.X <= XscreenLimit.Y) return;
        Transform.Position = place with { Y = Math.Clamp(Maths.Blend(place.Y, head.Y, Clock.Share(1 / Lag)), 0, Highest) };
    }
}
