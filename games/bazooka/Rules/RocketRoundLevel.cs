using System.Collections;
using RocketRound.Entities;
using RocketRound.Server;

namespace RocketRound.Manager;

/// <summary>Counts rockets and bandits, lets go of what stands as if nailed, and decides who has won.</summary>
public sealed class RocketRoundLevel : ComponentSingleton<RocketRoundLevel>
{
    private const int FirstBullets = 3, WinTime = 2000;

    /// <summary>Levels with a picture of their own: they are as wide on every screen.</summary>
    private const int WideA = 35, WideB = 48;

    public TimerSvc tiemSvc = null!;
    public Player player = null!;

    /// <summary>Has the bandits.</summary>
    public Transform enemyRoot = null!;

    /// <summary>Has all that waits for the first hit.</summary>
    public Transform ItemRoot = null!;

    /// <summary>What bandits wear, for each ten levels.</summary>
    public Color[] enemyMats = [];

    /// <summary>1 a death, 2 wood, 4 other things, 5 stone.</summary>
    public Sound?[] audioClips = [];

    public Text txtLvl = null!;

    /// <summary>One for each rocket.</summary>
    public Image[] bullets = [];

    private SoundSource audioSource = null!;
    private bool isWin;
    private bool isFail;
    private bool isFree;
    private int bulletNum = FirstBullets;
    private int enemyNum = FirstBullets;

    /// <summary>The finger has any effect.</summary>
    [field: NotStored] public bool CanCon { get; set; } = true;

    public bool IsOver => isWin || isFail;

    public int BulletNum
    {
        get => bulletNum;
        set
        {
            bulletNum = value;
            RefreshUi();
            if (bulletNum < 1) StartRoutine(DelyControlSet(false));
        }
    }

    public int EnemyNum
    {
        get => enemyNum;
        set
        {
            enemyNum = value;
            if (enemyNum > 0) return;
            CanCon = false;
            if (!IsOver) JudgeWin();
        }
    }

    public void RefreshUi()
    {
        txtLvl.Content = $"{RocketRoundEnter.Instance.levelId}";
        for (var i = 0; i < bullets.Length - bulletNum; i++) bullets[i].Color = Color.Rgb(0x3A2A63, 0.5f);
    }

    public IEnumerator DelyControlSet(bool canControl)
    {
        yield return Wait.EndOfFrame;
        CanCon = canControl;
    }

    public void JudgeWin()
    {
        if (player.isDie || enemyNum >= 1 || isFail) return;
        player.WinAni();
        Savour();
        tiemSvc.AddTimerTask(_ => Win(), WinTime);
    }

    /// <summary>Looks after a while whether anybody is left.</summary>
    public void JudgeFail(int millisecond) => tiemSvc.AddTimerTask(_ => Fail(), millisecond);

    public void Win()
    {
        if (player.isDie || enemyNum >= 1 || IsOver) return;
        isWin = true;
        RocketRoundEnter.Instance.Finish();
    }

    /// <summary>Lost, if there is anybody left to laugh.</summary>
    public void Fail()
    {
        if (enemyNum > 0) Lose();
    }

    public void Lose()
    {
        if (IsOver) return;
        isFail = true;
        for (var i = 0; i < enemyRoot.ChildCount; i++) enemyRoot[i].Get<Enemy>()!.Laugh();
        RocketRoundEnter.Instance.Fail();
    }

    public void InitItemFreeze()
    {
        for (var i = 0; i < ItemRoot.ChildCount; i++) Hold(ItemRoot[i], BodyKind.Kinematic);
    }

    /// <summary>Now everything lives.</summary>
    public void ClearFreeze()
    {
        for (var i = 0; i < ItemRoot.ChildCount; i++)
        {
            Hold(ItemRoot[i], BodyKind.Dynamic);
            if (!isFree && i % 2 == 0) World.Effects.Play("dust", ItemRoot[i].Position with { Z = -1 }, 0.6f);
        }

        isFree = true;
    }

    /// <summary>In the colour of its ten levels.</summary>
    public void SetEnemyMaterials(SceneObject enemy)
    {
        var color = enemyMats[Math.Clamp((RocketRoundEnter.Instance.levelId - 1) / 10, 0, enemyMats.Length - 1)];
        foreach (var part in enemy.GetAllBelow<MeshRenderer>(true))
            if (part.Name == "role_002") part.Values.Set("_Color", color);
    }

    public void SetObjDely(int delyTime, SceneObject go) => tiemSvc.AddTimerTask(_ =>
    {
        if (go != null) go.SetActive(false);
    }, delyTime);

    /// <summary>The last one ends there.</summary>
    public void PlayAudio(Sound? clip)
    {
        audioSource.Sound = clip;
        if (clip != null) audioSource.Play();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        tiemSvc.InitSvc();
        audioSource = Object.GetOrAdd<SoundSource>();
        InitItemFreeze();
        SetCameraSize();
        for (var i = 0; i < enemyRoot.ChildCount; i++) SetEnemyMaterials(enemyRoot[i].Object);
    }

    protected override void OnStart()
    {
        enemyNum = enemyRoot.ChildCount;
        RefreshUi();
    }

    private void SetCameraSize()
    {
        if (RocketRoundEnter.Instance.levelId is not (WideA or WideB)) return;
        var screen = World.Device.ScreenSize;
        GetBelow<Camera>()!.HalfHeight = 9 + 2 * (screen.Y / screen.X - 1.7777f) / 0.4445f;
    }

    private static void Hold(Transform thing, BodyKind kind)
    {
        if (thing.Get<Body2D>() is { IsDestroyed: false } body && body.Kind != kind) body.Kind = kind;
    }

    /// <summary>The last one is in the air: time waits.</summary>
    private void Savour()
    {
        const float slow = 0.35f, seconds = 0.8f;
        Clock.Scale = slow;
        CallLater(() => Clock.Scale = 1, seconds, realTime: true);
    }
}
