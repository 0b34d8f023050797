using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kit;

/// <summary>One piece of a level that is put together from templates. Games add members of their own.</summary>
public class lvInfo
{
    private static readonly Vector3 Cents = new(100);

    /// <summary>Of its template.</summary>
    public string mName = "";

    public Vector3 mPosition;

    /// <summary>Euler angles in the world.</summary>
    public Vector3 mRotation;

    public Vector3 mSacle;

    public lvInfo() { }

    public lvInfo(string name, Vector3 position, Vector3 rotation, Vector3 scale)
    {
        mName = name;
        mPosition = formatV3(position);
        mRotation = rotation;
        mSacle = scale;
    }

    /// <summary>Cut to two decimals, towards 0.</summary>
    public static Vector3 formatV3(Vector3 v) => Vector3.Truncate(v * Cents) * 0.01f;

    /// <inheritdoc cref="formatV3"/>
    public static Vector3 formatV2(Vector2 v) => formatV3(new(v, 0));
}

/// <summary>A level as a list of pieces, and the way from its file to living objects. Each game derives its own.</summary>
public abstract class LvList<TSelf, T> where TSelf : LvList<TSelf, T> where T : lvInfo
{
    private static readonly JsonSerializerOptions Style = new(JsonStyle.Fields) { PropertyNameCaseInsensitive = true };

    public List<T> mLvInfo = [];

    /// <summary>The templates that were found, by the names that the layout gives them.</summary>
    [JsonIgnore]
    public Dictionary<string, SceneObject> assetMap { get; } = [];

    /// <summary>Loads a layout, then each template that it names. A piece that is missing is left out.</summary>
    /// <param name="folder">Where the templates lie.</param>
    /// <param name="done">Gets null when there is no such layout, or when it can't be read.</param>
    public static void Load(GameSession session, string path, string folder, Action<TSelf?> done) => session.Load(path, asset =>
    {
        if (Read(path, asset) is { mLvInfo: not null } list) list.LoadPieces(session, folder, () => done(list));
        else done(null);
    });

    /// <summary>Loads the template of each piece, once.</summary>
    public void LoadPieces(GameSession session, string folder, Action done)
    {
        var names = mLvInfo.Select(piece => piece.mName).Distinct().ToArray();
        var missing = names.Length;
        if (missing == 0) done();
        foreach (var name in names)
            session.Load(PathOf(folder, name), template =>
            {
                if (template is SceneObject found) assetMap[name] = found;
                if (--missing == 0) done();
            });
    }

    /// <summary>Brings all pieces to life below a root, in order.</summary>
    /// <param name="placed">Hears of each.</param>
    public void Build(Transform root, Action<T, SceneObject>? placed = null)
    {
        foreach (var piece in mLvInfo)
        {
            if (!assetMap.TryGetValue(piece.mName, out var template)) continue;
            var made = root.Object.World!.Instantiate(template, root);
            made.Name = template.Name;
            Put(piece, made.Transform);
            placed?.Invoke(piece, made);
        }
    }

    /// <summary>Where the template of a piece lies; by its name in small letters, unless a game orders them otherwise.</summary>
    protected virtual string PathOf(string folder, string name) => $"{folder}{name.ToLowerInvariant()}.prefab";

    /// <summary>Gives a new piece its pose; a game may leave some of it as the template has it.</summary>
    protected virtual void Put(T piece, Transform made)
    {
        made.LocalPosition = piece.mPosition;
        made.Euler = piece.mRotation;
        made.LocalScale = piece.mSacle;
    }

    private static TSelf? Read(string path, EngineObject? asset)
    {
        if (asset is not TextAsset text) return null;
        try
        {
            return JsonSerializer.Deserialize<TSelf>(text.Text, Style);
        }
        catch (JsonException error)
        {
            Log.Error($"The layout '{path}' cannot be read: {error.Message}");
            return null;
        }
    }
}
