/*
 * Gives shared base classes the names, namespaces and type arguments under which this game uses
 * them. Most of the classes are empty; what is added are layer names, the fields of a save and the
 * way to a screen's template.
 */
using Brisk;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Level;

namespace BriskCrowdAges.Script.Other
{
    public sealed class FunctionLibrary : GameFunctions;
}

namespace BriskCrowdAges.Script.Static
{
    public sealed class Static
    {
        public static string GameName = "mobages";
    }

    public sealed class LayerName
    {
        public static string Enemy = "L12", EnemyHome = "L13", PlayerActor = "L14", MainPlayer = "L15";
    }
}

namespace BriskCrowdAges.Script.Manager
{
    public abstract class InstanceBase<T> : LevelManager<T> where T : InstanceBase<T>;
}

namespace BriskCrowdAges.Script.Manager.EventManager
{
    /// <summary>
    /// Lua scripts call it by its full name, so renaming the class or its namespace breaks them
    /// without an error from the compiler.
    /// </summary>
    public sealed class EventManager : GameEvents;
}

namespace BriskCrowdAges.Script.Manager.ConfigManager
{
    public sealed class ConfigManager : GameConfigs;
}

namespace BriskCrowdAges.Script.Manager.DataManager
{
    public sealed class SaveData
    {
        public int PassLevelNum = 1;
        public bool bLight = true;
    }

    public sealed class DataManager : LevelRecord<DataManager, SaveData>;
}

namespace BriskCrowdAges.Script.Manager.SoundManager
{
    public sealed class SoundManager : LevelSounds<SoundManager>;
}

namespace BriskCrowdAges.Script.Manager.UIManager
{
    public sealed class UIManager : LevelScreens<UIManager, UIType>
    {
        /// <summary>
        /// Templates belong to the level, so no screen can be looked up before RunLevel.Instance is
        /// set.
        /// </summary>
        protected override SceneObject? TemplateOf(UIType uiType) => RunLevel.Instance!.uiData.GetUI(uiType);
    }
}
