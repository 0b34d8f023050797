/*
 * Works out when each line of the report will be played and answers questions about it.
 * ExecuteBattleDuration adds up the durations of prelude, episodes and postlude and keeps the
 * result under battleStageType, so that field must be set first. The lookups take the stage as an
 * argument and give 0 for one that was not worked out, or that ClearMultipleBattleDatas has since
 * removed along with all others.
 */
namespace Zuz.Battle;

/// <summary>When a line of the report is played, in seconds since the beginning.</summary>
public class BattleReportTimeData
{
    public int reportIndex;
    public double startTime;
    public double endTime;
}

public partial class BattlePlayer
{
    /// <summary>For the scripts.</summary>
    [NotStored] public double predictTimeOfBattle;

    /// <summary>When the scripts say that the battle began.</summary>
    [NotStored] public double startTime;

    /// <summary>Under this number the present battle's times are kept.</summary>
    [NotStored] public int battleStageType;

    /// <summary>The next load also finds out when everything will be played.</summary>
    [NotStored] public bool needSaveTimeDataDic;

    public Dictionary<int, List<BattleReportTimeData>> reportTimeDataDic = [];
    public Dictionary<int, double> battlePredictTimes = [];

    /// <summary>A table that scripts write and read.</summary>
    [NotStored] public string realTimeDataOutPut = "";

    public float GetBttaleTime() => Clock.Time - (float)startTime;

    public void SetNeedSaveTimeDataDic(bool value) => needSaveTimeDataDic = value;

    public void ExecuteBattleDuration()
    {
        var times = new List<BattleReportTimeData>();
        var sum = prelude.Sum(episode => episode.GetDuration());
        foreach (var episode in episodes)
        {
            var start = Math.Round(sum, 2);
            var length = episode.GetDuration();
            sum += length;
            // Episodes of no length get no entry. With a prelude of 1.5 and episodes of 2, 0 and
            // 3, the entries run from 1.5 to 3.5 and from 3.5 to 6.5.
            if (length > 0) times.Add(new() { reportIndex = episode.reportIndex, startTime = start, endTime = sum });
        }

        reportTimeDataDic[battleStageType] = times;
        battlePredictTimes[battleStageType] = sum + postlude.Sum(episode => episode.GetDuration());
    }

    public double GetBattlePredictTime(int battleStageType) => battlePredictTimes.GetValueOrDefault(battleStageType);

    /// <summary>
    /// With entries for 1, 3 and 4, asking for 9 gives the start of 4, since 9 lies past the last;
    /// asking for 2 gives 0.
    /// </summary>
    public double GetTimeByTargetReportIndex(int stageType, int reportIndex)
    {
        if (!reportTimeDataDic.TryGetValue(stageType, out var times) || times.Count == 0) return 0;
        if (times.Find(time => time.reportIndex == reportIndex) is { } found) return found.startTime;
        return times[^1].reportIndex < reportIndex ? times[^1].startTime : 0;
    }

    /// <summary>
    /// The end is not part of an entry: where one ends at 3.5 and the next starts there, 3.5 finds
    /// the next.
    /// </summary>
    public int GetReportIndexByTime(int stageType, double targetTime) =>
        reportTimeDataDic.TryGetValue(stageType, out var times)
            && times.Find(time => time.startTime <= targetTime && targetTime < time.endTime) is { } found
            ? found.reportIndex
            : 0;

    public void WriteRealTimeData(string res, double duration, double startTime, double endTime, string typeName, int reportIndex) =>
        realTimeDataOutPut += $"{res}\t{duration}\t{startTime}\t{endTime}\t{typeName}\t{reportIndex}\n";

    public void ClearMultipleBattleDatas()
    {
        battlePredictTimes.Clear();
        reportTimeDataDic.Clear();
    }
}
