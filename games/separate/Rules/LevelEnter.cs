namespace RoruzizaDeduruz;

public enum GameState
{
    /// <summary>The player may draw.</summary>
    Draw,

    /// <summary>The rope is out, and time runs.</summary>
    Calculate,
    Over,
}

public enum AnimalType
{
    Attack,
    Defense,
}

public static class PlayerAnimation
{
    public const string Idle = "idle", Walk = "walk";
}

/// <summary>Builds a ring from its layout, and says how the show ends.</summary>
public sealed class LevelEnter : Component, ILayoutLevel
{
    private const string baseAssetPath = "divivezeri/roruzizadeduruz/art/prefabs/";

    public BattleView battleView = null!;
    public SoundManager soundManager = null!;
    public TipAni MTipAni1 = null!;
    public TipAni MTipAni2 = null!;

    // Who hold the rope.
    public ClipPlayer mSkeletalLeft = null!;
    public ClipPlayer mSkeletalRight = null!;

    public Clip Idle = null!;
    public Clip Crank = null!;

    [field: NotStored] public GameState CurState { get; set; }

    [field: NotStored] public bool isLoading { get; private set; }

    public LvList? mLvList { get; private set; }

    public bool IsBuilt => !isLoading;

    /// <summary>The rope that was left when the line was done, 0 to 1.</summary>
    [field: NotStored] public float Thrift { get; set; }

    public void StartLoad(int levelId) => LoadAssest(levelId);

    public void LoadAssest(int lv)
    {
        isLoading = true;
        LvList.Load(GameEntry.Of(World)!.Session, $"divivezeri/roruzizadeduruz/prefab/levelcomponents/lv{lv}json.json", baseAssetPath, list =>
        {
            mLvList = list;
            isLoading = false;
            if (list is null) RoruzizaDeduruzEnter.Instance.Fail();
            else Init(lv);
        });
    }

    public void Init(int levelId)
    {
        Log.Info("加载结束");
        mLvList!.Build(Transform);
        var wild = Object.GetAllBelow<AttackAnimal>().Count();
        var tame = Object.GetAllBelow<DefenseAnimal>().Count();
        if (wild != tame) Log.Warn($"Nobody can win level {levelId}: it has {wild} wild ones and {tame} tame ones.");
        battleView.UpdateLv(levelId);
        Begin();
    }

    public void SetRenIdleOrWalk(string animationName)
    {
        foreach (var clown in new[] { mSkeletalLeft, mSkeletalRight }) clown.Continue(animationName == PlayerAnimation.Walk ? Crank : Idle, 0.2f);
    }

    public void ShowTip()
    {
        MTipAni1.ShowTip();
        MTipAni2.ShowTip();
    }

    public void HideTip()
    {
        MTipAni1.HideTip();
        MTipAni2.HideTip();
    }

    public void SetRenCal() => HideTip();

    /// <summary>A cloud with paws in it.</summary>
    public void createSmoke(Vector3 pos)
    {
        World.Effects.Play("smoke", pos + new Vector3(0, 0.5f, 0));
        World.Effects.Play("stars", pos + new Vector3(0, 0.9f, 0));
        World.Sounds.Play("scuffle loop", 0.7f);
    }

    /// <summary>All go back to their places, and the rope is in the player's hand again.</summary>
    void ILayoutLevel.GameReSet() => ReSet();

    public void ReSet()
    {
        Begin();
        EventManager.Instance.Broadcast(EventDefine.Battle_Reset);
    }

    public void GameOver(bool isWin)
    {
        // The public is what one hears now.
        soundManager.StopBGM(0.4f, 0.2f);
        if (isWin)
        {
            soundManager.PlayWin();
            RoruzizaDeduruzEnter.Instance.Success();
        }
        else
        {
            soundManager.PlayLose();
            RoruzizaDeduruzEnter.Instance.Fail();
        }

        EventManager.Instance.Broadcast(EventDefine.Battle_Over);
    }

    /// <summary>The folder in which the template of that name lies.</summary>
    public string isAttak(string name) => LvList.FolderOf(name);

    protected override void OnCreate() => battleView.GiveUp = () => GameOver(false);

    private void Begin()
    {
        battleView.HideDeadTime();
        battleView.HideResault();
        SetRenIdleOrWalk(PlayerAnimation.Idle);
        ShowTip();
        soundManager.PlayGameMusic();
        CurState = GameState.Draw;
    }
}
