namespace BulletTime;

/// <summary>A gun that flies by its own shots. When its light finds somebody, the world holds its breath.</summary>
public sealed class BulletTimeEnter : GameEntry<BulletTimeEnter>, IFTinyNet
{
    private const string Levels = "divivezeri/bullettime/prefab/levelcomponents/";

    /// <summary>What is read in the game. The host may put it in its own language.</summary>
    public static string LevelTitle = "Level", HeadTitle = "Head Shot!", SuccessTitle = "SUCCESS", KillEnemiesAboveTitle = "KILL ENEMIES ABOVE",
        FailTitle = "FAIL",
        ReloadTitle = "Reload", FloipTitle = "TAP TO FLOIP", ShootTitle = "SHOOT ENEMIES", ClearTitle = "Level Clear!", LowAmmoTitle = "Low Ammo!",
            StartTip = "TAP TO START";

    /// <summary>Of the gun's own voice at the start.</summary>
    public static float bgmVolume;

    /// <summary>Of every push in the game.</summary>
    public static float foreMulti = 0.2f;

    /// <summary>The level is won.</summary>
    public void Finish() => End(true);

    protected override string[] AssetsOf(int level) => [Levels + "games.prefab", $"{Levels}level{level}.prefab"];

    /// <summary>The gun and everybody who is in the house, so that all of them are there from the first moment.</summary>
    protected override string[]? AssetsAfter(EngineObject[] first)
    {
        if (GameData.LevelOf(levelId) is not { } level)
        {
            Log.Error($"There is no gun for level {levelId}.");
            return null;
        }

        var people = ((SceneObject)first[1]).GetAllBelow<EnemyPut>(true).Select(put => BulletTimeLevelEnter.PathOf(put.enemyType)).OfType<string>();
        return [BulletTimeLevelEnter.GunPath(level.GunId), .. people.Distinct()];
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Slow motion needs short steps: five of them fit into the moment that one has.
        world.Clock.FixedStep = 0.01f;
        var root = base.Begin(world, assets);
        var actions = LevelActions();
        actions["Finish"] = Finish;
        var paths = AssetsAfter(assets)!;
        var ready = paths.Zip(assets.Skip(2)).ToDictionary(pair => pair.First, pair => pair.Second);
        root.GetBelow<BulletTimeLevelEnter>()!.Init(levelId, actions, (SceneObject)assets[1], (path, done) =>
        {
            if (ready.TryGetValue(path, out var asset)) done(asset);
            else Session.Load(path, done);
        });
        return root;
    }
}
