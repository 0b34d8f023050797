/*
 * Keeps the counters, bar and stars up to date and plays out the end of a level. OnUpdate first
 * refreshes what one sees, then only sets GameStatus when the target is met or the shots run out.
 * Win and Lose start the routines that show the ending and hand the result to Finish. The win
 * routine uses up LimitAmount and adds to Score, while Tell goes on showing both and giving stars.
 */
using System.Collections;

namespace ZiredozEdarazEnter;

// Points, stars, and how a level ends.
public sealed partial class mainscript
{
    /// <summary>
    /// Goes to Finish, which only logs it; it is not added to Score.
    /// </summary>
    private const int PointsOfWin = 80;

    /// <summary>For each shot that was not needed: who drops much at once needs few, and earns little on the way.</summary>
    private const int PointsOfAShot = 200;

    /// <summary>One for each threshold.</summary>
    public List<Image> starsObject = [];

    /// <summary>How much of the third star is earned.</summary>
    public Bar scoreBar = null!;

    /// <summary>How many are free, and how many shots are left.</summary>
    public Text freed = null!, shots = null!;

    /// <summary>Shown for a moment at the ends.</summary>
    public SceneObject LevelCleared = null!, OutOfMoves = null!;

    /// <summary>
    /// What the texts show now. The -1 makes the first call write them, and keeps that first count
    /// from being punched.
    /// </summary>
    private (int Free, int Shots) told = (-1, -1);

    public void Win() => StartRoutine(WinAction());

    public void Lose() => StartRoutine(LoseAction());

    protected override void OnUpdate()
    {
        Tell();
        var isPlaying = GameEvent.GameStatus == GameState.Playing;
        // Winning is asked first, so a last shot that meets the target wins even with none left.
        // It may also happen in BlockedGame, but losing waits for Playing and for flying to be 0.
        if ((isPlaying || GameEvent.GameStatus == GameState.BlockedGame) && LevelData.CheckTargetComplete()) GameEvent.GameStatus = GameState.WinProccess;
        else if (isPlaying && flying == 0 && LevelData.LimitAmount <= 0) GameEvent.GameStatus = GameState.OutOfMoves;
    }

    private void Tell()
    {
        var now = (LevelData.GetTargetCount(), (int)LevelData.LimitAmount);
        if (now != told)
        {
            if (now.Item1 > told.Free && told.Free >= 0) freed.Transform.PunchScale(new(0.4f), 0.3f);
            told = now;
            freed.Content = $"{now.Item1}/{LevelData.GetTotalTargetCount()}";
            shots.Content = $"{now.Item2}";
        }

        if (scoreBar.Value < 1) scoreBar.Show(getGameScore() / 100f);
        // A loop, since one jump in Score may pass several thresholds: from no star to beyond
        // star2 lights two at once.
        while (stars < 3 && Score >= (stars == 0 ? LevelData.star1 : stars == 1 ? LevelData.star2 : LevelData.star3))
        {
            var star = starsObject[stars++];
            star.Opacity = 1;
            star.Transform.PunchScale(new(0.6f), 0.4f);
        }
    }

    /// <summary>What still hangs comes down, and each shot that is left becomes a firework.</summary>
    private IEnumerator WinAction()
    {
        GameEntry.Of(World)?.IsWon = true;
        while (World.Clock.Scale < 1) yield return null;
        if (!LevelData.IsTargetCubs()) LevelCleared.Get<Text>()!.Content = "All clear!";
        LevelCleared.SetActive(true);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.winSound);
        yield return Wait.Seconds(0.5f);
        // Balls reads the cells as it goes, so the list is copied before any of them falls.
        foreach (var ball in Grid.Balls.ToArray()) ball.StartFall();
        yield return Wait.Seconds(0.5f);
        // Sides alternate, beginning with -1: three shots left go -1, 1, -1 and can bring 600
        // points.
        for (var side = -1; LevelData.LimitAmount > 0; LevelData.LimitAmount--, side = -side)
        {
            PushBallAFterWin(side);
            yield return Wait.Seconds(0.1f);
        }

        shots.Object.SetActive(false);
        // The last firework pays after 0.75 s; 0.1 s and 0.8 s of waiting let its points reach
        // Score before it is remembered.
        yield return Wait.Seconds(0.8f);
        GameEvent.GameStatus = GameState.WinBanner;
        SoundBase.Instance.PlaySound(SoundBase.Instance.aplauds);
        World.Device.Preferences.Set("Won", 1);
        Remember($"Level.{currentLevel:000}.StarsCount", stars);
        Remember($"Score{currentLevel}", Score);
        InitScript.AddLife(World.Device.Preferences, 1);
        GameEvent.GameStatus = GameState.WinMenu;
        ZiredozEdarazEnter.Instance.Finish(PointsOfWin, true);
    }

    private void PushBallAFterWin(int side)
    {
        var ball = Grid.createBall(boxCatapult.Position, LevelEditorBase.THIS!.Find(Grid.GetRandomColor(LevelData.colorsDict), ItemTypes.Simple));
        ball.Object.Add<FallingBall>().Throw(new(side * World.Dice.Range(0.5f, 3), World.Dice.Range(12.5f, 15), 0));
        SoundBase.Instance!.PlaySound(SoundBase.Instance.bubble_cannon);
        barrel.Punch(new(0, -0.12f, 0), 0.1f);
        CallLater(() =>
        {
            // A ball that is already gone by then earns nothing.
            if (ball == null) return;
            Score += PointsOfAShot;
            FlyingText.Show(World, $"{PointsOfAShot}", ball.Transform.Position with { Z = -4 }, 0.5f);
            World.Effects.Play("fireworks", ball.Transform.Position with { Z = -2 }, 0.6f);
            ball.Object.Destroy();
        }, 0.75f);
    }

    private IEnumerator LoseAction()
    {
        SoundBase.Instance!.PlaySound(SoundBase.Instance.OutOfMoves);
        OutOfMoves.SetActive(true);
        Grid.ShowCaptives();
        yield return Wait.Seconds(1.5f);
        OutOfMoves.SetActive(false);
        shots.Object.SetActive(false);
        ZiredozEdarazEnter.Instance.Finish(0, false);
    }

    /// <summary>The best that there was.</summary>
    private void Remember(string key, int value)
    {
        var memory = World.Device.Preferences;
        if (value > memory.GetInt(key)) memory.Set(key, value);
    }
}
