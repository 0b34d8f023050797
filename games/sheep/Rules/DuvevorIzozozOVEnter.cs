namespace DuvevorIzozozOV;

/// <summary>Put up a few posts on a grid, so that no wolf finds a way to the sheep.</summary>
public sealed class DuvevorIzozozOVEnter : GameEntry<DuvevorIzozozOVEnter>
{
    /// <summary>In the root: shows the night until the level is there.</summary>
    public const string FirstCamera = "First camera";

    private static readonly string[] Static = ["GameRoot", "UI", Const.O_Wood];

    /// <summary>What holds all, the interface, and the level with all that stands in it.</summary>
    public SceneObject? mGameRootObj { get; private set; }

    public SceneObject? mLvUIObj { get; private set; }

    public SceneObject? mLvGameObj { get; private set; }

    /// <summary>The root knows the table in which the name of the level stands.</summary>
    protected override bool LoadsMore => true;

    protected override string[] AssetsOf(int level) => [.. Static.Select(name => BundleLoader.FullPath(BundleLoader.TemplatePath(name)))];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        for (var i = 0; i < assets.Length; i++) BundleLoader.AddLoadedObject(BundleLoader.TemplatePath(Static[i]), assets[i]);
        InitStaictAsset();
        InitDynamicResource();
        return mGameRootObj!;
    }

    /// <summary>What all levels share.</summary>
    public void InitStaictAsset()
    {
        mGameRootObj = BundleLoader.LoadTemplate("GameRoot", true)!;
        mLvUIObj = BundleLoader.LoadTemplate("UI", true, mGameRootObj.Transform);
    }

    /// <summary>Looks the level up, and asks for it.</summary>
    public void InitDynamicResource()
    {
        LevelMgr.Instance.Init(levelId);
        var level = LevelMgr.Instance.GetLvPrefebPath();
        Session.Load(BundleLoader.FullPath(level), asset =>
        {
            BundleLoader.AddLoadedObject(level, asset);
            EnterGame();
        });
    }

    /// <summary>All is there.</summary>
    public void EnterGame()
    {
        mLvGameObj = BundleLoader.LoadTemplate(LevelMgr.Instance.GetLvPrefebPath(), false, mGameRootObj!.Transform);
        if (mLvGameObj == null)
        {
            Fail();
            return;
        }

        mGameRootObj.Transform.Find(FirstCamera)!.Object.DestroyNow();
        GameMgr.Instance.Init();
        SetStatePlaying();
    }

    public void Finish() => Success();

    public override void Close()
    {
        mGameRootObj = null;
        mLvUIObj = null;
        mLvGameObj = null;
        base.Close();
    }
}
