using System.Globalization;

namespace RopeWrecker;

/// <summary>Fly a hook on a rope over a building, land it, and pull until the building comes down.</summary>
public sealed class RopeWreckerEnter : GameEntry<RopeWreckerEnter>
{
    private const string Folder = "divivezeri/ropewrecker/prefab/";

    /// <summary>The host may put it in its own language.</summary>
    public static string TapToStart = "点击屏幕开始";

    public SceneObject? carPrefabs { get; private set; }
    public SceneObject? hookPrefabs { get; private set; }
    public SceneObject? ropePrefabs { get; private set; }

    protected override bool LeavingWins => true;

    /// <summary>The building is chosen by a table that comes first.</summary>
    protected override bool LoadsMore => true;

    protected override string[] AssetsOf(int level) =>
        [Folder + "levelcomponents/removalandropeminigame.prefab", Folder + "levelpart/ropeandhookandcar.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        var level = root.Get<LevelEnter>()!;
        level.Init(levelId);
        var parts = ((SceneObject)assets[1]).Get<Prefabs>()!.prefabList;
        carPrefabs = parts[0];
        hookPrefabs = parts[1];
        ropePrefabs = parts[2];

        var building = LevelEnter.Record<LevelEnter.LvellBuilderData>(level.levelBuilderConfig, levelId);
        var rope = LevelEnter.Record<LevelEnter.RopeLengthData>(level.ropeLengthConfig, levelId);
        Session.Load($"{Folder}levelcomponents/{GroupOf(building.builderId)}.prefab", group =>
        {
            var name = $"Level_Build{building.builderId}_{building.builderDifficultyId}";
            if (group is not SceneObject found || found.Get<Levels>()!.allLevel.FindLast(one => one.Name == name) is not { } template)
            {
                Log.Error($"There is no '{name}'.");
                Close();
                return;
            }

            level.levelBehaviour = world.Instantiate(template, root.Transform).Get<LevelBehaviour>()!;
            level.levelBehaviour.Init(rope.length, building.destroyForceRope, building.destroyForceGround, building.destroyForceDebris);
            SetStatePlaying();
        });
        return root;
    }

    private static string GroupOf(int building) => building < 3 ? "build1_2" : building < 5 ? "build3_4" : building < 7 ? "build5_6" : "build7_10";
}

/// <summary>On the root of the game: what all others find there.</summary>
public sealed class LevelEnter : Component
{
    public Camera gameCamera = null!;

    /// <summary>Where the camera stands to fly with the hook, to pull, and to pull in the first levels.</summary>
    public Transform moveHookCamera = null!, dragCamera = null!, tutorialCamera = null!;

    public SoundSource CarMoveAudio = null!, HookDownAudio = null!, RopeMoveAudio = null!, BuildBreakAudio = null!;

    /// <summary>A line for each level, below one with names.</summary>
    public TextAsset ropeLengthConfig = null!, levelBuilderConfig = null!;

    [NotStored] public LevelBehaviour levelBehaviour = null!;

    public void Init(int level) => VintryToolKit.Below<UIManager>(Object).levelNumberText.Content = $"Level {level}";

    /// <summary>That of a level, by its line; the last one for those beyond.</summary>
    public static T Record<T>(TextAsset table, int level) where T : new()
    {
        var lines = table.Text.Split('\n').Skip(1).Where(line => line.Trim() != "").ToArray();
        var cells = lines[Math.Clamp(level, 1, lines.Length) - 1].Split(',');
        var record = (object)new T();
        foreach (var (i, field) in typeof(T).GetFields().Index())
            field.SetValue(record, Convert.ChangeType(cells[i].Trim(), field.FieldType, CultureInfo.InvariantCulture));
        return (T)record;
    }

    public struct RopeLengthData
    {
        public int level;

        /// <summary>Metres of rope.</summary>
        public float length;
    }

    /// <summary>Which building, in which form, and how much it takes until a piece breaks off.</summary>
    public struct LvellBuilderData
    {
        public int level;
        public int builderId;
        public int builderDifficultyId;
        public float destroyForceRope;
        public float destroyForceGround;
        public float destroyForceDebris;
    }
}

/// <summary>The buildings that come in one asset.</summary>
public sealed class Levels : Component
{
    public List<SceneObject> allLevel = [];
}

/// <summary>Car, hook and rope, in this order.</summary>
public sealed class Prefabs : Component
{
    public List<SceneObject> prefabList = [];
}
