/*
 * Keeps each entry at one index across three lists, with a dictionary from name to index for
 * lookups. Setters get that index from Place, which adds unknown names, and raise Version when the
 * value held there differs. The dictionary is not marked as stored, so OnAfterLoad rebuilds it
 * from the names.
 */
namespace Engine;

/// <summary>Named values for a shader: numbers, colours, vectors and textures.</summary>
[Stored]
public sealed class ValueSet : IStoredHooks
{
    [Stored] private List<string> names = [];
    [Stored] private List<Vector4> numbers = [];
    [Stored] private List<Texture?> textures = [];
    private Dictionary<string, int> places = [];

    /// <summary>Rises with each change.</summary>
    public int Version { get; private set; }

    public int Count => names.Count;

    public bool Has(string name) => places.ContainsKey(name);

    /// <summary>
    /// The fallback serves unknown names only: a name that was set just as a texture gives zero.
    /// </summary>
    public Vector4 Get(string name, Vector4 otherwise = default) => places.TryGetValue(name, out var place) ? numbers[place] : otherwise;

    public Texture? GetTexture(string name) => places.TryGetValue(name, out var place) ? textures[place] : null;

    public void Set(string name, Vector4 value)
    {
        var place = Place(name);
        if (numbers[place] == value) return;
        numbers[place] = value;
        Version++;
    }

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(string name, Color value) => Set(name, (Vector4)value);

    public void Set(string name, Texture? value)
    {
        var place = Place(name);
        if (ReferenceEquals(textures[place], value)) return;
        textures[place] = value;
        Version++;
    }

    /// <summary>For a "mat4": each column is a value of its own.</summary>
    public void Set(string name, in Matrix4x4 value)
    {
        // A matrix named M becomes the entries M[0] to M[3]; no entry called M itself is added.
        for (var column = 0; column < 4; column++)
            Set(ColumnOf(name, column), new Vector4(value[0, column], value[1, column], value[2, column], value[3, column]));
    }

    [NotForScripts]
    public static string ColumnOf(string name, int column) => $"{name}[{column}]";

    public void Clear()
    {
        names.Clear();
        numbers.Clear();
        textures.Clear();
        places.Clear();
        // Goes on rising instead of starting over, so a number seen before does not return with
        // other contents.
        Version++;
    }

    public (string Name, Vector4 Number, Texture? Texture) this[int index] => (names[index], numbers[index], textures[index]);

    void IStoredHooks.OnBeforeStore() { }

    void IStoredHooks.OnAfterLoad()
    {
        places = [];
        for (var i = 0; i < names.Count; i++) places[names[i]] = i;
    }

    private int Place(string name)
    {
        if (places.TryGetValue(name, out var place)) return place;
        // The new index is the count before adding: with two names present it is 2. All three
        // lists must then grow by one to stay in step.
        places[name] = place = names.Count;
        names.Add(name);
        numbers.Add(default);
        textures.Add(null);
        return place;
    }
}
