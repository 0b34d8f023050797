using Quib;

namespace DiviveZeri.ZoraZav.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } =
            new("ZoraZav") { SoundPool = "FSVfx", LoopsOnlyOnDemand = true, ReportsForeignObjects = true, TakesInactive = true };
    }

    /// <summary>Brings the templates of the game that the level belongs to, and what all three need before them.</summary>
    public sealed class QuibGameEntryGenFromPrefab : Quib.QuibGameEntryGenFromPrefab
    {
        /// <summary>In the order of <see cref="ZoraZavGameType"/>.</summary>
        public List<ZoraZavMiniPrefabList> miniGameList = [];

        public List<QuibReferObject> commonList = [];

        public ZoraZavGameType GameType { get; private set; }

        protected override void OnAuthored()
        {
            base.OnAuthored();
            commonList = [.. commonList.Distinct()];
            foreach (var game in miniGameList) game.list = [.. game.list.Distinct()];
        }

        /// <summary>Each of the common ones is put before those that are there.</summary>
        protected override IEnumerable<QuibReferObject> Chosen()
        {
            GameType = FishLevelMgr.TypeOf(Root.levelIndex);
            Log.Info($"current Game:{GameType}");
            foreach (var part in Enumerable.Reverse(commonList).Concat((int)GameType < miniGameList.Count ? miniGameList[(int)GameType].list : []))
            {
                yield return part;
                Log.Info($"Load :{part.name}");
            }
        }
    }
}

namespace DiviveZeri.ZoraZav
{
    /// <summary>The three games of the reef.</summary>
    public enum ZoraZavGameType
    {
        EatFish,
        Bubble,
        PullRope,
    }

    [Stored]
    public sealed class ZoraZavMiniPrefabList
    {
        public List<QuibReferObject> list = [];
    }

    /// <summary>A row of the level table.</summary>
    /// <param name="LevelIndex">Which template the level is made from.</param>
    /// <param name="mg">By how much all fish are stronger.</param>
    [Stored]
    public record struct LevelConfig(int LevelIndex, float mg);

    /// <summary>Carried along for scripts.</summary>
    [Stored]
    public sealed class GameSetting
    {
        public float UnitRotateSpeed, EnemySpeed, CoinRotateSpeed;
        public float CamGameStateZoom, CamCellStateZoom, CamYAngleInCellZoom, CamYAngleInBattleZoom;
        public List<Vector3> GenPositionFirst = [], GenPositionSencond = [], GenPositionThird = [], GenPositionFour = [], GenPositionFive = [];
    }

    /// <summary>One of the three games, opened by its own levels. The host's numbers count through all of them.</summary>
    public abstract class FishEnter<T> : QuibEnter<T> where T : FishEnter<T>, new()
    {
        /// <summary>The host's number of its first level.</summary>
        protected abstract int First { get; }

        /// <summary>The name of what only this game has.</summary>
        protected abstract string Part { get; }

        protected override string[] AssetsOf(int level) =>
            ["divivezeri/zorazav/entry.prefab", "divivezeri/zorazav/common.prefab", $"divivezeri/zorazav/{Part}.prefab"];

        protected override SceneObject Begin(World world, EngineObject[] assets)
        {
            var made = base.Begin(world, assets);
            made.Get<QuibRoot>()!.levelIndex = First - 1 + levelId;
            return made;
        }
    }
}
