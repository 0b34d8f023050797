namespace SnakeRunner;

/// <summary>Something to eat.</summary>
public sealed class ScoreBall : Component, IBattleListener
{
    public int mAddScoreVal = 1;

    public int AddScoreVal => mAddScoreVal;

    public void OnBattleReset() => Object.SetActive(true);

    public void OnBattleInit() { }

    public void OnBattleStart() { }

    public void OnEaten() => Object.SetActive(false);
}

/// <summary>A gate that gives points or takes them, once.</summary>
public sealed class ScoreChangeDoor : Component, IBattleListener
{
    private bool mIsEnable = true;

    public EChangeType mChangeType;
    public int mChangeNum;

    /// <summary>Its number, and what hangs in it until somebody has passed.</summary>
    public SceneObject mUICanvas = null!, curtain = null!;

    public enum EChangeType
    {
        AddPoint,
        SubPoint,
    }

    public EChangeType ChangeType => mChangeType;
    public int ChangeNum => mChangeNum;

    public bool IsEnable
    {
        get => mIsEnable;
        set
        {
            mIsEnable = value;
            mUICanvas.SetActive(value);
            curtain.SetActive(value);
        }
    }

    public void OnBattleInit() => IsEnable = true;

    public void OnBattleReset() => IsEnable = true;

    public void OnBattleStart() { }

    public void OnEaten() => IsEnable = false;
}

/// <summary>Opens the mouth of its snake when something good is just ahead.</summary>
public sealed class FoodChecker : Component
{
    private readonly List<Collider> mFoodBuffer = [];

    public Vector3 mDetectionOffset = new(0, 0.3f, 0.9f), mDetectionSize = new(1.2f, 0.8f, 1.4f);

    protected override void OnUpdate()
    {
        mFoodBuffer.Clear();
        World.Physics3D.OverlapAll(Probe.Box(mDetectionSize, Transform.Rotation), Transform.Position + mDetectionOffset,
            ~GameDefine.MASK_GROUND & ~(1 << GameDefine.LAYER_SNAKE), into: mFoodBuffer);
        var snake = Get<SnakeBehaviour>()!;
        if (mFoodBuffer.Exists(static food => food.Get<ScoreBall>() != null)) snake.OpenMouth();
        else snake.CloseMouth();
    }
}

/// <summary>Throws back the head that runs into it.</summary>
public sealed class IsBounce : Component;

/// <summary>Hurts every body that touches it.</summary>
public sealed class Damage : Component;

/// <summary>A piece of road, and how far it goes to both sides.</summary>
public sealed class RoadBehaviour : Component
{
    public float mRoadWidth = 5;

    public float minX => Transform.Position.X - mRoadWidth * 0.5f * Transform.LocalScale.X;

    public float maxX => Transform.Position.X + mRoadWidth * 0.5f * Transform.LocalScale.X;
}

/// <summary>Sinks when the player has passed, or it would stand before the camera.</summary>
public sealed class Passed : Component, IBattleListener
{
    private const float Behind = 1.2f, Seconds = 0.3f;

    private Vector3 size;
    private bool isGone;

    public void OnBattleInit() { }

    public void OnBattleStart() { }

    public void OnBattleReset()
    {
        this.KillTweens();
        Transform.KillTweens();
        Transform.LocalScale = size;
        isGone = false;
    }

    protected override void OnCreate() => size = Transform.LocalScale;

    protected override void OnUpdate()
    {
        if (isGone || WorldManager.Instance!.Level.Player.Transform.Position.Z < Transform.Position.Z + Behind) return;
        isGone = true;
        Transform.ScaleTo(0, Seconds).Ease(Ease.QuadIn);
    }
}

/// <summary>The line before the pillars.</summary>
public sealed class FinishTrigger : Component;
