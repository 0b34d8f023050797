using System.Collections;

namespace ZiredozEdarazEnter;

/// <summary>Runs a level: what a shot sets off, from the bubble that stops to the last one that falls.</summary>
// After the honeycomb was built.
[Order(10)]
public sealed partial class mainscript : ComponentSingleton<mainscript>
{
    /// <summary>How many of a colour burst.</summary>
    private const int Match = 3, MatchOfAll = 2;

    /// <summary>So many that fall at once are worth a moment.</summary>
    private const int Feast = 8;

    /// <summary>So is a group larger than this.</summary>
    private const int Perfect = 10;

    /// <summary>After so many hits in a row each further one sounds fuller.</summary>
    private const int LongCombo = 5;

    private const float SlowTime = 0.5f, Slowness = 0.4f;

    /// <summary>Has the look of a cub that sails down.</summary>
    public SceneObject flyingCub = null!;

    private readonly List<Ball> group = [];

    /// <summary>Shots on their way, and powers at work.</summary>
    private int flying, running;

    private int fallen;

    /// <summary>Each bubble that bursts, by its colour.</summary>
    public event Action<ItemColor>? Burst;

    public event Action? Thrown;

    [field: NotStored] public int Score { get; set; }

    /// <summary>Earned so far.</summary>
    [field: NotStored] public int stars { get; private set; }

    /// <summary>Hits in a row.</summary>
    [field: NotStored] public int ComboCount { get; private set; }

    public int currentLevel => Math.Max(1, World.Device.Preferences.GetInt("OpenLevel", 1));

    /// <summary>Those who are free.</summary>
    public List<SceneObject> Cubs { get; } = [];

    public creatorBall Grid => creatorBall.Instance!;

    /// <summary>How full the third star is, in hundredths.</summary>
    public int getGameScore() => Score >= LevelData.star3 ? 100 : Score * 100 / LevelData.star3;

    public void Tell(ItemColor color) => Burst.Tell(color);

    /// <summary>All that would burst with a bubble of this colour here, the nearest first.</summary>
    public List<Ball> GroupAt(Square start, ItemColor color, bool matchesAll = false)
    {
        group.Clear();
        foreach (var square in Grid.GetSquaresAround(start, 1)) Add(square, matchesAll ? null : color);
        for (var i = 0; i < group.Count; i++)
            foreach (var square in Grid.GetSquaresAround(group[i].square!, 1)) Add(square, group[i].itemKind.color);
        return group;

        void Add(Square square, ItemColor? wanted)
        {
            if (square != start && square.Busy is { IsColored: true } ball && (wanted ?? ball.itemKind.color) == ball.itemKind.color && !group.Contains(ball))
                group.Add(ball);
        }
    }

    /// <summary>A shot has found its cell.</summary>
    public void Settle(Ball ball, Square cell)
    {
        // One of three at once may have taken it.
        if (cell.Busy != null) cell = Grid.FreeSquare(new(cell.Transform.Position.X, cell.Transform.Position.Y));
        cell.Busy = ball;
        ball.Transform.SetParent(Grid.Meshes);
        ball.Transform.LocalMoveTo(cell.Transform.LocalPosition, 0.05f);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.hit);
        foreach (var other in Grid.GetSquaresAround(cell, 2))
        {
            if (other.Busy is not { Destroyed: false } pushed || pushed == ball) continue;
            var way = pushed.Transform.Position - cell.Transform.Position;
            pushed.Push(Vector3.Normalize(way with { Z = 0 }) * (way.Length() < 0.9f ? 0.08f : 0.035f));
        }

        if (creatorBall.IsRound) Grid.Get<LockLevelRounded>()!.Rotate(cell.Transform.Position);
        StartRoutine(Resolve(ball, cell));
    }

    /// <summary>A shot is over, whatever became of it.</summary>
    public void EndShot()
    {
        if (--flying == 0) StartRoutine(SeekAndDestroyAloneBall());
    }

    /// <summary>One after the other, each worth more than the one before.</summary>
    public IEnumerator destroyBallsArray(List<Ball> balls, bool byPower)
    {
        foreach (var (i, ball) in balls.Distinct().ToArray().Index())
        {
            if (i % 6 == 5) SoundBase.Instance!.PlayCombo(World.Dice.Range(0, 4));
            yield return Wait.FixedStep;
            ball.destroy(byPower, i + 2);
            if (i == Perfect) FlyingText.Show(World, "Perfect!", ball.Transform.Position with { Z = -5 }, 0.9f, Color.Rgb(0xFFE36B), 0.6f);
        }
    }

    /// <summary>Bursts one, and lets fall what it held.</summary>
    public void DestroySingle(Ball ball)
    {
        ball.destroy(false);
        FallBalls(FindLoose());
    }

    public void FallBalls(List<Ball> balls)
    {
        foreach (var ball in balls) ball.StartFall();
    }

    /// <summary>All but the axle of a wheel.</summary>
    public void destroyAllballs()
    {
        foreach (var ball in Grid.Balls.Where(ball => ball.itemKind.itemType != ItemTypes.Rotation).ToArray()) ball.destroy(true);
    }

    /// <summary>Everything comes down by a row, and new bubbles follow.</summary>
    public void dropDown() => Grid.Drop();

    /// <summary>What has fallen bursts on the lawn, higher and higher.</summary>
    public void PopOnLawn(FallingBall ball)
    {
        World.Effects.Play("burst", ball.Transform.Position with { Z = -2 }, 0.4f);
        if (fallen++ % 2 == 0) SoundBase.Instance!.PlayCombo(fallen / 4 % 8);
        ball.Object.Destroy();
    }

    private IEnumerator Resolve(Ball ball, Square cell)
    {
        yield return Wait.Seconds(0.06f);
        foreach (var other in Grid.GetSquaresAround(cell, 1))
            if (other.Busy is var near && near != null && near != ball && near.itemKind.itemType is ItemTypes.Extra or ItemTypes.Breakable) near.destroy(false);
        if (ball.PowerUp != Powerups.NONE) ball.destroy(true);
        while (running > 0) yield return null;
        if (!ball.Destroyed && ball.IsColored)
        {
            var found = GroupAt(cell, ball.itemKind.color, ball.colorBoost).ToList();
            found.Insert(0, ball);
            if (found.Count >= (ball.colorBoost ? MatchOfAll : Match))
            {
                SoundBase.Instance!.PlayCombo(Math.Min(ComboCount++, 4));
                if (ComboCount > LongCombo) SoundBase.Instance.PlayCombo(3);
                yield return destroyBallsArray(found, false);
            }
            else
            {
                ComboCount = 0;
                ball.Object.Feel(Mood.Sad);
            }
        }

        EndShot();
    }

    /// <summary>Lets everything fall that hangs from nothing any more, then gives the cannon back to the player.</summary>
    public IEnumerator SeekAndDestroyAloneBall()
    {
        while (running > 0) yield return null;
        var loose = FindLoose();
        if (loose.Count > Feast)
        {
            foreach (var ball in loose) ball.Object.Feel(Mood.Surprised);
            World.Clock.Scale = Slowness;
            FlyingText.Show(World, $"{loose.Count} at once!", new(0, -1.2f, -5), 1, seconds: 0.9f);
            yield return Wait.RealSeconds(SlowTime);
            World.Clock.Scale = 1;
        }

        FallBalls(loose);
        // A wheel is done when only its axle is left.
        if (creatorBall.IsRound && Grid.Balls.Count() == 1) LevelData.AddTargetCount(1);
        if (loose.Count > 0) yield return Wait.Seconds(0.3f);
        Grid.MoveLevelDown();
        while (Grid.levelMoving) yield return null;
        SetColorsForNewBall();
        if (GameEvent.GameStatus == GameState.BlockedGame) GameEvent.GameStatus = GameState.Playing;
    }

    /// <summary>What all others hang from.</summary>
    public static bool IsHook(Ball ball) => creatorBall.IsRound ? ball.itemKind.itemType == ItemTypes.Rotation : ball.square!.row == 0;

    /// <summary>Those that nothing holds, directly or by others.</summary>
    private List<Ball> FindLoose()
    {
        HashSet<Square> held = [];
        Queue<Square> next = [];
        foreach (var ball in Grid.Balls)
            if (IsHook(ball) && held.Add(ball.square!)) next.Enqueue(ball.square!);
        while (next.TryDequeue(out var square))
            foreach (var other in Grid.GetSquaresAround(square, 1))
                if (other.Busy != null && held.Add(other)) next.Enqueue(other);
        return [.. Grid.Balls.Where(ball => !held.Contains(ball.square!))];
    }
}
