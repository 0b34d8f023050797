namespace DiviveZeri.Doderezorar;

/// <summary>Swipe a blot of paint through a maze until every tile has its colour.</summary>
public sealed class DoderezorarEnter : GameEntry<DoderezorarEnter>, IFTinyNet
{
    /// <summary>Before the number of swipes that are left.</summary>
    public string prompt1 { get; private set; } = "剩余滑动次数:";

    /// <summary>The hint of all levels but the first, once the host has set it. Until then each says its own.</summary>
    public string prompt2 { get; private set; } = "滑动小球涂满所有地块";

    public bool HasHint { get; private set; }

    /// <summary>What the first level explains.</summary>
    public string prompt3 { get; private set; } = "同黑色箭头朝向移动 将所有地块上色即可通关";

    // Other languages are set before the game is opened. An empty text changes nothing.
    public string promptStr1 { get => prompt1; set => prompt1 = string.IsNullOrEmpty(value) ? prompt1 : value; }
    public string promptStr3 { get => prompt3; set => prompt3 = string.IsNullOrEmpty(value) ? prompt3 : value; }

    public string promptStr2
    {
        get => prompt2;
        set
        {
            if (string.IsNullOrEmpty(value)) return;
            prompt2 = value;
            HasHint = true;
        }
    }

    /// <summary>Nobody wins or loses what is still on its way.</summary>
    protected override bool CanEnd => base.CanEnd && gameObj != null;

    /// <summary>The level builds itself in its first frame.</summary>
    protected override bool LoadsMore => true;

    protected override int HiddenFrames => 2;

    protected override string[] AssetsOf(int level) => ["divivezeri/doderezorar/prefabs/game.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var game = base.Begin(world, assets);
        game.Get<DoderezorarGame>()!.LoadScene(levelId);
        return game;
    }

    public void Win() => Success();
}
