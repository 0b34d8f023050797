namespace ZavorUzaz;

public sealed class LvList : LvList<LvList, lvInfo>
{
    /// <summary>A course stands where its template has it: there is no layout that knows better.</summary>
    protected override void Put(lvInfo piece, Transform made) { }
}

/// <summary>A piece with two values that mean something to it alone.</summary>
public sealed class lvInfo : Kit.lvInfo
{
    public int t_Int1;
    public float t_Float1;

    public lvInfo() { }

    public lvInfo(string name, int int1, Vector3 position, Vector3 rotation, Vector3 scale, float float1) : base(name, position, rotation, scale) =>
        (t_Int1, t_Float1) = (int1, float1);
}
