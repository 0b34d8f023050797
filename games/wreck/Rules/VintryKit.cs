/*
 * Holds what the rest of the game leans on: single instances, pools of reusable objects, lookups
 * on the running level, screen conversions, and reading and writing of comma-separated text.
 * ObjectPoolManager gathers the pools below it when it starts, and from then on lends and takes
 * back by key. In CSVManager, Read cuts a file into lines and gives each to ParseLine, while Write
 * goes the other way through GetCSVFormatLine and GetCSVFormat.
 */
using System.Text;

namespace RopeWrecker;

/// <summary>A component of which a game has one.</summary>
public abstract class VintryMonoSingleton<T> : Component where T : VintryMonoSingleton<T>
{
    public static T? Instance => Only<T>.Instance;

    /// <summary>
    /// A subclass that overrides OnCreate must call this one, or its Instance is not set here.
    /// </summary>
    protected override void OnCreate() => Only<T>.Instance = (T)this;
}

/// <summary>An object of which a game has one, made when it is first asked for.</summary>
public abstract class VintrySingleton<T> where T : VintrySingleton<T>, new()
{
    private static readonly PerGame<T> Made = new(() => new());

    public static T Instance => Made.Value;
}

public enum ObjectPoolKey
{
    BuilderBreakEffect,
}

/// <summary>Copies of a thing that come back after use.</summary>
public sealed class VintryObjectPool : Component
{
    private readonly List<SceneObject> notInUseObjects = [], inUseObjects = [];

    public ObjectPoolKey key;
    public SceneObject Template = null!;

    public SceneObject Spawn()
    {
        notInUseObjects.RemoveAll(thing => thing == null);
        // The copy that has waited longest goes first. With none waiting a new one is made, so the
        // pool grows to the most that were out at once.
        var lent = notInUseObjects.Count > 0 ? notInUseObjects[0] : World.Instantiate(Template, Transform);
        notInUseObjects.Remove(lent);
        inUseObjects.Add(lent);
        lent.SetActive(true);
        return lent;
    }

    public void DeSpawn(SceneObject target)
    {
        // Remove succeeds only for a thing that is lent out, so giving it back twice cannot put it
        // in the waiting list twice.
        if (inUseObjects.Remove(target)) notInUseObjects.Add(target);
        target.SetActive(false);
    }
}

public sealed class ObjectPoolManager : VintryMonoSingleton<ObjectPoolManager>
{
    public Dictionary<ObjectPoolKey, VintryObjectPool> allPool { get; } = [];

    public SceneObject Spawn(ObjectPoolKey key) => allPool[key].Spawn();

    public void DeSpawn(ObjectPoolKey key, SceneObject target) => allPool[key].DeSpawn(target);

    protected override void OnStart()
    {
        // Inactive pools are found too. Two pools with one key make Add throw, and a Spawn before
        // this has run finds no key.
        foreach (var pool in Object.GetAllBelow<VintryObjectPool>(true)) allPool.Add(pool.key, pool);
    }
}

public static class VintryToolKit
{
    public static bool IsOnUI(Vector2 screenPosition) => World.Current.Pointers.IsOverInterface(screenPosition);

    /// <summary>What the root of the running game carries.</summary>
    public static T? GetCurrentLevel<T>() where T : Component
    {
        // Without a living root the world itself is searched. If that fails too, the error is
        // logged and the caller gets null.
        var found = RopeWreckerEnter.Instance.gameObj is { IsDestroyed: false } root ? root.Get<T>() : World.Current.Find<T>();
        if (found == null) Log.Error("关卡预制体上没有组件-->" + typeof(T).Name);
        return found;
    }

    /// <summary>Something that must be there, below an object.</summary>
    public static T Below<T>(SceneObject root) where T : Component => root.GetBelow<T>(true)!;

    /// <summary>Mirrored for what is behind the camera.</summary>
    public static Vector3 WorldToScreenPosition(Camera mainCamera, Vector3 position)
    {
        var point = mainCamera.WorldToScreen(position);
        return point.Z < 0 ? new(-point.X, -point.Y, point.Z) : point;
    }

    public static Vector2 ScreenToGuiPosition(Rectangle canvasRectTransform, Camera? UICamera, Vector2 screenPoint) =>
        canvasRectTransform.ScreenToLocal(screenPoint, UICamera) ?? default;

    public static Vector2 WorldToGUIPosition(Camera mainCamera, Rectangle canvasRectTransform, Vector3 position) =>
        ScreenToGuiPosition(canvasRectTransform, null, WorldToScreenPosition(mainCamera, position).AsVector2());
}

/// <summary>Reads and writes texts with commas between the fields of a line.</summary>
public sealed class CSVManager : VintrySingleton<CSVManager>
{
    private const string LineEnd = "\r\n";

    public static char _csvSeparator = ',';
    public static bool _trimColumns;

    /// <summary>Fields between quotes may hold separators; two quotes are one.</summary>
    public static List<string> ParseLine(string line)
    {
        // An empty line counts as two empty fields, not one.
        if (line == "") return ["", ""];
        var fields = new List<string>();
        var field = new StringBuilder();
        var isQuoted = false;
        // Whether a field has begun, even an empty one between quotes. It decides if a quote opens
        // quoting, and if something is left to add after the last sign.
        var isOpen = false;
        for (var i = 0; i < line.Length; i++)
        {
            var sign = line[i];
            var isLast = i == line.Length - 1;
            if (!isQuoted)
            {
                if (sign == _csvSeparator) End();
                else if (sign == '"' && !isOpen)
                {
                    // Only a quote at the start of a field gets here; in a"b it is kept as plain
                    // text.
                    isQuoted = true;
                    isOpen = true;
                }
                else
                {
                    field.Append(sign);
                    isOpen = true;
                }
            }
            else if (sign != '"') field.Append(sign).Append(isLast ? LineEnd : "");
            else if (isLast) isQuoted = false;
            else if (line[i + 1] == _csvSeparator)
            {
                End();
                // The separator after the closing quote is used up here, else it would end a
                // second, empty field.
                i++;
            }
            else if (line[i + 1] == '"')
            {
                // In "a""b" the quote after a is followed by another: one goes into the field, the
                // other is skipped, and quoting goes on to give a"b.
                field.Append('"');
                i++;
            }
            else throw new FormatException("格式错误，错误的双引号转义");
        }

        // Adds the last field, which no separator ended. For a line such as "a," nothing is open,
        // but the final separator still promises an empty field.
        if (isOpen || line[^1] == _csvSeparator) End();
        return fields;

        void End()
        {
            fields.Add(_trimColumns ? $"{field}".Trim() : $"{field}");
            field.Clear();
            isQuoted = false;
            isOpen = false;
        }
    }

    /// <summary>A mark that an editor puts before its text is no part of the first field.</summary>
    public static List<List<string>> Read(string filePath, Encoding encoding)
    {
        using var text = new StreamReader(File.OpenRead(filePath), encoding);
        // Only a carriage return with a line feed parts the rows, and blank lines give none.
        return [.. text.ReadToEnd().Split(LineEnd, StringSplitOptions.RemoveEmptyEntries).Select(ParseLine)];
    }

    /// <summary>
    /// Quotes are put round, and inner ones doubled, only if there is a comma: a,"b becomes
    /// "a,""b".
    /// </summary>
    public static string GetCSVFormat(string field) => field.Contains(',') ? $"\"{field.Replace("\"", "\"\"")}\"" : field;

    public static string GetCSVFormatLine(IEnumerable<string> fields) => string.Join(',', fields.Select(GetCSVFormat)) + LineEnd;

    /// <summary>
    /// The whole text is built and encoded before the file is touched; GetBytes adds no byte order
    /// mark.
    /// </summary>
    public static void Write(string filePath, Encoding encoding, IEnumerable<IEnumerable<string>> rows) =>
        File.Replace(filePath, encoding.GetBytes(string.Concat(rows.Select(GetCSVFormatLine))));

    public static void Debug(IEnumerable<IEnumerable<string>> rows)
    {
        foreach (var field in rows.SelectMany(row => row)) Log.Warn(field);
    }
}
