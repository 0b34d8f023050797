/*
 * Turns the finger's strokes into crawling and decides what food, gates, hazards and other snakes
 * do to the player's snake. Init sets it up, OnBattleStart opens it to touch, and OnUpdate then
 * feeds strokes to SnakeBehaviour until the finish or death clears mIsTouchable. Triggers that
 * change points also tell the level, and hazards and gates finish with EndIfDead, since they can
 * take points. Bounces from collisions and from MindWalls share one count, which kills at
 * MostBumps.
 */
using System.Collections;
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

/// <summary>The snake that the player steers: it crawls while a finger is down.</summary>
public sealed class PlayerBehaviour : Component
{
    private const int NodesAPoint = 7, Hurt = 5;
    private const float Unhurt = 2, BetweenBounces = 0.3f, Moment = 1;

    /// <summary>Seconds of crawling against something until it starts back, and how far it comes at least in a frame if there is nothing.</summary>
    private const float Stuck = 0.8f, Slowest = 0.01f;

    /// <summary>So often it is thrown back without having come farther meanwhile: then it has had enough.</summary>
    private const int MostBumps = 5;

    /// <summary>Without a finger it looks round at us.</summary>
    private const float Waiting = 158;

    private static readonly Color Blue = new(0.298f, 0.592f, 1);

    private Vector3 mInitPos;
    private int mInitScoreVal;
    private ESnakeColor mSnakeColor;
    private bool mIsTouchable, mIsTouching;
    private Vector2 mLastTouchPos;
    /// <summary>
    /// mLastDamageTime at -1 means not hurt yet, which lets the first hit of a battle through at
    /// once.
    /// </summary>
    private float mLastDamageTime = -1, mLastBounusTime = -1;
    private Routine? mBounusCor;
    /// <summary>
    /// farthest is the best Z reached, and beating it clears bumps; last is the Z of the previous
    /// held frame, against which stuckFor is judged.
    /// </summary>
    private float farthest, last, stuckFor;
    private int bumps;

    public SnakeBehaviour Snake => Get<SnakeBehaviour>()!;

    /// <summary>It has not come to the pillars yet.</summary>
    public bool IsCrawling => mIsTouchable;

    /// <summary>It was held against a wall for too long.</summary>
    public bool HasGivenUp => bumps == MostBumps;

    private static WorldManager Game => WorldManager.Instance!;

    private static SoundManager Sounds => SoundManager.Instance!;

    public void Init(Vector3 initPos, int scoreVal, ESnakeColor color)
    {
        mInitPos = initPos;
        mInitScoreVal = scoreVal;
        mSnakeColor = color;
        Transform.LocalPosition = initPos;
        Transform.LocalRotation = Quaternion.Identity;
        Snake.Init(scoreVal, NodesAPoint);
        Snake.SetRotation(Quaternion.Identity);
        Snake.UpdateSnakeColor(color, Blue);
    }

    public void OnBattleReset()
    {
        // Bounces and swallowing run as routines and would otherwise run on into the fresh snake.
        StopRoutines();
        Snake.ResetSnake();
        Init(mInitPos, mInitScoreVal, mSnakeColor);
    }

    public void OnBattleStart()
    {
        mIsTouchable = true;
        mIsTouching = false;
        Snake.EnableFall = true;
        mLastDamageTime = -1;
        farthest = Transform.Position.Z;
        last = Transform.Position.Z;
        stuckFor = 0;
        bumps = 0;
    }

    public bool IsOverGUI(Vector2 screenPos) => World.Pointers.IsOverInterface(screenPos);

    public void OnTriggerBodyDamage()
    {
        // A hit at 10.0 seconds shields until 12.0, so a body lying across a hazard loses 5 points
        // once in 2 seconds at most.
        if (Snake.IsDead || (mLastDamageTime > 0 && Clock.Time - mLastDamageTime < Unhurt)) return;
        mLastDamageTime = Clock.Time;
        Snake.ChangeScore(EScoreMode.Damage, -Hurt);
        FlyingText.Show(World, $"-{Hurt}", Transform.Position + Vector3.UnitY, color: Color.Rgb(0xFF6B5E));
        Sounds.PlayHit();
        Game.Level.OnPlayerSnakeScoreChanged();
        EndIfDead();
    }

    public void OnTriggerHeadBounus(Collider collider, IsBounce wall)
    {
        if (!Snake.IsDead) TriggerBounus(collider, WayFrom(collider));
    }

    public void TriggerBounus(Collider collider, Vector3 dir)
    {
        if (Clock.Time - mLastBounusTime < BetweenBounces) return;
        Bounce(collider.ClosestPoint(Transform.Position), dir);
    }

    public void OnTriggerFinish(FinishTrigger finish)
    {
        if (Snake.IsDead || !mIsTouchable) return;
        // Makes the finish count once a battle, and stops OnUpdate from steering while
        // FinishBehaviour moves the snake.
        mIsTouchable = false;
        mIsTouching = false;
        Snake.EnableFall = false;
        Game.Level.OnTriggerFinish();
    }

    public void OnTriggerBall(ScoreBall ball)
    {
        if (Snake.IsDead) return;
        Snake.ChangeScore(EScoreMode.Ball, ball.AddScoreVal);
        Sounds.PlayEatBall();
        Game.PlayFx(PREFAB_KEY_FXADDONE, Moment, ball.Transform.Position + new Vector3(0, 2 * Snake.BodyRadius + 1, 0));
        Game.PlayFx(PREFAB_KEY_FXEATBALL, Moment, ball.Transform.Position);
        ball.OnEaten();
        Game.Level.OnPlayerSnakeScoreChanged();
    }

    public void OnTriggerDoor(Collider collider, ScoreChangeDoor door)
    {
        if (Snake.IsDead) return;
        Game.PlayFx(PREFAB_KEY_FXPASSGATE, Moment, collider.Transform.Position + Vector3.UnitY);
        // A spent gate still shows the passing effect but changes no points.
        if (!door.IsEnable) return;
        var isGood = door.ChangeType == ScoreChangeDoor.EChangeType.AddPoint;
        var over = Transform.Position + new Vector3(0, 2 * Snake.BodyRadius, 0);
        if (isGood) Sounds.PlayPositiveDoor();
        else Sounds.PlayNegativeDoor();
        Game.PlayFx(isGood ? PREFAB_KEY_FXPOSITIVEDOOR : PREFAB_KEY_FXNEGATIVEDOOR, Moment, over);
        Snake.ChangeScore(EScoreMode.Door, isGood ? door.ChangeNum : -door.ChangeNum);
        door.OnEaten();
        Game.Level.OnPlayerSnakeScoreChanged();
        EndIfDead();
    }

    /// <param name="bodyIndex">Where it was bitten; -1 for its head.</param>
    public void OnTriggerEnemy(Collider collider, EnemyBehaviour enemy, int bodyIndex)
    {
        // An enemy bitten in the body stays active while it is swallowed; IsBeingEaten keeps it
        // from paying twice.
        if (Snake.IsDead || enemy.Snake.IsDead || enemy.Snake.IsBeingEaten) return;
        var points = enemy.Snake.ScoreNum;
        // A tie goes to the player: 10 against 10 eats, 9 against 10 is thrown back.
        if (Snake.ScoreNum < points)
        {
            TriggerBounus(collider, WayFrom(collider));
            return;
        }

        Snake.ChangeScore(bodyIndex < 0 ? EScoreMode.EatEnemyHead : EScoreMode.EatEnemyBody, points);
        FlyingText.Show(World, $"+{points}", Transform.Position + new Vector3(0, 1.2f, 0));
        Game.Level.OnPlayerSnakeScoreChanged();
        if (bodyIndex < 0) enemy.OnEaten();
        else StartRoutine(CoroutineEatEnemy(enemy, bodyIndex));
        Sounds.PlayEatSnake();
    }

    public IEnumerator CoroutineEatEnemy(EnemyBehaviour enemy, int bodyIndex)
    {
        // Waits for the swallowing to end, as OnEaten switches the enemy off.
        yield return Snake.CoroutineEatSnake(enemy.Snake, bodyIndex);
        enemy.OnEaten();
    }

    protected override void OnUpdate()
    {
        // Set before the return below, so that the glance also goes back to 0 when steering ends.
        Snake.glance = mIsTouchable && !mIsTouching && !Snake.IsDead ? Waiting : 0;
        if (!mIsTouchable) return;
        var input = World.Input;
        // A press that begins on the interface leaves mIsTouching false, so the rest of that hold
        // is ignored too.
        if (input.WentDown && !IsOverGUI(input.Position))
        {
            if (mIsTouching) return;
            mIsTouching = true;
            mLastTouchPos = input.Position;
            Game.Level.OnPlayerTouchEvent();
            GameSigns.HideHint(World);
        }
        else if (input.IsHeld && mIsTouching && Clock.UnscaledDelta > 0)
        {
            // A stroke is as strong in few long frames as in many short ones.
            Snake.HandleInput((input.Position - mLastTouchPos) * (Stage.UsualFrame / Clock.UnscaledDelta));
            // Not reached in a frame of zero length, so a stroke made then is kept for the next
            // one.
            mLastTouchPos = input.Position;
            MindWalls();
        }
        else if (!input.IsHeld) mIsTouching = false;
    }

    private void Bounce(Vector3 place, Vector3 dir)
    {
        mBounusCor?.Stop();
        Game.PlayFx(PREFAB_KEY_FXHIT, Moment, place);
        Sounds.PlayHit();
        mLastBounusTime = Clock.Time;
        // Four bumps throw it back and the fifth kills it, unless MindWalls clears the count in
        // between. bumps then stays at 5, which HasGivenUp reads.
        if (++bumps < MostBumps)
        {
            mBounusCor = StartRoutine(Snake.CoroutineBounus(dir));
            return;
        }

        Snake.TriggerDead();
        EndIfDead();
    }

    /// <summary>Who is held against a wall starts back from it, so that one sees the way round.</summary>
    private void MindWalls()
    {
        var place = Transform.Position.Z;
        // Measured from the best place, not the last one, so coming back to the same wall after a
        // bounce does not clear the count.
        if (place > farthest + 0.05f)
        {
            farthest = place;
            bumps = 0;
        }

        // Runs in held frames, so lifting the finger halts the count without clearing it. At 60
        // frames a second, about 48 frames in a row without gaining more than 0.01 units lead to a
        // bounce.
        stuckFor = Snake.IsDoingBounus || place > last + Slowest ? 0 : stuckFor + Clock.Delta;
        last = place;
        if (stuckFor < Stuck) return;
        stuckFor = 0;
        Bounce(Transform.Position + Transform.Forward, -Vector3.UnitZ);
    }

    private Vector3 WayFrom(Collider collider)
    {
        // Points away from the collider on the level. When the head's place is its own nearest
        // point there is no direction to take, and it goes straight back.
        var way = (Transform.Position - collider.ClosestPoint(Transform.Position)) with { Y = 0 };
        return way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : -Vector3.UnitZ;
    }

    private void EndIfDead()
    {
        // Called after each loss of points or fatal bump; input closes before the level hears of
        // the death.
        if (!Snake.IsDead) return;
        mIsTouchable = false;
        mIsTouching = false;
        Game.Level.OnPlayerDead();
    }
}
