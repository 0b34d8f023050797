/*
 * Runs an enemy snake from its first pose to being eaten, and the wave its body makes on the run.
 * OnBattleInit builds the body, OnBattleStart lets it fall and raises IsCheck, and OnWarningEvent
 * sends it off; from then OnUpdate crawls it forward until an obstacle, the finish or being eaten
 * stops it. SetIsMoveForward switches crawling and the wave together.
 */
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

/// <summary>Another snake: green and eaten as long as it is not the larger one. It flees when the player comes near.</summary>
public sealed class EnemyBehaviour : Component, IBattleListener, IWarningByPlayer
{
    private const int NodesAPoint = 3;

    private Vector3 mInitPos;
    private Quaternion mInitRot;
    private bool mIsMoveForward;

    public int mInitPoint = 1;

    /// <summary>Behind its points: when it can be eaten, and when it is the larger one.</summary>
    public Color mLessBgColor = Color.Rgb(0x2CA85A), mMoreBgColor = Color.Rgb(0xE8473F);

    public Curve mWigglingCurve = Curve.Linear((0, 0), (1, 1));
    public float mWigglingFrequency = 6, mWigglingAmplitude = 0.25f, mWigglingSpeed = 1;

    /// <summary>It stays where it is.</summary>
    public bool isLazy;

    public SnakeBehaviour Snake => Get<SnakeBehaviour>()!;
    public float WarningDis => 30;
    public Vector3 Pos => Transform.Position;
    public bool IsCheck { get; private set; }

    /// <summary>
    /// Equal points count as edible, the same rule as in PlayerBehaviour.OnTriggerEnemy: against 10
    /// points, a player with 10 sees green and one with 9 sees red.
    /// </summary>
    public void OnPlayerSnakeScoreChanged(int pointNum) =>
        Snake.UpdateSnakeColor(pointNum >= Snake.ScoreNum ? ESnakeColor.Green : ESnakeColor.Red, pointNum >= Snake.ScoreNum ? mLessBgColor : mMoreBgColor);

    /// <summary>It wiggles while it runs.</summary>
    public void SetIsMoveForward(bool value)
    {
        mIsMoveForward = value;
        Snake.EnableNodeEffect(value);
    }

    public void OnBattleInit()
    {
        Snake.Init(mInitPoint, NodesAPoint);
        Snake.SetRotation(mInitRot);
        Snake.AddNodeEffect(new EnemyWigglingEffect(mWigglingCurve, mWigglingFrequency, mWigglingAmplitude, mWigglingSpeed, World.Dice.Value));
    }

    /// <summary>
    /// Undoes OnEaten and the flight: the object is active again and back in the pose kept by
    /// OnCreate before OnBattleInit builds the body anew.
    /// </summary>
    public void OnBattleReset()
    {
        SetIsMoveForward(false);
        Object.SetActive(true);
        Transform.Position = mInitPos;
        Transform.Rotation = mInitRot;
        OnBattleInit();
    }

    public void OnBattleStart() => Snake.EnableFall = IsCheck = true;

    /// <summary>
    /// A lazy snake clears IsCheck as well, so the warning is spent though it stays put.
    /// </summary>
    public void OnWarningEvent()
    {
        if (Snake.IsDead) return;
        SetIsMoveForward(!isLazy);
        IsCheck = false;
    }

    public void OnTriggerFinish(FinishTrigger finish)
    {
        if (Snake.IsDead) return;
        SetIsMoveForward(false);
        IsCheck = false;
    }

    public void OnEaten()
    {
        SetIsMoveForward(false);
        IsCheck = false;
        WorldManager.Instance!.PlayFx(PREFAB_KEY_FXEATSNAKE, 1, Transform.Position);
        Snake.OnEaten();
        Object.SetActive(false);
    }

    protected override void OnCreate() => (mInitPos, mInitRot) = (Transform.Position, Transform.Rotation);

    protected override void OnUpdate()
    {
        if (Snake.IsDead || Snake.IsBeingEaten || !mIsMoveForward) return;
        Snake.HandleInput(new(0, 1));
        if (World.Physics3D.Ray(Transform.Position + new Vector3(0, Snake.BodyRadius, 0), Transform.Forward, 1, MASK_NOT_WALKABLE) is not null)
            SetIsMoveForward(false);
    }
}

/// <summary>A wave that goes from head to tail.</summary>
public sealed class EnemyWigglingEffect(Curve curve, float frequency, float amplitude, float speed, float start) : ISnakeNodeEffect
{
    private float mElpase = start * MathF.PI;
    private bool mIsEnable;

    public bool IsEnable
    {
        set => mIsEnable = value;
    }

    public void Update(float dt)
    {
        // Time stands still while disabled, so the body keeps its bend instead of snapping
        // straight.
        if (mIsEnable) mElpase += dt;
    }

    /// <summary>
    /// Length cancels out of the time part, so at frequency 6 and speed 1 the phase runs 7.5
    /// radians a second for long and short snakes alike. With the default curve the swing is
    /// nothing at 0 and at most 0.125 halfway. Length must not be zero, as it divides.
    /// </summary>
    public Vector3 GetNodeOffset(float length, float normalize) =>
        new(MathF.Sin(frequency * length * 0.125f * (mElpase * speed * -10 / length + normalize)) * curve.At(normalize) * amplitude, 0, 0);
}
