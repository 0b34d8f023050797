namespace ZaziZideZad;

/// <summary>
/// The runner. Her score decides in which of five states she is: what she wears, how she runs and how fast, and how many lumps of mud still hang on
/// her. Whatever lies on the track tells her what it does to her.
/// </summary>
public sealed partial class Player : Component
{
    private const int Lumps = 10, DesignWidth = 720;

    /// <summary>How she runs in each state, and how many times as fast as that motion was made.</summary>
    private static readonly (string Motion, float Speed)[] Runs = [("plod", 2.2f), ("walk", 1.5f), ("run", 0.95f), ("run", 1.05f), ("run", 1.15f)];

    private static readonly Vector2 BarAside = new(0, 360);

    public Emitter[] Fx_BadSmell = [];
    public Emitter[] Fx_BestSkin = [];
    public Emitter[] Fx_AddMan = [];
    public Emitter[] Fx_MinusMan = [];
    public Emitter[] Fx_Drool = [];
    public Emitter[] Fx_Cry = [];
    public Emitter[] Fx_Foam = [];

    /// <summary>The brush that is at work on her.</summary>
    public SceneObject Fx_Tixvdao = null!;

    /// <summary>A lump of mud that falls off.</summary>
    public SceneObject Fx_RemoveMao = null!;

    /// <summary>What hangs on her, in the order in which it goes.</summary>
    public SceneObject[] Hairs = [];

    // In hundredths of a unit for each step of physics.
    public int moveSpeedZ_1 = 225;
    public int moveSpeedZ_2 = 250;
    public int moveSpeedZ_3 = 275;
    public int moveSpeedZ_4 = 300;
    public int moveSpeedZ_5 = 325;

    /// <summary>Degrees.</summary>
    public float maxRotate = 35;

    /// <summary>So far a finger goes for that, on a screen of 720 dots.</summary>
    public float maxMouseDistance = 160;

    public float rotateBackTime = 0.25f;

    private Vector3 InitPosition;
    private Vector3 InitRotation;
    private (string Motion, float Speed) shown;

    [field: NotStored] public int curHp { get; private set; }

    public LevelStaticItem? curlevelSI { get; private set; }

    [field: NotStored] public bool IsTizi { get; set; }
    [field: NotStored] public bool IsTiziFly { get; set; }
    [field: NotStored] public bool IsSpring { get; set; }
    [field: NotStored] public bool IsFoam { get; set; }
    [field: NotStored] public bool IsHuanyi { get; set; }
    [field: NotStored] public bool IsJiaoBu { get; set; }
    [field: NotStored] public bool IsHitMan { get; set; }
    [field: NotStored] public bool IsFinish { get; set; }
    [field: NotStored] public bool IsDead { get; set; }

    /// <summary>Something has hold of her for a moment.</summary>
    public bool IsHeld => IsFinish || IsHitMan || IsJiaoBu || IsHuanyi || IsFoam;

    public float MAXRotate => maxRotate;

    public float RotateBackTime => rotateBackTime;

    public float MAXMouseDistance => maxMouseDistance * Math.Max(1, (int)World.Device.ScreenSize.X / DesignWidth);

    /// <summary>1 is a monster of mud, 5 the star of the ball.</summary>
    public int CurCleanLayer { get; private set; } = 1;

    public float MoveSpeedZ => CurCleanLayer switch { 1 => moveSpeedZ_1, 2 => moveSpeedZ_2, 3 => moveSpeedZ_3, 4 => moveSpeedZ_4, _ => moveSpeedZ_5 };

    public LevelEnter CurLevelEnter => GetAbove<LevelEnter>()!;

    /// <summary>The figure of the present state.</summary>
    public ClipPlayer Animator_ => Girl[SkinNumber - 1].Get<ClipPlayer>()!;

    /// <summary>It turns on its toes, and lies down to roll.</summary>
    public Transform Girl => Model.Find("girl")!;

    private Transform Model => Transform.Find("model")!;

    private PlayerMove _playerMove => Get<PlayerMove>()!;

    private Body3D Rig => Get<Body3D>()!;

    private int SkinNumber { get; set; } = 1;

    public void Init()
    {
        InitPosition = Transform.Position;
        InitRotation = Transform.Euler;
        ReSet();
        PlaceBar(immediately: true);
    }

    public void ReSet()
    {
        CancelCalls();
        foreach (var move in new[] { Sq_FoamDoor, Sq_Huanyi, Sq_JiaoBu, Sq_Finish }) move?.Kill();
        foreach (var part in new[] { Fx_BadSmell, Fx_BestSkin, Fx_AddMan, Fx_MinusMan, Fx_Drool, Fx_Cry, Fx_Foam }.SelectMany(parts => parts)) part.Stop();
        Fx_Tixvdao.SetActive(false);
        Fx_RemoveMao.SetActive(false);
        IsTizi = false;
        IsTiziFly = false;
        IsSpring = false;
        IsFoam = false;
        IsHuanyi = false;
        IsJiaoBu = false;
        IsHitMan = false;
        IsFinish = false;
        IsDead = false;
        Transform.KillTweens();
        Transform.Position = InitPosition;
        Transform.Euler = InitRotation;
        Rig.Velocity = default;
        Rig.Kind = BodyKind.Kinematic;
        Get<CapsuleCollider>()!.Enabled = true;
        Model.KillTweens();
        Girl.KillTweens();
        Model.LocalPosition = default;
        Girl.LocalPosition = default;
        Girl.LocalEuler = new(0, WaitingTurn, 0);
        CurLevelEnter.mHpBar.Object.SetActive(false);
        CurLevelEnter.mHpTipMgr.OnReSet();
        FollowCamera.Instance!.SetTarget(Transform.Find("MatchTarget")!, true);
        curlevelSI = StaticPool.Levels.GetByKey(CurLevelEnter.curLv)!;
        curHp = curlevelSI.m_initialScore;
        CurCleanLayer = 0;
        UpdateSkin();
        UpdateHair(false);
        ShowScore();
        CurLevelEnter.mHpBar.setTarget(curlevelSI.m_winScore, curlevelSI.m_suit5Score);
        _playerMove.ReSet();
        Show("wave");
    }

    /// <summary>The first touch.</summary>
    public void startRun()
    {
        Rig.Kind = BodyKind.Dynamic;
        Girl.SpinTo(default, 0.25f);
        Ani_OnRuning();
        CurLevelEnter.mHpBar.Object.SetActive(true);
        PlaceBar(immediately: true);
    }

    /// <param name="totalTime">The points are counted one by one for so long; else they show at once.</param>
    public void OnAddHp(int hp, float totalTime)
    {
        curHp += hp;
        var tips = CurLevelEnter.mHpTipMgr;
        if (totalTime > 0 && hp > 0) tips.showTipReseating(Transform, hp, totalTime);
        else tips.showTipNormal(Transform, hp);
        if (curHp > 0)
        {
            var before = CurCleanLayer;
            UpdateSkin();
            UpdateHair(true);
            if (!IsSpring && !IsTiziFly && !IsFinish) Ani_OnRuning();
            ShowScore();
            if (before != CurCleanLayer) Celebrate(before < CurCleanLayer);
            return;
        }

        ShowScore();
        IsDead = true;
        _playerMove.dead();
        CurLevelEnter.Settlement(false, false);
        Turn(false);
        Show("sad");
        SoundManager.Instance!.Play_Dead();
    }

    /// <summary>Puts something on a canvas over a place in the world.</summary>
    /// <returns>False when the place lies behind the camera; then nothing moves.</returns>
    public static bool SetUIScreenPositionByWorldPosition(Camera camera, Canvas canvas, Rectangle bar, Vector3 position, Vector2 offset, bool immediately)
    {
        const float designHeight = 1280, pace = 2;
        if (OnCanvas(camera, canvas, bar, position) is not { } place) return false;
        var target = place + offset * (canvas.Rectangle.Size.Y / designHeight);
        bar.AnchoredPosition = immediately ? target : Vector2.Lerp(bar.AnchoredPosition, target, camera.Clock.Share(pace));
        return true;
    }

    /// <summary>Where a place of the world is on a canvas, as seen from the anchors of something; null when it lies behind the camera.</summary>
    internal static Vector2? OnCanvas(Camera camera, Canvas canvas, Rectangle shown, Vector3 position)
    {
        if (Vector3.Dot(position - camera.Transform.Position, camera.Transform.Forward) < 0) return null;
        return canvas.Rectangle.Size * (camera.WorldToScreen(position).AsVector2() / camera.PixelSize - (shown.AnchorMin + shown.AnchorMax) / 2);
    }

    protected override void OnUpdate()
    {
        if (curlevelSI is null) return;
        var isPlaying = CurLevelEnter.mGameState == GameState.Playing;
        if (isPlaying) _playerMove.OnUpdate(this);
        PlaceBar(!isPlaying);
    }

    protected override void OnFixedUpdate()
    {
        if (curlevelSI is not null && CurLevelEnter.mGameState == GameState.Playing) _playerMove.OnFixedUpdate(this);
    }

    private int calCurCleanLayer()
    {
        var row = curlevelSI!;
        return curHp >= row.m_suit5Score ? 5 : curHp >= row.m_suit4Score ? 4 : curHp >= row.m_suit3Score ? 3 : curHp >= row.m_suit2Score ? 2 : 1;
    }

    private void UpdateSkin()
    {
        var row = curlevelSI!;
        CurCleanLayer = calCurCleanLayer();
        SkinNumber = CurCleanLayer switch { 1 => row.m_suit1Model, 2 => row.m_suit2Model, 3 => row.m_suit3Model, 4 => row.m_suit4Model, _ => row.m_suit5Model };
        var girl = Girl;
        for (var i = 0; i < girl.ChildCount; i++)
            if (girl[i].Name.StartsWith("Pifu0")) girl[i].Object.SetActive(girl[i].Name == $"Pifu0{SkinNumber}");
        Blow(Fx_BadSmell, SkinNumber == 1);
        Blow(Fx_BestSkin, SkinNumber > 4);
    }

    private void UpdateHair(bool needAni)
    {
        var step = curlevelSI!.m_suit5Score / Lumps;
        var gone = Lumps;
        while (gone > 0 && curHp < step * gone) gone--;
        for (var i = 0; i < Hairs.Length; i++)
        {
            var lump = Hairs[i];
            var stays = i >= gone;
            if (needAni && lump.IsActive && !stays) World.Instantiate(Fx_RemoveMao, lump.Transform.Position).SetActive(true);
            lump.SetActive(stays);
        }
    }

    private void ShowScore() => CurLevelEnter.mHpBar.SetupHp(curHp, curlevelSI!.m_suit5Score, CurCleanLayer);

    private void Ani_OnRuning() => Show(Runs[CurCleanLayer - 1].Motion, Runs[CurCleanLayer - 1].Speed);

    /// <summary>The figure of another state goes on with what the last one did.</summary>
    private void Show(string motion, float speed = 1)
    {
        var figure = Animator_;
        figure.Speed = speed;
        if (shown.Motion != motion || !figure.IsPlaying || figure.Clip!.Name != motion) figure.Play(motion, 0.12f);
        shown = (motion, speed);
    }

    private static void Blow(Emitter[] parts, bool on)
    {
        foreach (var part in parts)
        {
            if (on) part.Play();
            else part.Stop();
        }
    }

    private void PlaceBar(bool immediately)
    {
        var root = CurLevelEnter.Transform;
        SetUIScreenPositionByWorldPosition(root.Find("GameCamera")!.Get<Camera>()!, root.Find("Canvas")!.Get<Canvas>()!, CurLevelEnter.mHpBar.Rectangle,
            Transform.Position, BarAside, immediately);
    }
}
