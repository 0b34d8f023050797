using System.Collections;

namespace ZiredozEdarazEnter;

public enum BoostType
{
    ExtraSwitchBallsBoost,
    ColorBallBoost,
    AimBoost,
}

/// <summary>What helps the player in a level.</summary>
public static class BoostVariables
{
    private static readonly PerGame<(bool Aim, bool Extra)> One = new();

    /// <summary>The line is shown to its end.</summary>
    public static bool AimBoost
    {
        get => One.Value.Aim;
        set => One.Value = One.Value with { Aim = value };
    }

    /// <summary>One more bubble waits.</summary>
    public static bool ExtraSwitchBallsBoost
    {
        get => One.Value.Extra;
        set => One.Value = One.Value with { Extra = value };
    }

    public static void ResetBoosts() => One.Value = default;
}

// What the bubbles with a power do.
public sealed partial class mainscript
{
    private const int Vine = 6;

    public void Boost(BoostType type)
    {
        if (type == BoostType.AimBoost) BoostVariables.AimBoost = true;
        if (type == BoostType.ExtraSwitchBallsBoost) BoostVariables.ExtraSwitchBallsBoost = true;
        if (type == BoostType.ColorBallBoost)
        {
            lauchingBall!.itemKind = creatorBall.GetItemKindByColor(ItemColor.random);
            lauchingBall.colorBoost = true;
        }

        World.Effects.Play("magic", boxCatapult.Position with { Z = -4 }, 0.7f);
        Refill();
    }

    /// <summary>Burns all around a bubble, then tells.</summary>
    public void DestroyAround(Ball ball, int radius, Action? done = null) => Run(DestroyAround(ball.square!, radius), done);

    /// <summary>Clears its row: with water everything, else what can burst.</summary>
    public void DestroyLine(Ball ball, bool waterEffect, Action? done = null)
    {
        if (!waterEffect) ComboCount++;
        Run(waterEffect ? DestroyLine(ball.square!) : destroyBallsArray(GetLine(ball), false), done);
    }

    public List<Ball> GetLine(Ball ball) => Held(RowOf(ball.square!));

    /// <summary>Lets a vine grow out of a bubble, which it bursts.</summary>
    public void GrowEffectPub(Ball ball, Action? done = null)
    {
        Run(GrowEffect(ball.square!), done);
        ball.destroy(false, skip: ball.PowerUp);
    }

    /// <summary>Waits, then tells; or tells first.</summary>
    public void ExtraTimer(float sec, bool dowhile, Action done)
    {
        if (dowhile) done();
        else CallLater(done, sec);
    }

    public void Execute(Powerups power, Square square) => Run(power switch
    {
        Powerups.FIRE => DestroyAround(square, 2),
        Powerups.TRIPLE => DestroyAround(square, 1),
        Powerups.WATER => DestroyLine(square),
        _ => GrowEffect(square),
    });

    /// <summary>The next shot waits until it is over.</summary>
    private void Run(IEnumerator effect, Action? done = null)
    {
        running++;
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return effect;
            running--;
            done?.Invoke();
        }
    }

    /// <summary>Burns all around, ring by ring. Stones stay.</summary>
    private IEnumerator DestroyAround(Square square, int radius)
    {
        var burning = Grid.GetSquaresAround(square, radius);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.Boom);
        foreach (var cell in burning)
        {
            World.Effects.Play("fire", cell.Transform.Position with { Z = -2 }, 0.45f);
            if (cell.row % 2 == 0) yield return null;
        }

        yield return Wait.Seconds(0.15f);
        yield return destroyBallsArray(Held(burning), false);
    }

    /// <summary>Floods a row, stones and all, from here to both sides. Other water in it only joins in.</summary>
    private IEnumerator DestroyLine(Square square)
    {
        var row = RowOf(square);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.wave);
        foreach (var (i, cell) in row.Index())
        {
            World.Effects.Play("splash", cell.Transform.Position with { Z = -2 }, 0.5f);
            if (i % 2 == 0) yield return Wait.Seconds(0.02f);
        }

        foreach (var ball in Held(row))
        {
            ball.destroy(true, skip: Powerups.WATER);
            yield return Wait.Seconds(0.01f);
        }
    }

    /// <summary>A vine climbs from the cell above, and takes along what is in its way.</summary>
    private IEnumerator GrowEffect(Square square)
    {
        SoundBase.Instance!.PlaySound(SoundBase.Instance.leaf);
        for (var row = square.row - 1; row >= Math.Max(0, square.row - 1 - Vine); row--)
        {
            var cell = Grid.GetSquare(row, square.col);
            World.Effects.Play("leaves", cell.Transform.Position with { Z = -2 }, 0.6f);
            yield return Wait.Seconds(0.05f);
            if (cell.Busy is var ball && ball != null) ball.destroy(false);
        }
    }

    /// <summary>The nearest first.</summary>
    private List<Square> RowOf(Square square)
    {
        var row = Grid.GetSquares(new(LevelData.maxCols - 1, square.row), new(0, square.row));
        row.Sort((a, b) => Math.Abs(a.col - square.col).CompareTo(Math.Abs(b.col - square.col)));
        return row;
    }

    private static List<Ball> Held(List<Square> cells) => [.. cells.Select(cell => cell.Busy).OfType<Ball>()];
}
