/*
 * Holds the data of one hoop level as a list of placed parts, each with its pose from the base
 * class and the extras that only this game has.
 */
namespace DaroVova;

public enum StackBoxType
{
    NorMal_Long,
    NorMal_Short,
    NorMal_TNT,
}

public sealed class LvList : LvList<LvList, lvInfo>;

public sealed class lvInfo : Kit.lvInfo
{
    /// <summary>On the opponent's side.</summary>
    public bool isAI;

    /// <summary>To be stacked on it.</summary>
    public StackBoxType[] tempArr = [];

    /// <summary>Free.</summary>
    public int temp1;

    /// <summary>Behind glass.</summary>
    public bool temp_bool1;

    public lvInfo() { }

    /// <summary>
    /// Keeps the given array itself, not a copy, so later changes to it show here too.
    /// </summary>
    public lvInfo(string name, bool isAI, StackBoxType[] tempArr, int temp1, bool temp_bool1, Vector3 position, Vector3 rotation, Vector3 scale)
        : base(name, position, rotation, scale) =>
        (this.isAI, this.tempArr, this.temp1, this.temp_bool1) = (isAI, tempArr, temp1, temp_bool1);
}
