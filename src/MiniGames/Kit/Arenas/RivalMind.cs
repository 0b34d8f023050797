namespace Kit;

/// <summary>Somebody who takes part in a match of all against all, as his rivals see him.</summary>
public interface IRival
{
    Vector2 Place { get; }

    /// <summary>Of all that belongs to him.</summary>
    float Radius { get; }

    /// <summary>Whoever has more is to be feared.</summary>
    int Strength { get; }

    bool IsPlayer { get; }
    bool IsAlive { get; }
}

/// <summary>Something that one would like to have.</summary>
public interface IPrize
{
    Vector2 Place { get; }

    /// <summary>Nobody has taken it yet.</summary>
    bool IsThere { get; }
}

/// <summary>Where the match takes place.</summary>
public interface IRivalField
{
    /// <summary>The nearest other one who lives.</summary>
    IRival? NearestTo(IRival rival);

    IRival? Player { get; }

    /// <param name="share">The chance that it is one of the better kind.</param>
    IPrize? AnyPrize(float share);
}

public enum EAIState
{
    None,
    RandomMove,
    FindEmpty,
    CloseToEnemy,
    Pursuit,
    Flee,
}

/// <summary>
/// Steers a rival: he strolls, fetches things, goes to others and hunts whoever comes near. Larger ones he only sees in time when he is
/// wary, and then he runs. His numbers are a row of a table.
/// </summary>
public sealed class RivalMind(IRival self, IRivalField field, Dice dice)
{
    private const float StuckTime = 1, Still = 0.1f, FleeTime = 1.2f, ApproachTime = 2, Larger = 1.25f;

    private float mRandomMovePr, mFindEmptyPr, mCloseToEnemyPr, mFindWhitePr, mWarningDistance, mPursuitPlayerCD;
    private (float From, float To) strollTime, approachTime, huntTime;
    private float mDoingTime, mPursuitSpaceTime, mStuckTime;
    private Vector2 mLastPos;

    public EAIState State { get; private set; }

    /// <summary>Where he wants to go, 1 long.</summary>
    public Vector2 Way { get; private set; } = Vector2.UnitY;

    public IRival? Target { get; private set; }
    public IPrize? Prize { get; private set; }

    /// <summary>0 to 1: how much he hurries with what he does. Hunters and hunted run as fast as they can.</summary>
    public float Haste { get; private set; } = 1;

    /// <summary>In how many of all cases he notices that somebody is larger.</summary>
    public float Wariness { get; set; }

    /// <summary>Goes for the player rather than for those who are nearer.</summary>
    public bool PrefersPlayer { get; set; }

    public void Learn(RobotStaticItem row)
    {
        var chances = ArenaTables.NumbersOf(row.Param1);
        mRandomMovePr = chances[0] / 100f;
        mFindEmptyPr = chances[1] / 100f;
        mCloseToEnemyPr = chances[2] / 100f;
        strollTime = ArenaTables.RangeOf(row.Param2);
        huntTime = ArenaTables.RangeOf(row.Param5);
        approachTime = row.Param3 == "" ? (ApproachTime * 0.75f, ApproachTime * 1.5f) : ArenaTables.RangeOf(row.Param3);
        mWarningDistance = row.Param4;
        mPursuitPlayerCD = row.Param6;
        mFindWhitePr = row.Param7 / 100f;
        State = EAIState.None;
        mDoingTime = 0;
        mPursuitSpaceTime = 0;
        mStuckTime = 0;
        Target = null;
        Prize = null;
    }

    /// <summary>For so long he hunts nobody.</summary>
    public void Rest(float seconds) => mPursuitSpaceTime = seconds;

    /// <summary>A step of thought.</summary>
    public void Think(float seconds)
    {
        if (IsStuck(seconds))
        {
            Haste = dice.Value;
            Stroll(Turned(Way, dice.Range(90, 270)));
        }
        else if ((mPursuitSpaceTime -= seconds) > 0 || !Hunts()) Go(seconds);
    }

    private bool IsStuck(float seconds)
    {
        if (State == EAIState.None || Vector2.DistanceSquared(self.Place, mLastPos) >= Still * Still)
        {
            (mStuckTime, mLastPos) = (0, self.Place);
            return false;
        }

        mStuckTime += seconds;
        if (mStuckTime <= StuckTime) return false;
        mStuckTime = 0;
        return true;
    }

    /// <summary>Whether somebody has just come so near that all else must wait.</summary>
    private bool Hunts()
    {
        if (State == EAIState.Flee) return false;
        if (PrefersPlayer && field.Player is { IsAlive: true } player && Target != player && IsNear(player)) return Meet(player);
        return State != EAIState.Pursuit && field.NearestTo(self) is { } other && IsNear(other) && Meet(other);
    }

    private bool Meet(IRival other)
    {
        Target = other;
        Haste = 1;
        var isAfraid = other.Strength > self.Strength * Larger && dice.Chance(Wariness);
        (State, mDoingTime) = isAfraid ? (EAIState.Flee, FleeTime) : (EAIState.Pursuit, dice.Range(huntTime.From, huntTime.To));
        return true;
    }

    private bool IsNear(IRival other)
    {
        var reach = mWarningDistance + self.Radius + other.Radius;
        return Vector2.DistanceSquared(self.Place, other.Place) < reach * reach;
    }

    private void Go(float seconds)
    {
        mDoingTime -= seconds;
        switch (State)
        {
            case EAIState.None:
                Choose();
                break;
            case EAIState.RandomMove:
                if (mDoingTime <= 0) State = EAIState.None;
                break;
            case EAIState.FindEmpty:
                if (Prize is { IsThere: true }) Head(Prize.Place - self.Place);
                else State = EAIState.None;
                break;
            case EAIState.Flee:
                if (mDoingTime < 0 || Target is not { IsAlive: true }) State = EAIState.None;
                else Head(self.Place - Target.Place);
                break;
            default:
                if (Target is not { IsAlive: true }) State = EAIState.None;
                else if (mDoingTime >= 0) Head(Target.Place - self.Place);
                else
                {
                    if (State == EAIState.Pursuit && Target.IsPlayer) mPursuitSpaceTime = mPursuitPlayerCD;
                    State = EAIState.None;
                    Target = null;
                }

                break;
        }
    }

    private void Choose()
    {
        Haste = dice.Value;
        var draw = dice.Value;
        if (draw <= mRandomMovePr)
        {
            var angle = dice.Range(0, MathF.Tau);
            Stroll(new(MathF.Cos(angle), MathF.Sin(angle)));
        }
        else if (draw - mRandomMovePr <= mFindEmptyPr)
        {
            if (field.AnyPrize(mFindWhitePr) is { } found)
            {
                Prize = found;
                State = EAIState.FindEmpty;
            }
        }
        else if (draw - mRandomMovePr - mFindEmptyPr <= mCloseToEnemyPr && field.NearestTo(self) is { } other)
        {
            Target = other;
            State = EAIState.CloseToEnemy;
            mDoingTime = dice.Range(approachTime.From, approachTime.To);
        }
    }

    private void Stroll(Vector2 way)
    {
        State = EAIState.RandomMove;
        mDoingTime = dice.Range(strollTime.From, strollTime.To);
        Head(way);
    }

    private void Head(Vector2 way)
    {
        if (way.LengthSquared() > 0.0001f) Way = Vector2.Normalize(way);
    }

    private static Vector2 Turned(Vector2 way, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(way.X * cos - way.Y * sin, way.X * sin + way.Y * cos);
    }
}
