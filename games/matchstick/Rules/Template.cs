/*
 * Binds the shared base classes to this game's own types and defines the data its levels and
 * sounds are read from. Level takes a copy of its LevelStruct from LevelData and counts that down,
 * while MainManager plays what AudioData names.
 */
using Brisk;

namespace BriskHuoChaiRen.Script
{
    public sealed class FunctionLibrary : GameFunctions;
}

namespace BriskHuoChaiRen.Script.Manager.EventManager
{
    public sealed class EventManager : GameEvents;
}

namespace BriskHuoChaiRen.Script.Manager.DataManager
{
    public sealed class SaveData
    {
        public int PassLevelNum = 1;
        public bool bLight = true;
    }

    public sealed class DataManager : LevelRecord<DataManager, SaveData>;
}

namespace BriskHuoChaiRen.Script.Data
{
    /// <summary>How a level ends by itself: after so many seconds it is won or lost.</summary>
    [Stored]
    public sealed class LevelStruct
    {
        public int CountDown = 5;
        public bool NextLevelOrOver = true;
        public string LevelDescription = "关卡描述";

        public LevelStruct() { }

        /// <summary>
        /// Level lowers CountDown as the seconds pass. Doing so on a copy leaves the asset's entry
        /// whole for the next try.
        /// </summary>
        public LevelStruct(LevelStruct other)
        {
            CountDown = other.CountDown;
            NextLevelOrOver = other.NextLevelOrOver;
            LevelDescription = other.LevelDescription;
        }
    }

    public sealed class LevelData : Asset
    {
        public List<LevelStruct> LevelList = [];

        /// <param name="Index">From 1 on; beyond the end it is the last one.</param>
        public LevelStruct GetLevelStruct(int Index)
        {
            // The error is only logged and play goes on: with 8 entries, Index 9 becomes 8 and
            // gives the entry at 7. Index must be at least 1 and the list must not be empty.
            if (Index > LevelList.Count) Log.Error("关卡越界");
            return LevelList[Math.Min(Index, LevelList.Count) - 1];
        }
    }

    public sealed class AudioData : Asset
    {
        public Sound? MainUIBGM;
        public Sound? GameBGM;
        public Sound? victoryBGM;
        public Sound? FailedEffect;
        public Sound? SucceedEffect;
        public Sound? ClickEffect;
    }
}

namespace BriskHuoChaiRen
{
    public sealed class LevelEnter : LevelPanel;
}
