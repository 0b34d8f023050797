/*
 * Ties the garden to the types of the Brisk framework: managers, screens, the level root and the
 * buttons of the main screen. The level root is the meeting point, as other components reach the
 * checker, the water material and the screen list through its Instance. On creation it opens the
 * main screen, whose buttons hand over to the game entry.
 */
using Brisk;
using BriskShuiGuanNew.Manager;
using BriskShuiGuanNew.Script.Data;

namespace BriskShuiGuanNew
{
    public sealed class FunctionLibrary : GameFunctions;

    public sealed class Static
    {
        public static string GameName = "mobages";
    }

    public sealed class LayerName
    {
        public static string Enemy = "L12", EnemyHome = "L13", PlayerActor = "L14", MainPlayer = "L15";
    }
}

namespace BriskShuiGuanNew.Manager
{
    /// <summary>
    /// T is the deriving class itself, so that the shared Instance has its type, as in
    /// AudioManager.Instance.Play.
    /// </summary>
    public abstract class InstanceBase<T> : LevelManager<T> where T : InstanceBase<T>;

    public sealed class EventManager : GameEvents;

    public sealed class ConfigManager : GameConfigs;

    public sealed class UIManager : LevelScreens<UIManager, UIType>
    {
        /// <summary>
        /// Reads from the running level, so its Instance and uiData must be set before a template
        /// is asked for.
        /// </summary>
        protected override SceneObject? TemplateOf(UIType uiType) => Script.GameCore.Level.BriskShuiGuanNewLevel.Instance!.uiData.GetUI(uiType);
    }
}

namespace BriskShuiGuanNew.Script.Data
{
    public enum UIType
    {
        UIMain,
        UIStart,
        UIChooseLevel,
        UIFailed,
        UIHeadBar,
        UIInscription,
        UIBlood,
    }

    [Stored]
    public record struct UIStruct(UIType uiType, SceneObject uiObject);

    /// <summary>The screens of a level.</summary>
    public sealed class UIData : Asset
    {
        public List<UIStruct> uiList = [];

        /// <summary>
        /// UIStruct is a value type: without a match Find returns its default, whose uiObject is
        /// null.
        /// </summary>
        public SceneObject? GetUI(UIType uiType) => uiList.Find(screen => screen.uiType == uiType).uiObject;
    }
}

namespace BriskShuiGuanNew.Script.GameCore.Level
{
    public enum LevelState
    {
        WaitStart,
        Start,
        End,
    }

    /// <summary>The root of a garden.</summary>
    public abstract class Level<T> : BriskLevel<T> where T : Level<T>
    {
        public UIData uiData = null!;
        public Camera mainCamera = null!;
        public LevelState levelState;
    }

    public sealed class BriskShuiGuanNewLevel : Level<BriskShuiGuanNewLevel>
    {
        /// <summary>
        /// Set by checker.OnCreate and read by pieces, turn budget and page without a null check,
        /// so a garden needs a checker before their first update.
        /// </summary>
        [field: NotStored] public checker? Checker { get; set; }

        /// <summary>Each channel takes a copy of it.</summary>
        public Material Water = null!;

        protected override void OnCreate()
        {
            base.OnCreate();
            UIManager.Instance.OpenUI(UIType.UIMain);
        }
    }
}

namespace BriskShuiGuanNew.UI
{
    /// <summary>What stands over the garden.</summary>
    public sealed class UIMain : Component
    {
        public void ResetGame() => BriskShuiGuanNewEnter.Instance.Reset();

        public void BackHome() => BriskShuiGuanNewEnter.Instance.Close();
    }
}
