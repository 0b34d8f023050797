namespace Content;

/// <summary>
/// A thing of a scene that is being written, with the words for what may hang below it. Toys stand on the ground and look along z.
/// What lies on the screen counts from the upper left corner, in units of 720 x 1280.
/// </summary>
public sealed partial class Place
{
    private readonly AssetStore art;
    private readonly Widgets widgets;

    public Place(SceneObject made, AssetStore art) : this(made, art, new(art)) { }

    private Place(SceneObject made, AssetStore art, Widgets widgets) => (Object, this.art, this.widgets) = (made, art, widgets);

    public SceneObject Object { get; }

    public Place At(float x, float y, float z)
    {
        Object.Transform.LocalPosition = new(x, y, z);
        return this;
    }

    /// <summary>Degrees to the right, then up and aside.</summary>
    public Place Turned(float y, float x = 0, float z = 0)
    {
        Object.Transform.LocalEuler = new(x, y, z);
        return this;
    }

    public Place Sized(float factor)
    {
        Object.Transform.LocalScale = new(factor);
        return this;
    }

    public Place Named(string name)
    {
        Object.Name = name;
        return this;
    }

    /// <summary>It starts switched off.</summary>
    public Place Hidden()
    {
        Object.SetActive(false);
        return this;
    }

    /// <summary>Any component: the one that is there, or a new one.</summary>
    public Place With<T>(Action<T>? change = null) where T : Component
    {
        var component = Object.GetOrAdd<T>();
        change?.Invoke(component);
        return this;
    }

    /// <summary>The same, for whoever needs the component itself.</summary>
    public T Part<T>(Action<T>? change = null) where T : Component => With(change).Object.Get<T>()!;

    public Place Group(string name = "Group") => Hang(new SceneObject(name));

    /// <summary>A copy of anything that the content has.</summary>
    public Place Put(string path)
    {
        var copy = art.Get<SceneObject>(path).Copy();
        copy.Name = path[(path.LastIndexOf('/') + 1)..];
        return Hang(copy);
    }

    /// <summary>
    /// When it is pressed, or something enters it, a method of the other thing is called: "Play" for sounds, bursts and motions.
    /// </summary>
    public Place Does(Place other, string method, object? argument = null)
    {
        var target = other.Object.GetAllBelow<Component>(true).FirstOrDefault(part => TypeShape.Of(part.GetType()).HasMethod(method));
        if (target == null) throw new ArgumentException($"Nothing on '{other.Object.Name}' has a method '{method}'.");
        var calls = Object.Get<Button>() is { } button ? button.Clicked.Bound : Object.Get<TriggerEvents>()?.Entered.Bound;
        if (calls == null) throw new ArgumentException($"'{Object.Name}' is neither a button nor a trigger.");
        calls.Add(target, method, argument);
        return this;
    }

    /// <summary>The whole screen takes touches, behind all that stands on it, for the component that wants them.</summary>
    public Place Touch<T>(Action<T>? change = null) where T : Component
    {
        var area = Room("Touch", 0, 0, 720, 1280).With<TouchArea>(touch => touch.Rectangle.Fill()).With(change);
        area.Object.Transform.SetAsFirst();
        return area;
    }

    private Place Hang(SceneObject made)
    {
        made.Transform.SetParent(Object.Transform, keepPose: false);
        return new(made, art, widgets);
    }
}
