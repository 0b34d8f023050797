using System.Collections;

namespace ZiredozEdarazEnter;

// The cannon, and the bubbles that wait beside it.
public sealed partial class mainscript
{
    private const float SwapTime = 0.3f;
    private const float ArrowsEvery = 30, ArrowsTime = 3;

    /// <summary>Beside the point one aims at, for the two further shots of a triple one.</summary>
    private const float Spread = 1.5f;

    /// <summary>The muzzle; where the next one waits; where one more waits with <see cref="BoostVariables.ExtraSwitchBallsBoost"/>.</summary>
    public Transform boxCatapult = null!, boxSecond = null!, boxFirst = null!;

    /// <summary>Points to both sides of the muzzle.</summary>
    public SceneObject arrows = null!;

    /// <summary>Turns about its foot.</summary>
    public Transform barrel = null!;

    /// <summary>The next one first.</summary>
    private readonly List<Ball> waiting = [];

    /// <summary>The player wants to hear nothing.</summary>
    public bool noSound { get; private set; }

    /// <summary>What can be shot now.</summary>
    public Ball? lauchingBall { get; private set; }

    /// <summary>The next one.</summary>
    public Ball? Spare => waiting.FirstOrDefault();

    public bool IsReady => GameEvent.GameStatus is GameState.Playing or GameState.WaitForTarget2 && lauchingBall != null;

    /// <summary>Changes the loaded bubble for the one that waits, unless it carries a power.</summary>
    public void ChangeBoost()
    {
        if (!IsReady || waiting.Count == 0 || lauchingBall!.PowerUp != Powerups.NONE) return;
        SoundBase.Instance!.PlaySound(SoundBase.Instance.swish[^1]);
        waiting.Add(lauchingBall);
        lauchingBall = null;
        Refill();
    }

    /// <summary>Gives the loaded bubble a power.</summary>
    public void SetPower(Powerups power)
    {
        if (lauchingBall == null) return;
        lauchingBall.SetPower(power);
        World.Effects.Play("magic", boxCatapult.Position, 0.6f);
    }

    /// <summary>Sends it towards a place. Three fly at once when it carries that power.</summary>
    public void Launch(Shot shot, Vector2 aim)
    {
        var ball = lauchingBall!;
        GameEvent.GameStatus = GameState.BlockedGame;
        LevelData.LimitAmount--;
        lauchingBall = null;
        barrel.Punch(-barrel.Up * 0.14f, 0.12f, 4);
        World.Effects.Play("dust", boxCatapult.Position with { Z = -3 }, 0.5f);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.bubble_cannon);
        Fly(ball, shot);
        if (ball.PowerUp == Powerups.TRIPLE)
            foreach (var side in new[] { Spread, -Spread })
            {
                var way = new Shot();
                way.Aim(Grid, shot.Way[0], aim + new Vector2(side, 0));
                Fly(Grid.createBall(boxCatapult.Position, ball.itemKind), way);
            }

        Refill();
        Thrown.Tell();
    }

    /// <summary>Colours that nobody has any more leave the cannon as well; one sees it turn round.</summary>
    public void SetColorsForNewBall()
    {
        var colors = GetColorsInGame();
        foreach (var ball in waiting.Append(lauchingBall))
        {
            if (ball is not { IsColored: true, colorBoost: false } || colors.Count == 0 || colors.ContainsValue(ball.itemKind.color)) continue;
            Log.Info($"Replace color {ball.itemKind.color}");
            ball.itemKind = creatorBall.GetItemKindByColor(Grid.GetRandomColor(colors));
            ball.Picture.SpinBy(new(0, 360, 0), 0.4f);
        }
    }

    /// <summary>The colours that still hang.</summary>
    public Dictionary<int, ItemColor> GetColorsInGame()
    {
        Dictionary<int, ItemColor> colors = [];
        foreach (var ball in Grid.Balls)
            if (ball.IsColored && !colors.ContainsValue(ball.itemKind.color)) colors.Add(colors.Count, ball.itemKind.color);
        return colors;
    }

    /// <summary>One for the cannon, in a colour that still hangs.</summary>
    public Ball createFirstBall(Vector3 position)
    {
        var colors = GetColorsInGame();
        var ball = Grid.createBall(position, creatorBall.GetItemKindByColor(Grid.GetRandomColor(colors.Count > 0 ? colors : LevelData.colorsDict)));
        ball.Transform.LocalScale = Vector3.Zero;
        return ball;
    }

    protected override void OnStart()
    {
        var memory = World.Device.Preferences;
        noSound = memory.GetInt("noSound") == 1 || memory.GetInt("Sound", 1) == 0;
        if (noSound) SoundBase.Instance!.audioSource.Volume = 0;
        memory.Set("Won", 0);
        Refill();
        StartRoutine(ShowArrows());
        GameEvent.Instance!.OnLevelFinishedLoading(currentLevel);
        GameEvent.GameStatus = GameState.Playing;
    }

    private void Fly(Ball ball, Shot shot)
    {
        flying++;
        ball.StartBall(shot);
    }

    /// <summary>Everybody moves up by one place.</summary>
    private void Refill()
    {
        var shots = (int)LevelData.LimitAmount;
        var places = BoostVariables.ExtraSwitchBallsBoost ? 2 : 1;
        while (waiting.Count < Math.Min(places, shots - 1) + (lauchingBall == null && shots > 0 ? 1 : 0)) waiting.Add(createFirstBall(boxSecond.Position));
        if (lauchingBall == null && waiting.Count > 0)
        {
            lauchingBall = waiting[0];
            waiting.RemoveAt(0);
            Move(lauchingBall, boxCatapult, 0.85f);
        }

        foreach (var (i, ball) in waiting.Index()) Move(ball, i == 0 ? boxSecond : boxFirst, 0.62f);
    }

    /// <summary>Shows once more how one aims when nothing has happened for long.</summary>
    private IEnumerator ShowArrows()
    {
        while (true)
        {
            yield return Wait.Seconds(ArrowsEvery);
            arrows.SetActive(GameEvent.GameStatus == GameState.Playing);
            yield return Wait.Seconds(ArrowsTime);
            arrows.SetActive(false);
        }
    }

    private static void Move(Ball ball, Transform place, float size)
    {
        ball.Transform.KillTweens();
        ball.Transform.SetParent(place);
        ball.Transform.LocalMoveTo(Vector3.Zero, SwapTime).Ease(Ease.QuadOut);
        ball.Transform.ScaleTo(size, SwapTime);
    }
}
