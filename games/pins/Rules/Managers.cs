using System.Collections;
using DiviveZeri.JaroPinPuzzle.Level;
using Quib;

namespace DiviveZeri.JaroPinPuzzle;

/// <summary>Who is on which layer.</summary>
public static class Layer
{
    public const int Coin = 12;
    public const int Wall = 13;
    public const int Cup = 14;
    public const int Bomb = 16;
}

public sealed class ProgressMgr : QuibFlow
{
    protected override FlowRules Rules { get; } = new()
    {
        WinPause = 1.25f,
        LossPause = 1.5f,
        More = [("win", "tReset", "transition")],
        Ambient = new(0.37f, 0.37f, 0.37f),
    };
}

public sealed class JaroPinPuzzleLevelMgr : QuibLevels<YuanbaoQuibLevel>;

/// <param name="targetCoin">How many coins must get into the cups.</param>
public sealed record YuanbaoLevelConfig(int targetCoin);

public sealed class ConfigMgr : QuibConfig<YuanbaoLevelConfig>
{
    protected override YuanbaoLevelConfig Read(string[] cells) => new(QuibTable.Number(cells[1]));
}

/// <summary>How a level is seen that is taller than the screen.</summary>
public sealed class YuanbaoLevel_Cam : QuibMono
{
    /// <summary>Stands where play begins, and is only asked for its place and size.</summary>
    public Camera? cam;

    /// <summary>As far down as it goes with the coins.</summary>
    public float lowest;
}

public sealed class CameraMgr : QuibCameras
{
    private const float HalfHeight = 10;
    private const float AboveCoins = 2.5f;
    private const float Look = 0.4f;
    private const float Glide = 1.1f;

    /// <summary>So many coins have to fall before it goes with them.</summary>
    private const int Few = 5;

    public const int LevelsInAPlace = 3;

    private bool isTall;
    private float height;
    private float lowest;
    private TrailingCamera trail = null!;
    private Vector3 home;

    /// <summary>What is behind the levels, for a few of them each.</summary>
    public List<SceneObject> places = [];

    /// <summary>Coins fall fast.</summary>
    protected override float Haste => 10;

    /// <summary>Levels are as wide as the screen. Of a tall one the end is shown first, then its beginning.</summary>
    public void ResetPos(YuanbaoLevel_Cam? levelCam, int levelIndex)
    {
        for (var i = 0; i < places.Count; i++) places[i].SetActive(i == (levelIndex - 1) / LevelsInAPlace);
        mainCam!.HalfHeight = HalfHeight / Ratio;
        trail.Settle(At(0));
        isTall = levelCam != null;
        height = 0;
        if (levelCam == null) return;
        mainCam.HalfHeight = levelCam.cam!.HalfHeight / Ratio;
        height = levelCam.cam.Transform.Position.Y;
        lowest = levelCam.lowest;
        trail.ShowFirst(At(lowest), Look, Glide);
    }

    /// <summary>Down with the coins, never up again.</summary>
    protected override void OnLateUpdate()
    {
        trail.StandAt(At(height));
        if (!isTall || trail.IsShowing || Root.Any<JaroPinPuzzleLevelMgr>() is not { curLevel: { } level }) return;
        var sum = 0f;
        var count = 0;
        foreach (var coin in level.coins)
            if (coin is { isOut: false } && coin.rb!.Velocity.Y < -1)
            {
                sum += coin.Transform.Position.Y;
                count++;
            }

        if (count > Few) height = MathF.Max(lowest, MathF.Min(height, sum / count + AboveCoins));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        trail = mainCam!.Object.GetOrAdd<TrailingCamera>();
        home = mainCam.Transform.Position;
        trail.Lag = 1 / Haste;
    }

    private Vector3 At(float height) => home with { Y = height };
}

/// <summary>The time that is left, and why it ended.</summary>
public sealed class UIMgr : QuibInterface
{
    private const float Late = 6;
    private static readonly Color Calm = new(0.5f, 1, 0.93f), Hurry = new(1, 0.45f, 0.4f);

    private int shown = -1;

    public Text? loseTimerText;

    /// <summary>On a sign that is hidden until then.</summary>
    public Text? failText;

    /// <summary>Here the handles of what can be touched follow their pins.</summary>
    public Rectangle? worldCanvasUI3DParent;

    public override IEnumerator OnGameLoaded()
    {
        failText!.Transform.Parent!.Object.SetActive(false);
        yield return null;
    }

    public void ShowTimer(float timer)
    {
        loseTimerText!.Color = timer < Late ? Hurry : Calm;
        var seconds = (int)MathF.Ceiling(timer);
        if (seconds == shown) return;
        shown = seconds;
        loseTimerText.Content = $"{seconds}";
    }

    /// <summary>Time is up.</summary>
    public void OnGameLose1() => Say("loseInfo1");

    /// <summary>The coins that are left are too few.</summary>
    public void OnGameLose2() => Say("loseInfo2");

    /// <summary>A bomb hit the cup.</summary>
    public void OnGameLose3() => Say("loseInfo3");

    private void Say(string key)
    {
        var sign = failText!.Transform.Parent!;
        QuibLocalizer.Say(failText, key);
        sign.Object.SetActive(true);
        sign.LocalScale = new(0.3f);
        sign.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
    }
}
