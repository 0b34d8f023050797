namespace DuvevorIzozozOV;

/// <summary>Put up a few posts on a grid, so that no wolf finds a way to the sheep.</summary>
public sealed class DuvevorIzozozOVEnter : GameEntry<DuvevorIzozozOVEnter>
{
    /// <summary>In the root: shows the night until the level is there.</summary>
    public const string FirstCamera = "First camera";

    private static readonly string[] Static = ["GameRoot", "UI", Const.O_Wood];

    /// <summary>The interface, and the level with all that stands in it.</summary>
    public SceneObject? mLvUIObj { get; private set; }

    public SceneObject? mLvGameObj { get; private set; }

    /// <summary>The root knows the table in which the name of the level stands.</summary>
    protected override bool LoadsMore => true;

    protected override string[] AssetsOf(int level) => [.. Static.Select(name => BundleLoader.FullPath(BundleLoader.TemplatePath(name)))];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        for (var i = 0; i < assets.Length; i++) BundleLoader.AddLoadedObject(BundleLoader.TemplatePath(Static[i]), assets[i]);
        var root = BundleLoader.LoadTemplate("GameRoot", true)!;
        mLvUIObj = BundleLoader.LoadTemplate("UI", true, root.Transform);
        LevelMgr.Instance.Init(levelId);
        var level = LevelMgr.Instance.GetLvPrefebPath();
        Session.Load(BundleLoader.FullPath(level), asset =>
        {
            BundleLoader.AddLoadedObject(level, asset);
            mLvGameObj = BundleLoader.LoadTemplate(level, false, root.Transform);
            if (mLvGameObj == null)
            {
                Fail();
                return;
            }

            root.Transform.Find(FirstCamera)!.Object.DestroyNow();
            GameMgr.Instance.Init();
            SetStatePlaying();
        });
        return root;
    }

    public void Finish() => Success();

    public override void Close()
    {
        (mLvUIObj, mLvGameObj) = (null, null);
        base.Close();
    }
}
