namespace DiviveZeri.JaroHostageRig;

// Parts of a machine that do nothing by themselves: physics moves them.

public sealed class Ele_Hook : EleMono;

public sealed class Ele_Seesaw : EleMono;

public sealed class Ele_SawTooth : EleMono;
