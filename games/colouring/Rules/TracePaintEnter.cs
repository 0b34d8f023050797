using System.Text.Json;

namespace TracePaint;

/// <summary>Trace a picture, rub colour into it, and it comes off its page.</summary>
public sealed class TracePaintEnter : GameEntry<TracePaintEnter>, IFTinyNet
{
    /// <summary>How loud the music is, and what one hears of pencil and crayons.</summary>
    public static float bgmVolume = 0.6f, SoundVolume = 1;

    /// <summary>What the player has learned; null until the host has told it.</summary>
    public GameDataDemo? originData { get; private set; }

    /// <summary>Whether something is still to be taught that is only taught in the first level.</summary>
    public bool Teaches(Func<GameDataDemo, long> lesson) => levelId == 1 && (originData is null || lesson(originData) == 0);

    public override void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        ReadRecord(Read);
        base.Open(levelId, loader, messager);
    }

    /// <summary>Another picture in place of this one.</summary>
    public void ChhooseLevel(int index)
    {
        levelId = index;
        Reset();
    }

    public void Save()
    {
        if (originData is not null) WriteRecord(originData);
    }

    protected override string[] AssetsOf(int level) => [$"divivezeri/tracepaint/prefabs/level{level}.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        world.Input.IsMultiTouch = false;
        var level = base.Begin(world, assets);
        level.Get<LevelEnter>()!.Init(levelId, new(LevelActions()) { ["Success"] = Success });
        return level;
    }

    private void Read(string text)
    {
        try
        {
            originData = string.IsNullOrEmpty(text) ? new() { gold = 100 } : JsonSerializer.Deserialize<GameDataDemo>(text, JsonStyle.Fields) ?? originData;
            Log.Info($"score={originData?.score},gold={originData?.gold}");
        }
        catch (JsonException error)
        {
            Log.Warn($"获取失败，msg={error.Message}");
        }
    }
}

/// <summary>For buttons of a level that lead to other pictures.</summary>
public sealed class TempLevelManager : Component
{
    public static void ChhooseLevelStatic(int _index) => TracePaintEnter.Instance.ChhooseLevel(_index);

    public void ChhooseLevel(int _index) => ChhooseLevelStatic(_index);
}

/// <summary>What the host keeps for a player. A lesson that was given is 1.</summary>
public sealed class GameDataDemo
{
    public long gold, score;

    /// <summary>Choose a crayon; there it is; undo; let go at the end; and the next line begins; hold to draw.</summary>
    public long Tutorial1, Tutorial2, Tutorial3, Tutorial4, Tutorial5, Tutorial6;
}
