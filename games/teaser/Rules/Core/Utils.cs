/*
 * Small helpers that the rest of the game shares: paths, short number texts, repeatable random
 * numbers, mesh measurements, object pools, singletons and JSON wrappers. They stand mostly alone,
 * but the list and dictionary pools rest on ObjectPoolStatic, which keeps one ObjectPool for each
 * thread. The random generator's state and the singletons are held for each game through PerGame.
 */
using System.Globalization;
using System.Text.Json.Serialization;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

public static class PathUtil
{
    /// <summary>What the game may write.</summary>
    public static string DataPath => Path.Combine(World.Current.Device.Folders.Persistent, GameManager.GameName, "DiviveZeri/Puzzlewick");

    /// <summary>How paths of what came with the game begin.</summary>
    public static string AppContentPath => "ShippedAssets/";
}

/// <summary>Writes large numbers short: 12.00K.</summary>
public static class KMBTUtil
{
    public static string FloatToKMBT(float num)
    {
        var thousands = 0;
        // Shortens only above 10000, and at most four times, once for each letter. 10000 stays
        // "10000", 12000 becomes 12 with K, and negative numbers are left as they are.
        for (; num / 10000 > 1 && thousands < 4; thousands++) num /= 1000;
        var text = num.ToString("G7", CultureInfo.InvariantCulture);
        if (thousands == 0) return text;
        var digits = text.IndexOf('.');
        // Picks the form by where the point stands: 12.5 becomes "12.50", 123.456 becomes "123.5",
        // and 1234.567 is cut to "1234". Two digits without a point get ".00"; three, as in 123,
        // stay.
        text = digits switch
        {
            2 => num.ToString("F2", CultureInfo.InvariantCulture),
            3 => num.ToString("F1", CultureInfo.InvariantCulture),
            4 => text[..4],
            < 0 when text.Length == 2 => text + ".00",
            _ => text,
        };
        return text + "KMBT"[thousands - 1];
    }
}

[Stored]
public record struct RangeFloat(float min, float max);

/// <summary>A generator whose numbers are the same on every machine.</summary>
public static class RandomUtil
{
    private static readonly PerGame<uint[]> Words = new(() => [5, 13, 29, 137]);

    public static uint lfsr113()
    {
        var z = Words.Value;
        // Each mask clears the low 1, 3, 4 or 7 bits of its word before the shift. Shifts bind
        // tighter than ^, and what leaves the 32 bits is lost; the sequence depends on both.
        z[0] = (z[0] & 4294967294) << 18 ^ ((z[0] << 6 ^ z[0]) >> 13);
        z[1] = (z[1] & 4294967288) << 2 ^ ((z[1] << 2 ^ z[1]) >> 27);
        z[2] = (z[2] & 4294967280) << 7 ^ ((z[2] << 13 ^ z[2]) >> 21);
        z[3] = (z[3] & 4294967168) << 13 ^ ((z[3] << 3 ^ z[3]) >> 12);
        return z[0] ^ z[1] ^ z[2] ^ z[3];
    }

    /// <summary>
    /// From 0 up to ulMax - 1. A maximum of 0 gives 0 without drawing, so the sequence does not
    /// move on.
    /// </summary>
    public static ulong newRandom(ulong ulMax) => ulMax == 0 ? 0 : lfsr113() % ulMax;

    public static int GetRandom(uint ulMax) => (int)newRandom(ulMax);

    /// <summary>
    /// Only the low 32 bits of each seed count. Words below 2, 8, 16 and 128, in this order, turn
    /// to 0 at the next draw and stay there. Passing back what GetZ1 to GetZ4 gave resumes the
    /// sequence at that point.
    /// </summary>
    public static void SetStartSeed(ulong _z1, ulong _z2, ulong _z3, ulong _z4) => Words.Value = [(uint)_z1, (uint)_z2, (uint)_z3, (uint)_z4];

    public static ulong GetZ1() => Words.Value[0];

    public static ulong GetZ2() => Words.Value[1];

    public static ulong GetZ3() => Words.Value[2];

    public static ulong GetZ4() => Words.Value[3];
}

public static class MeshUtil
{
    /// <summary>Of the body between a triangle and the origin; negative when it looks inwards.</summary>
    public static float CalculateVolume(Vector3 pt0, Vector3 pt1, Vector3 pt2, Vector3 scale) =>
        Vector3.Dot(pt0 * scale, Vector3.Cross(pt1 * scale, pt2 * scale)) / 6;

    /// <summary>
    /// Divided by 4 because the fourth corner is the origin.
    /// </summary>
    public static Vector3 GetTetrahedronCenter(Vector3 a, Vector3 b, Vector3 c) => (a + b + c) / 4;

    public static float CalculateSumVolume(Mesh mesh, Vector3 scale, out Vector3 centerOfMass)
    {
        var total = 0f;
        var sum = Vector3.Zero;
        foreach (var (a, b, c) in Triangles(mesh))
        {
            var volume = CalculateVolume(a, b, c, scale);
            total += volume;
            // Signed volumes let the parts outside a closed mesh cancel out. The corners are not
            // scaled here: the scale multiplies each volume by the same factor, which drops out in
            // the division, so the centre is in the mesh's own unscaled coordinates.
            sum += GetTetrahedronCenter(a, b, c) * volume;
        }

        // A flat or empty mesh has no volume to divide by and gets the origin.
        centerOfMass = total == 0 ? default : sum / total;
        return total;
    }

    public static float CalculateArea(Vector3 pt0, Vector3 pt1, Vector3 pt2, Vector3 scale) => Vector3.Cross((pt1 - pt0) * scale, (pt2 - pt0) * scale)
        .Length() / 2;

    public static float CalculateSumArea(Mesh mesh, Vector3 scale) => Triangles(mesh).Sum(corners => CalculateArea(corners.A, corners.B, corners.C, scale));

    private static IEnumerable<(Vector3 A, Vector3 B, Vector3 C)> Triangles(Mesh mesh)
    {
        // One or two indices left over at the end are ignored.
        for (var i = 0; i + 2 < mesh.Triangles.Count; i += 3)
            yield return (mesh.Positions[mesh.Triangles[i]], mesh.Positions[mesh.Triangles[i + 1]], mesh.Positions[mesh.Triangles[i + 2]]);
    }
}

public static class MemoryUtil
{
    public static void ClearMemory()
    {
        World.Current.Assets.DropUnused();
        // Skipped when no script manager exists or it is already destroyed. The collection comes
        // last, so that it can also take what the steps before let go.
        if (LuaManager.Existing is { IsDestroyed: false } scripts) scripts.LuaGC();
        GC.Collect();
    }
}

/// <summary>Lends objects of one kind, the oldest first.</summary>
public class ObjectPool<T>
{
    private readonly Queue<T> m_UnusedObjects = [];
    private readonly Func<T> Func;

    public ObjectPool(Func<T> factory, int initPoolSize)
    {
        // Must be set before Init, which already calls it.
        Func = factory;
        Init(initPoolSize);
    }

    /// <summary>
    /// Only the idle objects, not those lent out.
    /// </summary>
    public int Count => m_UnusedObjects.Count;

    public void Init(int initPoolSize)
    {
        for (var i = 0; i < initPoolSize; i++) m_UnusedObjects.Enqueue(Func());
    }

    public virtual T Alloc() => m_UnusedObjects.TryDequeue(out var idle) ? idle : Func();

    /// <summary>
    /// Nothing checks for duplicates: an object given back twice would be lent to two users at
    /// once.
    /// </summary>
    public virtual void Recycle(T? t)
    {
        if (t is not null) m_UnusedObjects.Enqueue(t);
    }
}

public static class ObjectPoolStatic<T> where T : new()
{
    /// <summary>
    /// Each thread has its own pool, so no lock is needed. It is made on first use because an
    /// initializer would run for one thread only.
    /// </summary>
    [ThreadStatic] private static ObjectPool<T>? _Pool;

    public static T Get() => (_Pool ??= new(() => new(), 0)).Alloc();

    public static void Recycle(T element) => (_Pool ??= new(() => new(), 0)).Recycle(element);
}

public static class ListPoolStatic<T>
{
    public static List<T> Get() => ObjectPoolStatic<List<T>>.Get();

    public static void Recycle(List<T> element)
    {
        // Get hands lists out as they are, so they are emptied here. The caller must not use the
        // list afterwards.
        element.Clear();
        ObjectPoolStatic<List<T>>.Recycle(element);
    }
}

public static class DictionaryPoolStatic<T, K> where T : notnull
{
    public static Dictionary<T, K> Get() => ObjectPoolStatic<Dictionary<T, K>>.Get();

    public static void Recycle(Dictionary<T, K> element)
    {
        element.Clear();
        ObjectPoolStatic<Dictionary<T, K>>.Recycle(element);
    }
}

/// <summary>One for each opened game.</summary>
public abstract class SingletonBase<T> where T : class, new()
{
    private static readonly PerGame<T?> One = new();

    public static T Instance => One.Value ??= new();

    /// <summary>
    /// The next read of Instance makes a new object; references to the old one stay as they are.
    /// </summary>
    public static void ClearInstance() => One.Value = null;
}

/// <summary>Lets records store a list by itself.</summary>
public sealed class Serialization<T>(List<T> target)
{
    public List<T> target = target;

    public List<T> ToList() => target;
}

/// <summary>Lets records store a dictionary, as two lists.</summary>
public sealed class Serialization<TKey, TValue>(Dictionary<TKey, TValue> target) : IJsonOnSerializing, IJsonOnDeserialized where TKey : notnull
{
    public List<TKey> keys = [];
    public List<TValue> values = [];

    private Dictionary<TKey, TValue> target = target;

    /// <summary>
    /// The reader starts with an empty dictionary and fills the two lists; OnAfterDeserialize then
    /// builds target from them.
    /// </summary>
    [JsonConstructor]
    public Serialization() : this([]) { }

    public Dictionary<TKey, TValue> ToDictionary() => target;

    /// <summary>
    /// The lists are copied afresh just before writing, so later changes to the dictionary are
    /// included.
    /// </summary>
    public void OnBeforeSerialize() => (keys, values) = ([.. target.Keys], [.. target.Values]);

    /// <summary>What has no partner in the other list is left out.</summary>
    public void OnAfterDeserialize() => target = keys.Zip(values).ToDictionary(pair => pair.First, pair => pair.Second);

    void IJsonOnSerializing.OnSerializing() => OnBeforeSerialize();

    void IJsonOnDeserialized.OnDeserialized() => OnAfterDeserialize();
}
