namespace RoruzizaDeduruz;

public sealed class LvList : LvList<LvList, lvInfo>
{
    /// <summary>What the names of obstacles begin with.</summary>
    private const string Obstacle = "Obstacle_";

    private static readonly Dictionary<string, string> Folders = new()
    {
        ["Bear"] = "attack/", ["Cat"] = "attack/", ["Lion"] = "attack/", ["Snake"] = "attack/", ["Tiger"] = "attack/", ["Wolf"] = "attack/",
        ["Monkey"] = "defense/", ["Mouse"] = "defense/", ["Penguin"] = "defense/", ["Pig"] = "defense/", ["Rhinoceros"] = "defense/", ["Sheep"] = "defense/",
        ["Obstacle_Line"] = "obstacle/", ["Obstacle_Arc1"] = "obstacle/", ["Obstacle_Arc2"] = "obstacle/", ["Obstacle_Arc3"] = "obstacle/",
        ["Obstacle_Circle"] = "obstacle/", ["Obstacle_Triangles"] = "obstacle/",
    };

    /// <summary>Where the templates of animals and obstacles lie, by name; empty for what is neither.</summary>
    public static string FolderOf(string name) => Folders.GetValueOrDefault(name, "");

    protected override string PathOf(string folder, string name) => base.PathOf(folder + FolderOf(name), name);

    /// <summary>
    /// Layouts are drawn upright, and lie on the floor of the ring. Only obstacles are turned and stretched: an animal stands as its template does.
    /// </summary>
    protected override void Put(lvInfo piece, Transform made)
    {
        made.LocalPosition = new(piece.mPosition.X, 0, piece.mPosition.Y);
        if (piece.mName.Contains(Obstacle))
        {
            made.Euler = new(0, -piece.mRotation.Z, 0);
            made.LocalScale = piece.mSacle;
        }
    }
}

/// <summary>An animal or an obstacle.</summary>
public sealed class lvInfo : Kit.lvInfo
{
    public lvInfo() { }

    public lvInfo(string name, Vector3 position, Vector3 rotation, Vector3 scale) : base(name, position, rotation, scale) { }
}
