namespace RescueLine;

/// <summary>Leads from round to round, and tells the host how one ended, a little later than the player sees it.</summary>
public sealed class WorldManager() : Rounds<WorldManager, EGameState>(playing: EGameState.Battle, over: EGameState.Over)
{
    /// <summary>How the last second is seen: so slowly, and so much nearer.</summary>
    private const float Breathless = 0.6f, Closer = 0.8f, Coming = 0.5f;

    private (Vector3 Place, float HalfHeight) view;

    public Camera mCamera = null!;
    public Emitter mLeftWinFx = null!;
    public Emitter mRightWinFx = null!;

    [field: NotStored] public LevelBehaviour? Level { get; private set; }

    public Camera WorldCamera => mCamera;

    private InGameUI Signs => GetBelow<InGameUI>(true)!;

    public void InitBattle(int levelId)
    {
        Signs.InitUI(levelId);
        Level = GetBelow<LevelBehaviour>()!;
        Level.SetDrawCtrl(GetBelow<DrawController>()!);
        Level.OnBattleInit();
        CurGameState = EGameState.Ready;
        StartBattleMode();
    }

    public void StartBattleMode()
    {
        CurGameState = EGameState.Battle;
        Signs.StartBattle();
        Level!.OnBattleStart();
    }

    /// <summary>Everything goes back to where it was, and one may draw again.</summary>
    public override void ResetBattle()
    {
        if (CurGameState is EGameState.Ready or EGameState.Reset) return;
        CurGameState = EGameState.Reset;
        StopRoutines();
        StopWinFx();
        mCamera.Object.KillTweens();
        World.Clock.Scale = 1;
        mCamera.HalfHeight = view.HalfHeight;
        mCamera.Transform.Position = view.Place;
        Signs.ResetUI();
        Level!.OnBattleReset();
        StartBattleMode();
    }

    /// <summary>Before the last second everybody holds his breath.</summary>
    public void ComeCloser()
    {
        World.Clock.Scale = Breathless;
        var room = new Vector3(mCamera.Aspect, 1, 0) * (view.HalfHeight * (1 - Closer));
        var goal = GetBelow<PlayerBehaviour>() is { } her ? her.Transform.Position : view.Place;
        mCamera.HalfHeightTo(view.HalfHeight * Closer, Coming).Ease(Ease.SineInOut);
        mCamera.Transform.MoveTo(view.Place + Vector3.Clamp((goal - view.Place) with { Z = 0 }, -room, room), Coming).Ease(Ease.SineInOut);
    }

    public void OnFail()
    {
        if (!End(won: false)) return;
        World.Clock.Scale = 1;
        Signs.PlayFailEffect();
        SoundManager.Instance!.PlayFail();
    }

    public void OnSuccess()
    {
        if (!End(won: true)) return;
        World.Clock.Scale = 1;
        mLeftWinFx.Play();
        mRightWinFx.Play();
        Signs.PlayWinEffect();
        SoundManager.Instance!.PlayWin();
    }

    /// <param name="fxKey">What the pool knows it by.</param>
    /// <param name="parent">Without one it hangs here.</param>
    public void PlayFx(string fxKey, float duration, Vector3 pos, Transform? parent = null) =>
        PrefabPoolManager.Instance!.Play(fxKey, duration, pos, parent != null ? parent : Transform);

    public bool IsVisibleInCamera(Vector3 pos) =>
        mCamera.WorldToView(pos) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: >= 0 } seen && seen.Z <= mCamera.Far;

    public bool IsOverGUI(Vector2 screenPos) => World.Pointers.IsOverInterface(screenPos);

    protected override void OnStart()
    {
        view = (mCamera.Transform.Position, mCamera.HalfHeight);
        var place = mCamera.Transform.Position with { Z = 0 };
        var side = mCamera.HalfHeight * mCamera.Aspect;
        var height = new Vector3(0, mCamera.HalfHeight / 6, 0);
        // Each stands on the other side, and throws across the picture.
        mLeftWinFx.Transform.Position = place + Vector3.UnitX * side - height;
        mRightWinFx.Transform.Position = place - Vector3.UnitX * side - height;
        StopWinFx();
    }

    private void StopWinFx()
    {
        mLeftWinFx.Stop();
        mRightWinFx.Stop();
    }
}
