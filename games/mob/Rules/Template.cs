/*
 * Holds the names, stored tables and screens that the rest of the game looks things up in. The
 * tables pair a kind with a prefab: level building asks SceneData for pieces of track, the screen
 * manager asks UIData, and whoever needs the look of an age asks AvatarData. UIStart leads from
 * the start screen into play, and UIHeadBar reads the crowd from RunLevel. Nearly everything here
 * goes through RunLevel.Instance, so a level must exist before screens are opened.
 */
using System.Text.Json.Nodes;
using Brisk;
using zezoraridadadude.data;
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude
{
    public sealed class FunctionLibrary : GameFunctions;

    public sealed class Static
    {
        /// <summary>
        /// Names the folder GetAllConfig reads from: "levelconfig" is loaded from
        /// divivezeri/mobages/data/json/levelconfig.json. The prefab path in AssetsOf spells the
        /// same folder out and does not follow a change here.
        /// </summary>
        public static string GameName = "mobages";
    }

    public sealed class LayerName
    {
        public static string Enemy = "L12", EnemyHome = "L13", PlayerActor = "L14", MainPlayer = "L15";
    }
}

namespace zezoraridadadude.Manager
{
    public abstract class InstanceBase<T> : LevelManager<T> where T : InstanceBase<T>;

    public sealed class EventManager : GameEvents;

    public sealed class ConfigManager : GameConfigs
    {
        /// <param name="CallBack">Gets null when there is no such file.</param>
        public static void GetAllConfig(string ConfigName, Action<JsonNode?> CallBack, GameSession loader) =>
            Load(loader, ConfigName, $"divivezeri/{Static.GameName}/data/json/{ConfigName}.json", CallBack);
    }

    public sealed class UIManager : LevelScreens<UIManager, UIType>
    {
        protected override SceneObject? TemplateOf(UIType uiType) => RunLevel.Instance!.uiData.GetUI(uiType);
    }
}

namespace zezoraridadadude.data
{
    /// <summary>What stands on a track, as the level file names it.</summary>
    public enum SceneType
    {
        /// <summary>
        /// Level building parses the gaps and the traps by these names from the level table, so
        /// renaming one breaks the levels that use it.
        /// </summary>
        LeftGap,
        RightGap,
        NoGap,
        AddCollisionDoor,
        SubCollisionDoor,
        SpawnEnemy,

        /// <summary>The last gate, behind which the crowd becomes a fort.</summary>
        ChangeGameMode,

        /// <summary>The one beside it.</summary>
        Skeleton,
        ChuiZhiZhuanZi,
        ChuiZi,
        ShuangTouZhuanZi,
        ShuiPingYiDongChiLun,
        GuDingChiLun,
    }

    [Stored]
    public record struct SceneStruct(SceneType sceneType, SceneObject sceneObject);

    public sealed class SceneData : Asset
    {
        public List<SceneStruct> sceneList = [];

        /// <summary>
        /// The first entry of a kind wins. With no match Find gives a default struct, whose
        /// sceneObject is null.
        /// </summary>
        public SceneObject? GetScene(SceneType sceneType) => sceneList.Find(piece => piece.sceneType == sceneType).sceneObject;
    }

    /// <summary>Places for the last fight.</summary>
    public sealed class BombLevelData : Asset
    {
        public List<SceneObject> BombLevels = [];
    }

    public enum UIType
    {
        UIMain,
        UIStart,
        UIChooseLevel,
        UIFailed,
        UIHeadBar,
    }

    [Stored]
    public record struct UIStruct(UIType uiType, SceneObject uiObject);

    public sealed class UIData : Asset
    {
        public List<UIStruct> uiList = [];

        public SceneObject? GetUI(UIType uiType) => uiList.Find(screen => screen.uiType == uiType).uiObject;
    }

    /// <summary>An age: up to which year, how much room each needs, and what people, fort and towers look like.</summary>
    [Stored]
    public record struct AvatarStruct(int AvatarLevel, int MaxLevel, float CapsuleRadius, SceneObject ActorAvatar, SceneObject FortAvatar,
        SceneObject TowerAvatar);

    public sealed class AvatarData : Asset
    {
        public List<AvatarStruct> Avatars = [];

        /// <summary>
        /// Takes the first age whose MaxLevel is not below the level, so the list must be sorted by
        /// rising MaxLevel: with limits 100 and 200, level 150 gets the second entry. No match
        /// gives -1, which Math.Max turns into the first entry.
        /// </summary>
        public AvatarStruct GetAvatar(int level) => Avatars[Math.Max(0, Avatars.FindIndex(avatar => avatar.MaxLevel >= level))];
    }
}

namespace zezoraridadadude.UI
{
    using zezoraridadadude.Manager;
    using zezoraridadadude.other;

    public sealed class UIStart : StartScreen
    {
        public override void StartGame()
        {
            RunLevel.Instance!.LevelStart();
            UIManager.Instance.CloseUI(UIType.UIStart);
            UIManager.Instance.OpenUI(UIType.UIMain);
        }
    }

    public sealed class UIMain : Component
    {
        public void ResetGame() => zezoraridadadudeEnter.Instance.Reset();

        public void BackHome() { }
    }

    public sealed class UIHeadBar : HeadBar
    {
        /// <summary>
        /// The crowd is bound once, so the test and both reads concern the same object; without a
        /// crowd there is nothing to show.
        /// </summary>
        protected override (Transform, float)? Crowd => RunLevel.Instance!.MainPlayer is var crowd && crowd != null ? (crowd.Transform, crowd.Years) : null;
    }

    public sealed class UIFailed : Component
    {
        public void ResetGame() { }
    }

    public sealed class UIChooseLevel : Component
    {
        public Transform? root;
        public SceneObject? btn;
    }
}
