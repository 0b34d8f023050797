namespace RoruzizaDeduruz;

public sealed class LvList : LvList<LvList, lvInfo>;
