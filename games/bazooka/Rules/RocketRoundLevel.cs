using System.Collections;
using RocketRound.Common;
using RocketRound.Entities;
using RocketRound.Server;

namespace RocketRound.Manager;

/// <summary>Counts rockets and bandits, lets go of what stands as if nailed, and decides who has won.</summary>
public sealed class RocketRoundLevel : ComponentSingleton<RocketRoundLevel>
{
    private const int FirstBullets = 3, WinTime = 2000;

    /// <summary>Of the way to the next camp, after a moment in which the last one is seen to fly.</summary>
    private const float WatchTime = 1.2f, LeapTime = 1.3f, LeapHeight = 3;

    /// <summary>How fast something still moves that may fall on somebody, and seconds for which one waits for what rolls on and on.</summary>
    private const float Still = 0.3f, Patience = 2;

    private const float HalfPicture = 5.6f;

    /// <summary>Levels with a picture of their own: they are as wide on every screen.</summary>
    private const int WideA = 35, WideB = 48;

    public TimerSvc tiemSvc = null!;
    public Player player = null!;

    /// <summary>Has the bandits.</summary>
    public Transform enemyRoot = null!;

    /// <summary>Has all that waits for the first hit.</summary>
    public Transform ItemRoot = null!;

    /// <summary>Where she goes on when nobody is left here.</summary>
    public Camp? Next;

    /// <summary>Tells her to go on.</summary>
    public WindRoot? NextCry;

    /// <summary>Goes along from camp to camp, with the camera and what is far away.</summary>
    public Transform View = null!;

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
            if (Next != null && enemyNum <= Next.Enemies.ChildCount && !player.isDie && !IsOver) StartRoutine(GoOn(Next));
            if (enemyNum > 0) return;
            CanCon = false;
            if (!IsOver) JudgeWin();
        }
    }

    public void RefreshUi()
    {
        txtLvl.Content = $"{RocketRoundEnter.Instance.levelId}";
        for (var i = 0; i < bullets.Length; i++) bullets[i].Color = i < bullets.Length - bulletNum ? Color.Rgb(0x3A2A63, 0.5f) : Color.White;
    }

    public IEnumerator DelyControlSet(bool canControl)
    {
        yield return Wait.EndOfFrame;
        CanCon = canControl;
    }

    public void JudgeWin()
    {
        if (player.isDie || enemyNum >= 1 || isFail) return;
        GameEntry.Of(World)?.IsWon = true;
        player.WinAni();
        Savour();
        tiemSvc.AddTimerTask(_ => Win(), WinTime);
    }

    /// <summary>Looks after a while whether anybody is left.</summary>
    public void JudgeFail(int millisecond)
    {
        var here = enemyRoot;
        tiemSvc.AddTimerTask(_ => StartRoutine(Judge()), millisecond);

        IEnumerator Judge()
        {
            yield return Settling.While(World, static body => body.Velocity.Length() > Still, Patience);
            if (here == enemyRoot) Fail();
        }
    }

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
        isFree = false;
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
        Dress();
    }

    protected override void OnStart()
    {
        enemyNum = enemyRoot.ChildCount + (Next == null ? 0 : Next.Enemies.ChildCount);
        RefreshUi();
    }

    /// <summary>This camp is empty. With three new rockets she leaps to the next one.</summary>
    private IEnumerator GoOn(Camp camp)
    {
        Next = null;
        enemyRoot = camp.Enemies;
        ItemRoot = camp.Items;
        camp.Object.SetActive(true);
        InitItemFreeze();
        Dress();
        BulletNum = FirstBullets;
        Savour();
        yield return Wait.EndOfFrame;
        CanCon = false;
        yield return Wait.Seconds(WatchTime);
        if (player.isDie) yield break;
        // Whoever flew out of the picture would lie in the next one.
        foreach (var fallen in World.FindAll<Fallen>())
            if (fallen.Parts[0].Transform.Position.X > View.Position.X + HalfPicture) fallen.Object.Destroy();
        NextCry!.SetWndState(true);
        player.Leap(camp.Start.Position, LeapHeight, LeapTime);
        View.MoveXTo(View.Position.X + camp.Transform.Position.X, LeapTime).Ease(Ease.QuadInOut);
        yield return Wait.Seconds(LeapTime + 0.1f);
        CanCon = !IsOver;
    }

    private void Dress()
    {
        for (var i = 0; i < enemyRoot.ChildCount; i++) SetEnemyMaterials(enemyRoot[i].Object);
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

/// <summary>A place farther on in the canyon. It sleeps until the shooter comes.</summary>
public sealed class Camp : Component
{
    public Transform Enemies = null!, Items = null!;

    /// <summary>Where she stands.</summary>
    public Transform Start = null!;
}
