namespace Engine;

/// <summary>
/// A place in a tree, with components. Made by its constructor it lives in no world and nothing in it runs: a template.
/// <see cref="World.Create"/>, <see cref="World.Instantiate{T}(T, Transform?)"/> or a living parent bring it to life.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    internal Component[] Parts;
    internal int PartCount;
    private bool isSelfActive = true;

    /// <summary>It is on its way out: callbacks of its end are running.</summary>
    internal bool IsCleaning;

    public SceneObject(string name = "Object", params ReadOnlySpan<Type> components)
    {
        Name = name;
        Parts = new Component[4];
        Parts[0] = Transform = new Transform { Object = this };
        PartCount = 1;
        foreach (var type in components) Add(type);
    }

    /// <summary>An object whose parts the cloner fills in.</summary>
    internal SceneObject(string name, int partCount)
    {
        Name = name;
        Parts = new Component[partCount];
        Transform = null!;
    }

    public override string Name { get; set; }

    public Transform Transform { get; internal set; }

    /// <summary>Null for a template.</summary>
    public World? World { get; internal set; }

    /// <summary>The scene whose end ends this object; null when it survives scene changes.</summary>
    public Scene? Scene => Root.rootScene;

    internal Scene? rootScene;

    public string Tag { get; set; } = "";

    /// <summary>0 to 31, see <see cref="Layers"/>.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            World?.RaiseLayerChanged(this);
        }
    }

    /// <summary>Its own switch. See <see cref="IsActive"/> for the outcome.</summary>
    public bool IsSelfActive => isSelfActive;

    /// <summary>It and all above it are switched on, and it lives in a world.</summary>
    public bool IsActive { get; internal set; }

    public SceneObject? Parent => Transform.Parent is { } parent ? parent.Object : null;

    public SceneObject Root
    {
        get
        {
            var top = Transform;
            while (top.Parent is { } parent) top = parent;
            return top.Object;
        }
    }

    public ReadOnlySpan<Component> Components => Parts.AsSpan(0, PartCount);

    public void SetActive(bool active)
    {
        if (isSelfActive == active || IsDestroyed) return;
        isSelfActive = active;
        if (World is { } world) Lifecycle.Refresh(world, this);
    }

    /// <summary>Sets the layer of the whole tree.</summary>
    public void SetLayer(int layer)
    {
        Layer = layer;
        foreach (var child in Transform) child.Object.SetLayer(layer);
    }

    public T Add<T>() where T : Component => (T)Add(typeof(T));

    public Component Add(Type type)
    {
        if (IsDestroyed) throw new InvalidOperationException($"{this} takes no more components.");
        // Scripts come here with names that nothing has.
        if (type is null) throw new ArgumentNullException(nameof(type), $"{this} cannot take a component that does not exist.");
        var shape = TypeShape.Of(type);
        foreach (var required in shape.Requires)
            if (!required.IsAssignableFrom(typeof(Transform)) && Get(required) is null) Add(required);

        var component = (Component)shape.Create();
        component.Object = this;
        if (component is Transform transform)
        {
            var old = Transform;
            transform.TakePlaceOf(old);
            Parts[0] = Transform = transform;
            Lifecycle.End(old);
        }
        else
        {
            Append(component);
        }

        if (World is { } world) Lifecycle.Refresh(world, component);
        return component;
    }

    /// <summary>A copy that lives in no world: for templates that are put together from others.</summary>
    public SceneObject Copy() => (SceneObject)Cloner.Copy(this, this);

    public override void Destroy(float delay = 0)
    {
        if (World is { } world) world.DestroyLater(this, delay);
        else DestroyNow();
    }

    public override void DestroyNow() => Lifecycle.Destroy(this);

    /// <summary>Tells all of its components that have such hooks, disabled ones as well. One that fails keeps no other from hearing.</summary>
    internal void Tell<THooks>(Action<THooks> call) where THooks : class
    {
        if (IsDestroyed) return;
        foreach (var part in Components)
        {
            if (part is not THooks hooks || part.IsDestroyed) continue;
            try
            {
                call(hooks);
            }
            catch (Exception error)
            {
                Log.Exception(error, part);
            }
        }
    }

    internal void Append(Component component)
    {
        if (PartCount == Parts.Length) Array.Resize(ref Parts, Math.Max(4, PartCount * 2));
        Parts[PartCount++] = component;
    }

    internal void Remove(Component component)
    {
        var index = Array.IndexOf(Parts, component, 0, PartCount);
        if (index <= 0) return;
        // A new array: someone may be walking the old one.
        var rest = new Component[Parts.Length];
        Array.Copy(Parts, rest, index);
        Array.Copy(Parts, index + 1, rest, index, --PartCount - index);
        Parts = rest;
    }

    internal void CopyFlags(SceneObject source) => SetFlags(source.isSelfActive, source.Tag, source.Layer);

    internal void SetFlags(bool active, string tag, int layer)
    {
        isSelfActive = active;
        Tag = tag;
        Layer = layer;
    }
}
