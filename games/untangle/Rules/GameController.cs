namespace ZedovaVuvavuMiniGame;

/// <summary>Takes the player's taps to what is there.</summary>
public sealed class GameController : QuessaSingleton<GameController>
{
    /// <summary>Seconds after which a tap that came before the start is forgotten.</summary>
    private const float Patience = 0.8f;

    private const float ConfettiSeconds = 4.5f;

    public Camera _main = null!;
    public SceneObject _confettiPrefab = null!;

    private Vector2 early;
    private float earlyTime = float.MinValue;

    /// <summary>The plug on which the finger came down.</summary>
    private RopePlugger? held;

    /// <summary>Taps count.</summary>
    [NotStored] public bool isControllable;

    public void AddConfetti(Vector3 pos)
    {
        var confetti = World.Instantiate(_confettiPrefab, pos);
        confetti.SetActive(true);
        confetti.Transform.LocalScale = new(2);
        CallLater(confetti.DestroyNow, ConfettiSeconds, realTime: true);
    }

    /// <summary>What a finger finds there.</summary>
    public RayHit? Find(Vector2 point)
    {
        var ray = _main.ScreenToRay(point);
        return World.Physics3D.Ray(ray.Origin, ray.Direction);
    }

    protected override void OnUpdate()
    {
        var touched = World.Input.WentDown && !World.Pointers.IsOverInterface();
        if (touched)
        {
            early = World.Input.Position;
            earlyTime = Clock.Time;
        }

        if (!isControllable) return;
        if (World.Input.WentUp) LetGo();
        if (Clock.Time - earlyTime > Patience) return;
        earlyTime = float.MinValue;
        var clicked = Find(early)?.Object.Get<IClickable>();
        held = clicked as RopePlugger;
        clicked?.OnClicked();
    }

    /// <summary>Whoever drags a plug to a free place means the same as who taps both.</summary>
    private void LetGo()
    {
        if (held != null && held == ZedovaVuvavuGame.instance!.activeRopePlugger
            && Find(World.Input.Position)?.Object.Get<PlugPlace>() is { curRopePlugger: null } place) place.OnClicked();
        held = null;
    }
}

/// <summary>Shares of something in percent.</summary>
public static class Percent
{
    public static int GetHundredPercent(int value, float percent) => (int)(value / 100f * percent);

    public static float GetHundredPercent(float value, float percent) => value / 100 * percent;

    public static double GetHundredPercent(double value, float percent) => value / 100 * percent;

    public static decimal GetHundredPercent(decimal value, float percent) => value / 100 * (decimal)percent;
}
