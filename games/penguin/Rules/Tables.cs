/*
 * Holds a level's row, whose zones and obstacle numbers are texts with entries parted by '#'. The
 * getters go through ItemOf and CountOf, which split a text when it is first asked for and keep
 * the list.
 */
namespace PenguinTrail;

public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public int m_distance;
    public string m_xAxisZoneText = "";
    public string m_yAxisZoneText = "";
    public string m_obstacleNumText = "";

    /// <summary>
    /// Null until first needed. A text that is changed after that has no effect on its list.
    /// </summary>
    private List<string>? m_listXAxisZone, m_listYAxisZone, m_listObstacleNum;

    /// <summary>Where the flag stands.</summary>
    public int Distance => m_distance;

    public int GetXAxisZone(int index) => ToInt(ItemOf(m_xAxisZoneText, ref m_listXAxisZone, index));

    /// <summary>The lowest and highest place of a band of cactuses, such as "2,8".</summary>
    public string GetYAxisZone(int index) => ItemOf(m_yAxisZoneText, ref m_listYAxisZone, index);

    public int GetObstacleNum(int index) => ToInt(ItemOf(m_obstacleNumText, ref m_listObstacleNum, index));

    public int GetXAxisZoneCount() => CountOf(m_xAxisZoneText, ref m_listXAxisZone);

    public int GetYAxisZoneCount() => CountOf(m_yAxisZoneText, ref m_listYAxisZone);

    public int GetObstacleNumCount() => CountOf(m_obstacleNumText, ref m_listObstacleNum);

    /// <summary>
    /// An index past the end gives an empty text, which ToInt turns into 0; a negative one throws.
    /// </summary>
    private static string ItemOf(string text, ref List<string>? list, int index) => index < CountOf(text, ref list) ? list![index] : "";

    /// <summary>
    /// "2,8#5,12" counts 2. The empty text is caught first, since Split would make one empty entry
    /// of it.
    /// </summary>
    private static int CountOf(string text, ref List<string>? list) => text == "" ? 0 : (list ??= [.. text.Split('#')]).Count;

    private static int ToInt(string text) => text == "" ? 0 : int.Parse(text);
}

public sealed class StaticPool : StaticPool<LevelStaticItem>;
