/*
 * Joins the host to one course of the ball game. AssetsOf names the shared prefab and that of the
 * level, and Begin hands the level to the GameManager on the root. OnEnd passes the result to that
 * manager, which broadcasts it.
 */
namespace ZirezUdode;

/// <summary>A penguin rolls home, pushed by swipes.</summary>
public sealed class ZirezUdodeEnter : GameEntry<ZirezUdodeEnter>
{
    private string prompt1 = "上滑加速，下滑减速", prompt2 = "不断上滑可持续加速";

    /// <summary>
    /// An empty text is ignored, so the last wording stays.
    /// </summary>
    public string promptStr1 { get => prompt1; set => prompt1 = value is "" ? prompt1 : value; }

    public string promptStr2 { get => prompt2; set => prompt2 = value is "" ? prompt2 : value; }

    /// <summary>The level comes after what all levels share.</summary>
    protected override bool LoadsMore => true;

    public override void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        ReadRecord(static _ => { });
        base.Open(levelId, loader, messager);
    }

    /// <summary>Whoever listens hears of it while the old course still stands.</summary>
    public override void Reset()
    {
        if (World is { IsClosed: false } world)
        {
            using var _ = world.Use();
            EventManager.Instance.Broadcast(EventDefine.Reset, Vector3.Zero);
        }

        base.Reset();
    }

    protected override string[] AssetsOf(int level) =>
        ["divivezeri/zirezudode/prefab/elements/game.prefab", $"divivezeri/zirezudode/prefab/levelcomponents/level{level}.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        // Index 1 is the level, second in AssetsOf: the two orders must agree.
        root.Get<GameManager>()!.OnLoadLevelEnd((SceneObject)assets[1]);
        return root;
    }

    protected override void OnEnd(bool won)
    {
        // With no living manager there is nobody to tell, and the end passes silently.
        if (GameManager.Instance is not { IsDestroyed: false } game) return;
        if (won) game.Success();
        else game.Fail();
    }
}
