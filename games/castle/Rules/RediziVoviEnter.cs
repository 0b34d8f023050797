namespace RediziVovi;

/// <summary>Mows a way through high grass for an army that storms up the screen. Gates on the way multiply it, or thin it out.</summary>
public sealed class RediziVoviEnter : GameEntry<RediziVoviEnter>
{
    private const string Hint = "divivezeri/redizivovi/prefab/minigameuisystem.prefab";

    /// <summary>Of the two-dimensional world. It pulls upwards.</summary>
    private const float Pull = 8;

    /// <summary>Where things of the game may lie that are found by their paths; see <see cref="LocalAssetMgr"/>.</summary>
    public SceneObject? poolGO;

    public int levelID => levelId;

    /// <summary>Shown when nothing goes on for a while.</summary>
    public SceneObject? tipsobj { get; private set; }

    public void Finish() => Success();

    public void OnFinish(bool isFinish)
    {
        if (isFinish) Finish();
        else Fail();
    }

    /// <summary>Its host hears of it once.</summary>
    public override void Close()
    {
        if (state == GAME_STATE.NONE) return;
        tipsobj = null;
        base.Close();
    }

    protected override object[] ResultOf(bool won) => [won, won, 0];

    protected override string[] AssetsOf(int level) => [$"divivezeri/redizivovi/prefab/grassraid/pass/hcjt_{level}.prefab", Hint];

    protected override bool CanDoWithout(string path) => path == Hint;

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // A unit is a dot of the screen.
        (world.Physics2D.LengthFactor, world.Physics2D.Gravity) = (0.02f, new(0, Pull, 0));
        var level = base.Begin(world, assets);
        var main = GrassRaidMain.instance!;
        main.SetResultCallback(OnFinish);
        if (assets.Length < 2) return level;
        var tips = tipsobj = world.Instantiate((SceneObject)assets[1], level.Transform);
        tips.SetActive(false);
        main.RegisterCallBack(EventName.tipsclose, () => tips.SetActive(false));
        main.RegisterCallBack(EventName.tipsopen, () => tips.SetActive(true));
        return level;
    }
}
