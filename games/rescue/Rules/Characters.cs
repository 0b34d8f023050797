namespace RescueLine;

/// <summary>On what harms others when it touches them.</summary>
public sealed class Damage : Component;

public sealed class ColliderTypeConfig : Component
{
    public EColliderType type;
}

/// <summary>The one to be saved. What harms her is seen at once; whether the round is lost is judged elsewhere.</summary>
public sealed class PlayerBehaviour : Component, IBattleListener, ITriggerHooks
{
    public SceneObject mIdleGo = null!;
    public SceneObject mVictoryGo = null!;
    public SceneObject mDeadGo = null!;

    private EModelState mModelState;

    public void OnBattleInit(bool isReset) => UpdateModelState(EModelState.Idle);

    public void OnBattleWin() => UpdateModelState(EModelState.Victory);

    public void ForceFail(Sprite? culprit = null)
    {
        UpdateModelState(EModelState.Dead);
        WorldManager.Instance!.Level!.OnTriggerFail(null, culprit);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (mModelState == EModelState.Idle && other.Get<Damage>() != null) UpdateModelState(EModelState.Dead);
    }

    private void UpdateModelState(EModelState state)
    {
        if (state == mModelState) return;
        mModelState = state;
        mIdleGo.SetActive(state == EModelState.Idle);
        mVictoryGo.SetActive(state == EModelState.Victory);
        mDeadGo.SetActive(state == EModelState.Dead);
    }
}

/// <summary>Somebody who can be stopped by what he sends.</summary>
public sealed class EnemyBehaviour : Component, IBattleListener, ITriggerHooks
{
    public SceneObject mIdleGo = null!;
    public SceneObject mDeadGo = null!;
    public BoundCalls mDeadEvent = new();

    private EModelState mModelState;

    public bool IsDead => mModelState == EModelState.Dead;

    public void OnBattleInit(bool isReset) => UpdateModelState(EModelState.Idle);

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (IsDead || other.Get<Damage>() == null) return;
        UpdateModelState(EModelState.Dead);
        mDeadEvent.Run();
    }

    private void UpdateModelState(EModelState state)
    {
        if (state == mModelState) return;
        mModelState = state;
        mIdleGo.SetActive(state == EModelState.Idle);
        mDeadGo.SetActive(state == EModelState.Dead);
    }
}

/// <summary>Tells the things of a level what to do when: in each phase of the round, when something comes by, and at moments of an animation.</summary>
public sealed class EventCenter : Component, IBattleListener, ITriggerHooks
{
    public BoundCalls mInitOrResetEvent = new(), mStartEvent = new(), mDrawEndEvent = new(), mWinEvent = new(), mFailEvent = new();
    public List<TriggerConfig> mTriggerConfigs = [];
    public List<AnimatorConfig> mAnimatorConfigs = [];

    public void OnBattleInit(bool isReset) => mInitOrResetEvent.Run();

    public void OnBattleStart() => mStartEvent.Run();

    public void OnDrawEnd() => mDrawEndEvent.Run();

    public void OnBattleWin() => mWinEvent.Run();

    public void OnBattleFail() => mFailEvent.Run();

    /// <summary>For the events of an animation.</summary>
    public void OnAnimatorEvent(string eventName)
    {
        foreach (var config in mAnimatorConfigs)
            if (config.eventName == eventName) config.onEvent.Run();
    }

    void ITriggerHooks.OnTriggerEnter(Collider other) => Tell(other, EColliderState.Enter);

    void ITriggerHooks.OnTriggerExit(Collider other) => Tell(other, EColliderState.Exit);

    private void Tell(Collider other, EColliderState state)
    {
        var kind = other.Get<ColliderTypeConfig>()?.type ?? 0;
        foreach (var config in mTriggerConfigs)
        {
            if (config.colliderState != state) continue;
            if (config.isOnlyBattling && WorldManager.Instance!.CurGameState != EGameState.Battle) return;
            if ((kind & config.colliderType) != 0) config.onEvent.Run();
        }
    }

    [Stored]
    public sealed class TriggerConfig
    {
        /// <summary>After the end of a round neither this nor any later one is looked at.</summary>
        public bool isOnlyBattling;

        public EColliderType colliderType;
        public EColliderState colliderState;
        public BoundCalls onEvent = new();
    }

    [Stored]
    public sealed class AnimatorConfig
    {
        public string eventName = "";
        public BoundCalls onEvent = new();
    }
}
