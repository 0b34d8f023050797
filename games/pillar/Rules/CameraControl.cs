namespace PillarRace;

/// <summary>Goes aside at the first touch, then climbs with the knife in hand. It sees more while the player jumps high.</summary>
public sealed class CameraControl : PillarPart
{
    private const float Aside = 8.41f, Behind = -14.03f, Yaw = -24, StartSeconds = 0.8f;
    private const float SecondsPerUnit = 0.8f;

    /// <summary>Whoever throws without a break climbs five units a second.</summary>
    private const float LongestMove = 0.5f;

    private const float UsualView = 55, WideView = 76, WideHeight = 4.2f, ZoomSeconds = 1, WideSeconds = 2;

    private Camera camer = null!;
    private Vector3 targetPosition;

    /// <summary>How far above the knife in hand it stays.</summary>
    private float gaoducha;

    private float wide;
    private bool isgame;

    /// <summary>The race has begun.</summary>
    public bool isflag { get; private set; }

    /// <summary>For every touch; the race begins with the first one.</summary>
    public void Onstar()
    {
        if (isflag) return;
        isflag = true;
        Game.tishi.HideTishi();
        Game.qiuqiu.ball.Go();
        if (Game.aikongzhi is var rival && rival != null) rival.StarGame();
        Transform.MoveTo(targetPosition, StartSeconds).OnDone(() => isgame = true);
        Transform.LocalTurnTo(new Vector3(0, Yaw, 0), StartSeconds);
        camer.Transform.LocalMoveXTo(0, StartSeconds);
    }

    /// <param name="height">That of the knife in hand.</param>
    public void UpHeight(float height)
    {
        if (isgame) GoTo(gaoducha + height);
    }

    /// <summary>To the top, and nowhere else any more.</summary>
    public void Rise(float height)
    {
        if (!isflag) Onstar();
        GoTo(height, 1.2f);
        isgame = false;
        SuoXiao();
    }

    public void Fangda()
    {
        wide = WideSeconds;
        Zoom(WideView, WideHeight);
    }

    public void SuoXiao()
    {
        wide = 0;
        Zoom(UsualView, 0);
    }

    public void Shake() => camer.Transform.ShakeTurn(new(0.6f), 0.3f);

    protected override void OnCreate()
    {
        Game.camer = this;
        camer = Transform[0].Object.Get<Camera>()!;
        var place = Transform.Position;
        targetPosition = new(place.X + Aside, place.Y, Behind);
        gaoducha = place.Y;
    }

    protected override void OnUpdate()
    {
        if (wide > 0 && (wide -= Clock.Delta) <= 0) SuoXiao();
    }

    private void GoTo(float height, float longest = LongestMove)
    {
        Transform.KillTweens();
        targetPosition.Y = height;
        Transform.MoveTo(targetPosition, MathF.Min(MathF.Abs(height - Transform.Position.Y) * SecondsPerUnit, longest));
    }

    private void Zoom(float view, float height)
    {
        camer.KillTweens();
        camer.Count(camer.FieldOfView, view, ZoomSeconds, now => camer.FieldOfView = now);
        camer.Count(camer.Transform.LocalPosition.Y, height, ZoomSeconds,
            now => camer.Transform.LocalPosition = camer.Transform.LocalPosition with { Y = now });
    }
}
