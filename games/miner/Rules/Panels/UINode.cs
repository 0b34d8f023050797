using SceneObject = Engine.SceneObject;

namespace ZaviZaror;

/// <summary>A part of an interface that needs no component of its own.</summary>
public interface IUINode
{
    Transform transform { get; set; }

    Rectangle? rectTransform { get; set; }

    SceneObject gameObject { get; }

    bool ActiveSelf { get; }

    void SetActive(bool active);

    /// <summary>The node further down at a path, always the same one; null when there is nothing.</summary>
    IUINode? Get(string path, object? param = null);

    /// <inheritdoc cref="Get"/>
    /// <typeparam name="T">Whoever asks first decides.</typeparam>
    T? Get<T>(string path, object? param = null) where T : UINode, new();

    void Init(object? param);

    void Close();

    void OnActivated();

    void OnDeactivated();
}

/// <inheritdoc/>
public class UINode : Morvane.SceneObject, IUINode
{
    private Transform? place;

    public virtual Transform transform
    {
        get => place!;
        set => place = value;
    }

    public virtual Rectangle? rectTransform { get; set; }

    public virtual SceneObject gameObject => transform.Object;

    public virtual bool ActiveSelf => gameObject.IsSelfActive;

    public virtual void SetActive(bool active)
    {
        if (ActiveSelf == active) return;
        gameObject.SetActive(active);
        if (active) OnActivated();
        else OnDeactivated();
    }

    public virtual IUINode? Get(string path, object? param = null) =>
        transform.Find(path) is { } found ? NodeOf(found) ?? Bind<UINode>(found, param) : null;

    public virtual T? Get<T>(string path, object? param = null) where T : UINode, new()
    {
        if (transform.Find(path) is not { } found) return null;
        if (NodeOf(found) is not { } known) return Bind<T>(found, param);
        return known as T ?? throw new InvalidOperationException("对同一UI节点Get绑定不同类型");
    }

    public virtual void Init(object? param) { }

    public virtual void Close()
    {
        gameObject.Destroy();
        Destroy();
    }

    public virtual void OnActivated() { }

    public virtual void OnDeactivated() { }

    /// <summary>A new node for something on a canvas.</summary>
    internal static T Bind<T>(Transform to, object? param) where T : UINode, new()
    {
        var made = new T { transform = to, rectTransform = to as Rectangle };
        to.Object.GetOrAdd<UINodeRef>().node = made;
        made.Init(param);
        if (made.ActiveSelf) made.OnActivated();
        return made;
    }

    /// <summary>A copy of something that has one has none yet.</summary>
    private static IUINode? NodeOf(Transform place) => place.Object.Get<UINodeRef>() is { } known ? known.node : null;
}

/// <summary>Marks what a node stands for. The node goes with it.</summary>
public sealed class UINodeRef : Component
{
    public IUINode? node { get; internal set; }

    protected override void OnDestroy() => Morvane.SceneObject.Destroy(node as UINode);
}

public interface IUIObject
{
    void InitClosedCallback(Action<object?>? callback);

    void InitOpenCallback(Action<object?>? callback);

    void InitMask(SceneObject mask, bool clickDisappear);

    void SetMaskColor(Color color);

    void FadeInMask(float seconds);

    /// <summary>Ends when it is being closed.</summary>
    Routine WaitClose();
}

/// <summary>Names the template of a panel that is a node.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UITemplateAttribute(string url) : Attribute
{
    public string Url { get; } = url;
}

/// <summary>A node that is a panel. Its class has a <see cref="UITemplateAttribute"/>.</summary>
public class UIObject : UINode, IUIObject
{
    private readonly PanelLife life = new();

    public object? Result { get; set; }

    public static string TemplateOf(Type type) =>
        ((UITemplateAttribute?)Attribute.GetCustomAttribute(type, typeof(UITemplateAttribute)))?.Url
            ?? throw new ArgumentException($"{type.Name} names no template.");

    public override void Init(object? param) => life.Opened.Tell(Result);

    public virtual void InitClosedCallback(Action<object?>? callback) => life.Closed = callback;

    public virtual void InitOpenCallback(Action<object?>? callback) => life.Opened = callback;

    public virtual void InitMask(SceneObject mask, bool clickDisappear) => life.Cover(mask, clickDisappear ? Close : null);

    public virtual void SetMaskColor(Color color) => life.Paint(color);

    public virtual void FadeInMask(float seconds) => life.FadeIn(seconds);

    public virtual Routine WaitClose() => StartRoutine(life.Wait());

    public override void Close()
    {
        life.Uncover();
        GI.UIMgr.Release(TemplateOf(GetType()));
        life.End(gameObject, () =>
        {
            base.Close();
            life.Leave(Result);
        });
    }

    protected override void OnDestroy() => life.Uncover();
}
