/*
 * Converts between the forms that data takes on its way through the game: encrypted bodies, JSON
 * members, separated numbers, times, points and grids. The methods keep no state and can be called
 * in any order. Texts are read and written with the invariant culture, so a decimal point means
 * the same on every device. Most parsers throw on malformed text instead of returning a default,
 * so check input that may be wrong beforehand.
 */
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using Aes = Zuz.Common.Aes;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

/// <summary>The cipher of what is posted, and small conversions.</summary>
public static class ParseUtil
{
    // As the server knows them.
    private const string Key = "Rq7bZx2NvK9sLp4TfW8cYh3JmD6gAe5U", Vector = "7Jc2Qw9Lz4Vb1Nx6";

    /// <summary>As text of letters that any server takes.</summary>
    public static byte[] AESEncrypt(byte[] contentBytes) =>
        contentBytes.Length == 0 ? contentBytes : Encoding.UTF8.GetBytes(Convert.ToBase64String(Aes.Encryptor(contentBytes, Key, Vector)));

    /// <summary>
    /// Undoes AESEncrypt in reverse order: text, Base64, cipher. An empty array passes through both
    /// ways, and bytes that are not Base64 throw.
    /// </summary>
    public static byte[] AESDecipher(byte[] datas) =>
        datas.Length == 0 ? datas : Aes.Decryptor(Convert.FromBase64String(Encoding.UTF8.GetString(datas)), Key, Vector);

    /// <summary>Numbers, truths and texts also from texts.</summary>
    public static T? GetJsonValue<T>(JsonObject _data, string _key)
    {
        if (_data[_key] is not { } member) return default;
        // Holds when T is itself a JSON type, such as JsonObject; the node is then returned and
        // not copied.
        if (member is T same) return same;
        if (typeof(T) != typeof(string) && typeof(T) != typeof(bool) && typeof(T) != typeof(int) && typeof(T) != typeof(long) && typeof(T) != typeof(float))
            return default;
        // Going through text lets 12 and "12" both become the number 12. Text that does not fit,
        // such as "abc" for an int, throws.
        return (T)Convert.ChangeType(member.ToString(), typeof(T), CultureInfo.InvariantCulture);
    }

    public static Color StringToColor(string str, char sep)
    {
        var parts = Numbers(str, sep);
        return new(parts[0], parts[1], parts[2], parts[3]);
    }

    public static Vector3 StringToVector3(string str, char sep)
    {
        var parts = Numbers(str, sep);
        return new(parts[0], parts[1], parts[2]);
    }

    public static Vector2 StringToVector2(string str, char sep)
    {
        var parts = Numbers(str, sep);
        return new(parts[0], parts[1]);
    }

    public static T StringToEnum<T>(string val) where T : struct, Enum => Enum.Parse<T>(val);

    /// <summary>Whether the bit of that number is set.</summary>
    public static bool IsSelectEnum<T>(T cur, T select) where T : struct, Enum =>
        (Convert.ToInt32(select, CultureInfo.InvariantCulture) & 1 << Convert.ToInt32(cur, CultureInfo.InvariantCulture)) != 0;

    /// <summary>
    /// Halves go to the even neighbour: with n = 0 both 1.5 and 2.5 become 2. MathF allows 0 to 6
    /// digits.
    /// </summary>
    public static Vector3 FormatFloat(Vector3 val, int n) => new(MathF.Round(val.X, n), MathF.Round(val.Y, n), MathF.Round(val.Z, n));

    /// <summary>
    /// 3725 seconds give 1, 2 and 5, so "{0}:{1:00}:{2:00}" becomes "1:02:05".
    /// </summary>
    public static string FormatHMSTime(string formatStr, int sec) =>
        string.Format(CultureInfo.InvariantCulture, formatStr, sec / 3600, sec % 3600 / 60, sec % 60);

    public static string FormatHMTime(string formatStr, int sec) => string.Format(CultureInfo.InvariantCulture, formatStr, sec / 3600, sec % 3600 / 60);

    /// <summary>
    /// Minutes run on past the hour: 3725 seconds give 62 and 5.
    /// </summary>
    public static string FormatMSTime(string formatStr, int sec) => string.Format(CultureInfo.InvariantCulture, formatStr, sec / 60, sec % 60);

    public static string AddSep(string source, string sep) => string.Join(sep, source.AsEnumerable());

    /// <summary>
    /// Counts UTF-16 units, so a sign outside the basic plane, such as many emoji, counts as two.
    /// </summary>
    public static int GetUnicodeCount(string source) => source.Length;

    public static int GetTimestap() => (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    public static Vector2 World2ViewPoint(Camera camera, Vector3 worldPoint) => camera.WorldToScreen(worldPoint).AsVector2();

    /// <summary>Beside the line, between its ends.</summary>
    public static bool CheckPointIsInLine(Vector2 pf, Vector2 p1, Vector2 p2, float range)
    {
        var way = p2 - p1;
        // The foot of the perpendicular as a share of the way. From (0,0) to (10,0) the point
        // (5,2) gives 0.5 and a distance of 2, so a range of 2 accepts it. If both ends are equal,
        // this is not a number and the answer is false.
        var along = Vector2.Dot(pf - p1, way) / way.LengthSquared();
        return along is > 0 and < 1 && Vector2.DistanceSquared(pf, p1 + along * way) <= range * range;
    }

    /// <summary>Where two lines truly cross. Touching does not count.</summary>
    public static bool IntersectionPoint(Vector2 a, Vector2 b, Vector2 c, Vector2 d, out Vector2 point)
    {
        point = default;
        var abc = Across(a, b, c);
        var abd = Across(a, b, d);
        // The signs tell on which side of ab the points c and d lie; they must differ. Parallel
        // lines give equal values and end here, so the division below never meets zero.
        if (abc * abd >= 0) return false;
        var cda = Across(c, d, a);
        // The sum is the value for b, derived without another call. Here a and b must lie on
        // different sides of cd.
        if (cda * (cda + abc - abd) >= 0) return false;
        // For (0,0)-(4,4) and (0,4)-(4,0) the values are abc 16, abd -16 and cda -16. The share is
        // -16 / -32 = 0.5, and the point (2,2).
        point = a + cda / (abd - abc) * (b - a);
        return true;

        static float Across(Vector2 p, Vector2 q, Vector2 r) => (p.X - r.X) * (q.Y - r.Y) - (p.Y - r.Y) * (q.X - r.X);
    }

    public static bool IsInPolygon(Vector2 checkPoint, List<Vector2> polygonPoints) => Maths.IsInside(checkPoint, polygonPoints);

    /// <summary>
    /// Points on the edges count as inside.
    /// </summary>
    public static bool IsInRect(Vector2 checkPoint, Rect rect) =>
        checkPoint.X >= rect.Min.X && checkPoint.X <= rect.Max.X && checkPoint.Y >= rect.Min.Y && checkPoint.Y <= rect.Max.Y;

    /// <summary>
    /// The sides swap lengths, so 2 x 3 becomes 3 x 2. The rows 1 2 / 3 4 turn clockwise into 3 1 /
    /// 4 2, otherwise into 2 4 / 1 3.
    /// </summary>
    public static int[,] RotateArray(int[,] array, bool isClockwise)
    {
        var rows = array.GetLength(0);
        var columns = array.GetLength(1);
        var turned = new int[columns, rows];
        for (var r = 0; r < rows; r++)
            for (var c = 0; c < columns; c++)
                if (isClockwise) turned[c, rows - 1 - r] = array[r, c];
                else turned[columns - 1 - c, r] = array[r, c];
        return turned;
    }

    /// <summary>
    /// Horizontal mirrors within the rows: 1 2 / 3 4 becomes 2 1 / 4 3. Otherwise the rows change
    /// places: 3 4 / 1 2.
    /// </summary>
    public static int[,] FlipArray(int[,] array, bool isHorizontal)
    {
        var rows = array.GetLength(0);
        var columns = array.GetLength(1);
        var flipped = new int[rows, columns];
        for (var r = 0; r < rows; r++)
            for (var c = 0; c < columns; c++) flipped[isHorizontal ? r : rows - 1 - r, isHorizontal ? columns - 1 - c : c] = array[r, c];
        return flipped;
    }

    public static Vector3 GetPosByMatrix(Matrix4x4 matrix) => matrix.Translation;

    /// <summary>
    /// The third row serves as the direction to face and the second as up.
    /// </summary>
    public static Quaternion GetQuaByMatrix(Matrix4x4 matrix) =>
        Rotation.Towards(new(matrix.M31, matrix.M32, matrix.M33), new(matrix.M21, matrix.M22, matrix.M23));

    /// <summary>
    /// Lengths of the first three rows, so a mirrored matrix still gives positive numbers.
    /// </summary>
    public static Vector3 GetScaleByMatrix(Matrix4x4 matrix) => new(
        new Vector4(matrix.M11, matrix.M12, matrix.M13, matrix.M14).Length(),
        new Vector4(matrix.M21, matrix.M22, matrix.M23, matrix.M24).Length(),
        new Vector4(matrix.M31, matrix.M32, matrix.M33, matrix.M34).Length());

    /// <summary>
    /// Parts beyond those a caller uses are ignored; too few make the caller's index throw, and an
    /// empty part makes the parsing throw.
    /// </summary>
    private static float[] Numbers(string text, char sep) => [.. text.Split(sep).Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
}
