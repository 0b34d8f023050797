using BriskHuoChaiRen.Script.Manager.Main;

namespace BriskHuoChaiRen.Script;

/// <summary>Draw one line. It becomes solid, and saves the matchstick man or brings him home.</summary>
public sealed class keshBriskHuoChaiRenEnter : GameEntry<keshBriskHuoChaiRenEnter>
{
    /// <summary>What the next level says of itself.</summary>
    public string data { get; private set; } = "";

    /// <summary>Before its number.</summary>
    public string levelStr { get; private set; } = "";

    protected override string[] AssetsOf(int level) => [$"divivezeri/briskhuochairen/prefab/level/{level}.prefab"];

    protected override object[] ResultOf(bool won) => [won, 0];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        var level = root.Get<Level.Level>()!;
        (level.levelId, level.dataDes, level.levelStr, level.ResetCallBack) = (levelId, data, levelStr, base.Reset);
        return root;
    }

    public void SetDes(string desdate, string strlevel) => (data, levelStr) = (desdate, strlevel);

    public void Finish() => End(true);

    protected override void OnEnd(bool won)
    {
        if (MainManager.Instance is var game && game != null) game.LevelIsOver = true;
    }
}
