/*
 * Runs one level: it builds the house, puts in the gun and the burglars, counts corks and
 * strength, and ends in GameFail or GameSuccess, whichever comes first. BulletTimeEnter calls
 * Init; LevelPut in the level then calls InitGun, which loads the gun and goes on to GameStart.
 * After that, control comes through events: ClickFire spends corks and starts Reload, TriggerGun
 * changes the strength. Reload slows Clock.Scale and OnUpdate brings it back, unless the gun is
 * aiming. Gun is null before it is loaded and after the end, and gameFlag tells the delayed steps
 * of a reload whether to go on.
 */
using System.Collections;

namespace BulletTime;

/// <summary>Counts corks, bumps and burglars, and decides how the night ends.</summary>
public sealed partial class BulletTimeLevelEnter : ComponentSingleton<BulletTimeLevelEnter>
{
    private const int perTotalCount = 16, gunMaxHp = 4, GuidedLevels = 2;
    private const float ReloadScale = 0.4f, ReloadTime = 0.2f, addTime = 0.05f, ClearTime = 2, HurtTime = 0.2f, HealTime = 0.4f;
    private const float SplitPush = 5, FailDelay = 1, OverGun = 1.58f, UnderGun = -1.3f, TooHigh = 4.75f, UiSide = 10;

    /// <summary>The game is as large as on a screen of 750 by 1334.</summary>
    private const float Narrow = 750, High = 1334;

    private const string abPath = "divivezeri/bullettime/art/prefabs/";

    /// <summary>
    /// The order is the enemy type: PathOf takes 1 for the first name and 6 for the last, and gives
    /// null for 0 or 7.
    /// </summary>
    private static readonly string[] enemyPathList = ["enemy1", "enemy2", "enemy3", "boss1", "boss2", "boss3"];

    /// <summary>Goes with the gun: its corks and its strength are where one looks.</summary>
    public Rectangle gunUI = null!;

    public Text bulletCount = null!;
    public Bar gunHp = null!;
    public SceneObject reloadTrans = null!, clearTrans = null!, lowAmmo = null!;

    /// <summary>All that belongs to the level hangs here.</summary>
    public Transform levelParent = null!;

    public Camera tempMainCamera = null!;
    public Canvas tempCanvas = null!;

    /// <summary>A hand that shows the first tap.</summary>
    public SceneObject guideTrans = null!;

    /// <summary>One is played until the first shot, and the other one from then on.</summary>
    public SoundSource calm = null!, wild = null!;

    private readonly Dictionary<string, SceneObject> enemyLoadDic = [];
    private readonly List<Direction> directionList = [];
    private GameLoader loader = null!;
    private Dictionary<string, Action> btnNames = [];
    private int gunCurrHp = gunMaxHp, leftCount, totalCount;
    private float aside = OverGun;
    /// <summary>
    /// In turn: the first tap has come, a reload is under way, and the clock is climbing back to
    /// full speed after it.
    /// </summary>
    private bool startFlag, equipFlag, slowRecoverEquip;

    public static BulletTimeLevelEnter Ins => Instance!;

    public List<Enemy> enemyList { get; } = [];

    public List<Board> boardList { get; } = [];

    /// <summary>Null when it is over.</summary>
    public SceneObject? Gun { get; private set; }

    /// <summary>The gun also after the end, or the largest piece of it.</summary>
    public Transform? Shown { get; private set; }

    /// <summary>What the gun hangs from until its first shot.</summary>
    [NotStored] public SceneObject? putTrans;

    /// <summary>Hits in the present breath.</summary>
    [NotStored] public int hitCount;

    /// <summary>Neither won nor lost.</summary>
    public bool gameFlag { get; private set; } = true;

    public int levelId { get; private set; } = 1;

    public int GunId { get; private set; } = 1;

    public float originOrthographicSize { get; private set; }

    /// <summary>In the clip, and beside it.</summary>
    public (int Clip, int Spare) Corks => (leftCount, totalCount);

    public int Strength => gunCurrHp;

    /// <summary>
    /// Guns 3 and 5 share the prefab of 1, and 4 that of 2; InitGun writes the real number into
    /// WeaponFire.level, so it is not lost.
    /// </summary>
    public static string GunPath(int gun) => $"{abPath}gun{(gun is 3 or 5 ? 1 : gun == 4 ? 2 : gun)}.prefab";

    /// <summary>Null for a kind that does not exist.</summary>
    public static string? PathOf(int enemyType) => enemyPathList.ElementAtOrDefault(enemyType - 1) is { } name ? $"{abPath}{name}.prefab" : null;

    public void Init(int levelId, Dictionary<string, Action> table, SceneObject level, GameLoader loader)
    {
        // These are set before the level is made, because LevelPut.OnStart reads GunId and InitGun
        // uses the loader.
        this.levelId = levelId;
        btnNames = table;
        this.loader = loader;
        GunId = GameData.LevelOf(levelId)!.GunId;
        var screen = World.Device.ScreenSize;
        // A screen narrower than 750 by 1334 sees more height, so that the width is kept: 1080 by
        // 2400 gives 2400 * 750 / (1080 * 1334), about 1.25. On a wider one the factor stays 1.
        originOrthographicSize = tempMainCamera.HalfHeight *= MathF.Max(1, screen.Y * Narrow / (screen.X * High));
        var tempLevelObj = World.Instantiate(level, levelParent);
        tempLevelObj.CollectBelow(boardList);
        tempLevelObj.CollectBelow(directionList);
        if (levelId <= GuidedLevels) ShowGuide();
    }

    public void InitGun(int gunLv, Vector3 initPos) => LoadAB(GunPath(gunLv), asset =>
    {
        Gun = World.Instantiate((SceneObject)asset, initPos, parent: levelParent);
        Gun.Name = asset.Name;
        Gun.Get<WeaponFire>()!.level = gunLv;
        FixedFollowCamera.Ins.target = Shown = Gun.Transform;
        GameStart();
    });

    /// <summary>
    /// A path without an asset ends here: done is not called, so Gun stays null or the burglar is
    /// left out.
    /// </summary>
    public void LoadAB(string path, Action<EngineObject> done) => loader(path, asset =>
    {
        if (asset != null) done(asset);
    });

    public void GameStart()
    {
        leftCount = perTotalCount;
        // The first clip is full whatever the level says, so TotalCount has to be at least 16; 40
        // gives 16 in the clip and 24 beside it.
        totalCount = GameData.LevelOf(levelId)!.TotalCount - perTotalCount;
        gunUI.Object.SetActive(true);
        ShowCorks();
    }

    public void InitEnemy(int enemyType, Vector3 pos, int hpValue, int lv, Vector2 MoveArea, SceneObject? destroyBlock)
    {
        if (PathOf(enemyType) is not { } path) return;
        if (enemyLoadDic.TryGetValue(path, out var known)) Make(known);
        else LoadAB(path, asset => Make(enemyLoadDic[path] = (SceneObject)asset));

        void Make(SceneObject template)
        {
            var enemy = World.Instantiate(template, pos with { Z = -0.04f }, parent: levelParent).Get<Enemy>()!;
            enemyList.Add(enemy);
            enemy.Init(lv, hpValue, MoveArea, destroyBlock, enemyType);
        }
    }

    /// <summary>The gun was hit by something, fell apart for want of corks, or went through a broken pane.</summary>
    public void GameFail()
    {
        // The first ending wins. So the call that ClickFire puts off comes to nothing when the
        // last cork has won the level.
        if (!gameFlag) return;
        End();
        SoundManager.Ins.PlaySoundByType(SoundType.GunSplit);
        // Split needs the gun, so it comes before Gun is cleared; from then on ClickFire,
        // TriggerGun and OnLateUpdate turn back at once.
        if (Gun != null) Split(Gun);
        Gun = null;
        CallLater(DelayFail, FailDelay);
    }

    public void GameSuccess()
    {
        if (!gameFlag) return;
        End();
        FixedFollowCamera.Ins.target = null;
        if (Gun != null)
        {
            Gun.Feel(Mood.Grin);
            World.Effects.Play("confetti", Gun.Transform.Position with { Z = -3 });
        }

        Gun = null;
        SoundManager.Ins.PlaySoundByType(SoundType.Success);
        btnNames["Finish"]();
    }

    /// <summary>One burglar less: boards with nobody above them change.</summary>
    public void RemoveEnemy(Enemy enemy)
    {
        // He leaves the list first, or he would still count as somebody above the boards.
        enemyList.Remove(enemy);
        enemy.OpenDoor();
        // The copy allows RemoveBoard to be called during the loop. With burglars left at -8, a
        // board at -4 changes and one at -10 does not. A board that stays listed is told again at
        // the next fall, so ChangeBoardType has to bear repeated calls.
        foreach (var board in boardList.ToArray())
            if (!enemyList.Exists(other => other.Transform.Position.Y > board.Transform.Position.Y)) board.ChangeBoardType();
        GameSigns.HideHint(World, forGood: enemyList.Count == 0);
        if (enemyList.Count > 0) return;
        clearTrans.SetActive(true);
        CallLater(() => clearTrans.SetActive(false), ClearTime);
        HideLocate();
    }

    public void RemoveBoard(Board board) => boardList.Remove(board);

    public List<SceneObject> GetAroundEnemy(Vector3 pos, float distance) =>
        [.. enemyList.Where(enemy => Vector3.Distance(enemy.Transform.Position, pos) < distance).Select(enemy => enemy.Object)];

    public void RemoveDirction()
    {
        foreach (var zone in directionList) zone.Reset();
    }

    public void ShowGuide() => guideTrans.SetActive(true);

    public void HideGuide() => guideTrans.SetActive(false);

    public SceneObject? GetGun() => Gun;

    public int GetGunId() => GunId;

    public bool IsStart() => startFlag;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Before the gun, which hears the same events.
        EventMgr.Register(EventEnum.ClickFire, _ => ClickFire(), this);
        EventMgr.Register(EventEnum.TriggerGun, values => TriggerGun((int)values[0]), this);
        World.Layers.SetTouch(13, 14, false);
        World.Layers.SetTouch(13, 13, false);
        // RecoilPage.ShouldShoot reckons with the same 15 when it foresees a fall, so the two
        // belong together.
        World.Physics3D.Gravity = new(0, -15, 0);
    }

    protected override void OnUpdate()
    {
        // A breath that begins meanwhile is not cut short.
        slowRecoverEquip = slowRecoverEquip && (Gun == null || !Gun.Get<WeaponFire>()!.aimFlag);
        if (!slowRecoverEquip) return;
        // Grows by frames, not by seconds: from 0.4 it takes about twelve steps of 0.05. If the
        // gun aims meanwhile, the flag has dropped and the clock is left alone.
        Clock.Scale = MathF.Min(1, Clock.Scale + addTime);
        slowRecoverEquip = Clock.Scale < 1;
    }

    protected override void OnLateUpdate()
    {
        if (Gun == null) return;
        // Below the ceiling there is no room above the gun.
        var isHigh = Gun.Transform.Position.Y - FixedFollowCamera.Ins.Transform.Position.Y > (aside < OverGun ? TooHigh - 0.5f : TooHigh);
        // The limit is 4.75 while the display rests on top and 4.25 until it is back there, so it
        // does not flicker at the border. The way of 2.88 takes about 0.19 seconds, in slow motion
        // too.
        aside = Maths.Approach(aside, isHigh ? UnderGun : OverGun, Clock.UnscaledDelta * 15);
        gunUI.PutOver(Gun.Transform.Position + new Vector3(0, aside, 0), tempMainCamera);
        // At a wall the gun may be half out of sight, but not what one reads.
        var room = (tempCanvas.Rectangle.Size.X - gunUI.Size.X) / 2 - UiSide;
        gunUI.LocalPosition = gunUI.LocalPosition with { X = Math.Clamp(gunUI.LocalPosition.X, -room, room) };
        SetLocate();
    }

    private void ClickFire()
    {
        if (Gun == null) return;
        if (!startFlag) Begin();
        // The next clip may be called for, but not yet on its way.
        if (equipFlag || leftCount < 1) return;
        leftCount--;
        ShowCorks();
        if (leftCount >= 1) return;
        EventMgr.Send(EventEnum.AimOver);
        if (totalCount >= 1) StartRoutine(Reload());
        else
        {
            // The last cork flies before the gun falls apart.
            CallLater(GameFail, 0);
            EventMgr.DelEvent(nameof(EventEnum.ClickFire));
        }
    }

    private void Begin()
    {
        startFlag = true;
        HideGuide();
        GameSigns.HideHint(World);
        if (putTrans != null) putTrans.Destroy();
        calm.Fade(0, 0.4f, stops: true);
        wild.Play();
    }

    private IEnumerator Reload()
    {
        // ClickFire hears the tap before the gun does, so the wait gives the gun its turn before
        // Equip goes out. The game may end meanwhile, hence the check that follows.
        yield return null;
        if (!gameFlag) yield break;
        equipFlag = true;
        EventMgr.Send(EventEnum.Equip, true);
        reloadTrans.SetActive(true);
        Clock.Scale = ReloadScale;
        CallLater(DelayEquipOver, ReloadTime);
    }

    private void DelayEquipOver()
    {
        if (!gameFlag) return;
        slowRecoverEquip = true;
        reloadTrans.SetActive(false);
        equipFlag = false;
        EventMgr.Send(EventEnum.Equip, false);
        // From 24 spare corks, the first reload gives 16/8 and the next 8/0. The sign for few
        // corks comes up as that last clip goes in, not when it is empty.
        leftCount = Math.Min(totalCount, perTotalCount);
        totalCount -= leftCount;
        if (totalCount == 0) lowAmmo.SetActive(true);
        ShowCorks();
    }

    private void ShowCorks() => bulletCount.Content = $"{Math.Max(leftCount, 0)}/{totalCount}";

    /// <summary>
    /// A change below zero hurts; zero or more counts as healing, with its sound and glow. Strength
    /// is capped at 4: 3 + 2 gives 4 and a full bar, while 4 - 1 leaves 0.75 of it.
    /// </summary>
    private void TriggerGun(int change)
    {
        if (!gameFlag || Gun == null) return;
        gunCurrHp = Math.Min(gunMaxHp, gunCurrHp + change);
        gunHp.Value = (float)gunCurrHp / gunMaxHp;
        var isHurt = change < 0;
        SoundManager.Ins.PlaySoundByType(isHurt ? SoundType.GunHurt : SoundType.Heal, trans: isHurt ? Gun.Transform : null);
        Tint(Gun, isHurt ? HurtColor : HealColor, isHurt ? HurtTime : HealTime);
        if (!isHurt)
        {
            World.Effects.Play("heal", Gun.Transform.Position with { Z = -2 });
            addBloodMask.OpacityTo(Glow, GlowTime).PingPong(2);
        }

        // Comes last, because GameFail splits the gun and clears Gun, which the lines above still
        // use.
        if (gunCurrHp < 1) GameFail();
    }

    /// <summary>
    /// Shared by both endings. The clock has to go back to 1 here, since the game may end in the
    /// middle of a reload, and DelayEquipOver does nothing once gameFlag is down.
    /// </summary>
    private void End()
    {
        gameFlag = false;
        Clock.Scale = 1;
        MaskOperation(false);
        HideLocate();
        gunUI.Object.SetActive(false);
    }

    /// <summary>The gun falls apart: its head, and the rest of it.</summary>
    private void Split(SceneObject gun)
    {
        gun.Feel(Mood.Surprised);
        // The gun needs a first child and, somewhere below it, one called head. The loop moves the
        // head first, so the two come apart even if the head hangs within the rest.
        var rest = gun.Transform[0];
        var head = gun.Transform.FindDeep("head")!;
        foreach (var (piece, side) in new[] { (head, -1), (rest, 1) })
        {
            piece.SetParent(levelParent);
            var shape = piece.Object.Add<SphereCollider>();
            shape.Radius = 0.5f;
            piece.Object.Layer = 14;
            var body = piece.Object.Add<Body3D>();
            body.Frozen = Axes.MoveZ | Axes.TurnX | Axes.TurnY;
            body.SpinDrag = 0.5f;
            body.AddForce(new(side * 1.5f, SplitPush, 0), Push.Impulse);
            body.Spin = new(0, 0, -side * 140);
        }

        World.Effects.Play("pieces", gun.Transform.Position with { Z = -2 });
        // The pieces hang from levelParent by now, so they stay in sight when the gun is switched
        // off.
        gun.SetActive(false);
        FixedFollowCamera.Ins.target = Shown = head;
    }

    private void DelayFail()
    {
        FixedFollowCamera.Ins.target = null;
        SoundManager.Ins.PlaySoundByType(SoundType.Fail);
        btnNames["Fail"]();
    }
}

/// <summary>Where the gun hangs at first.</summary>
public sealed class LevelPut : Component
{
    /// <summary>It hangs from this.</summary>
    public SceneObject? gunPutTrans;

    /// <summary>There, and turned like this.</summary>
    public Transform gunInitPos = null!;

    /// <summary>The heights between which the camera stays.</summary>
    public float lowest, highest;

    protected override void OnStart()
    {
        var level = BulletTimeLevelEnter.Ins;
        level.putTrans = gunPutTrans;
        level.InitGun(level.GunId, gunInitPos.Position);
        // Turns the gun if it is there at once, as it is when BulletTimeEnter hands over an asset
        // it has ready; one that comes later is not turned here.
        if (level.Gun is var gun && gun != null) gun.Transform.Rotation = gunInitPos.Rotation;
        FixedFollowCamera.Ins.Lowest = lowest;
        FixedFollowCamera.Ins.Highest = highest;
        level.guideTrans.Transform.Position = gunInitPos.Position + new Vector3(1.05f, -1.35f, -2);
    }
}
