namespace PathGlider;

/// <summary>Hears of the phases of a round.</summary>
public interface IBattleStateListener
{
    /// <summary>Everything goes back to its place within so many seconds.</summary>
    void OnResetBattle(float duration) { }

    void OnStartDraw() { }

    void OnStartRun() { }
}

/// <summary>Leads from drawing to flying to the end, and tells the host a little later than the player sees it.</summary>
public sealed class WorldManager() : Rounds<WorldManager, EGameState>(playing: EGameState.Running, over: EGameState.Over)
{
    private const float TimeToTaste = 1.4f, Return = 0.5f;

    private DrawController mDrawCtrl = null!;
    private PlayerController mPlayerCtrl = null!;
    private LevelBehaviour mLevelBehaviour = null!, mFirst = null!;

    /// <summary>The flight that is on: the first one, or that back to the next cake.</summary>
    public LevelBehaviour Flight => mLevelBehaviour;

    public bool IsOnWayBack => mLevelBehaviour != mFirst;

    /// <summary>How far the acrobat has come beyond the cake; below 0 he is short of it.</summary>
    public float Missed
    {
        get
        {
            var cake = mLevelBehaviour.things.GetBelow<Destination>()!.Transform.Position.X;
            return (mPlayerCtrl.mRole.Place.X - cake) * MathF.Sign(cake - mLevelBehaviour.StartPos.X);
        }
    }

    private InGameUI Signs => GetBelow<InGameUI>(true)!;

    public void InitBattle(int levelID)
    {
        mLevelBehaviour = mFirst = GetBelow<LevelBehaviour>()!;
        mPlayerCtrl.InitStartPos(mLevelBehaviour.StartPos, mLevelBehaviour.FaceType);
        Signs.InitUI(levelID);
        StartBattleMode();
    }

    public void StartBattleMode()
    {
        CurGameState = EGameState.Drawing;
        Signs.StartBattle();
        mDrawCtrl.SetDrawInfo(mLevelBehaviour.StartPos, OnDrawComplete);
        Tell(static one => one.OnStartDraw());
    }

    public void OnDrawComplete(Vector3[] posArr, int posNum)
    {
        CurGameState = EGameState.Running;
        Tell(static one => one.OnStartRun());
        mPlayerCtrl.StartMove(posArr, posNum);
    }

    public void OnFail() => End(won: false);

    public void OnSuccess()
    {
        if (CurGameState != EGameState.Running) return;
        if (mLevelBehaviour.next is { IsDestroyed: false } next)
        {
            CurGameState = EGameState.Over;
            FlyingText.Show(World, "And back!", new(0, 3, -5));
            World.Sounds.Play("star 2");
            this.StartDelayCall(TimeToTaste, () => Begin(next));
            return;
        }

        End(won: true);
        Signs.PlayVictoryEffect();
        SoundManager.Instance!.PlayVictory();
    }

    public override void ResetBattle()
    {
        if (CurGameState is EGameState.Ready or EGameState.Reset) return;
        StopRoutines();
        Begin(mFirst);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        mDrawCtrl = GetBelow<DrawController>()!;
        mPlayerCtrl = GetBelow<PlayerController>()!;
    }

    private void Begin(LevelBehaviour flight)
    {
        CurGameState = EGameState.Reset;
        if (flight != mLevelBehaviour)
        {
            mLevelBehaviour.things.SetActive(false);
            mLevelBehaviour = flight;
            flight.things.SetActive(true);
            mPlayerCtrl.GoTo(flight.StartPos, flight.FaceType, Return);
        }

        Tell(static one => one.OnResetBattle(Return));
        this.StartDelayCall(Return, StartBattleMode);
    }

    private void Tell(Action<IBattleStateListener> phase)
    {
        foreach (var one in Object.GetAllBelow<IBattleStateListener>(true)) phase(one);
    }
}

/// <summary>On the root of a level, and of its way back: where the flight begins.</summary>
public sealed class LevelBehaviour : Component, IBattleStateListener
{
    public Vector3 mStartPos;
    public EFaceType mFaceType;

    /// <summary>Shows a good way while one draws.</summary>
    public SceneObject? mGuideObj;

    /// <summary>A line that leads into the cake, for players who show how it goes.</summary>
    public List<Vector2> answer = [];

    /// <summary>What stands there during this flight.</summary>
    public SceneObject things = null!;

    /// <summary>Begins where this one has ended.</summary>
    public LevelBehaviour? next;

    public Vector3 StartPos => mStartPos;

    public EFaceType FaceType => mFaceType;

    public void OnStartDraw()
    {
        if (mGuideObj != null) mGuideObj.SetActive(true);
    }

    public void OnStartRun()
    {
        if (mGuideObj != null) mGuideObj.SetActive(false);
    }
}

/// <summary>The cake. Only from above one lands in it.</summary>
public sealed class Destination : Component, IBattleStateListener, IContactHooks
{
    private const float Squashed = 0.3f;

    public Transform cake = null!;
    public Transform cream = null!;

    public void OnResetBattle(float duration)
    {
        cream.Object.SetActive(false);
        Float(true);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Whoever lies beside it may still touch its rim.
        if (contact.OtherObject.GetAbove<PlayerController>() is not { } flyer || flyer.mRole.Place.Y < Transform.Position.Y
            || !flyer.OnTriggerDestination()) return;
        cake.PunchScale(new Vector3(0.12f, -Squashed, 0.12f) * cake.LocalScale.X, 0.5f);
        Float(false);
        var size = cream.LocalScale;
        flyer.mRole.Land(cream.Position + new Vector3(0, 0.3f, 1));
        cream.Object.SetActive(true);
        cream.LocalScale = size * 0.2f;
        cream.ScaleTo(size, 0.2f).Ease(Ease.BackOut);
        World.Sounds.Play("splash");
    }

    /// <summary>A cake that swims waits once somebody sits in it.</summary>
    private void Float(bool goes)
    {
        if (GetAbove<MoveYoyo>() is { } raft) raft.Enabled = goes;
    }
}
