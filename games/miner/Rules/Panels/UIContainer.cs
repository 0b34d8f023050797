/*
 * Keeps lists of like things below one transform: UIContainer for nodes, UIContainerMono for
 * components, both thin covers over ItemList. Add takes an idle object or copies a template, and a
 * function from the container finds or makes the item on it. Release takes the entry off the list,
 * tells the callback and parks the object below a hidden root for the next Add. Init has to run
 * first, because it makes the ItemList the other calls work on.
 */
namespace ZaviZaror;

/// <summary>A list of equal things on a canvas, made from the child "Template".</summary>
public interface IUIContainer
{
    int Count { get; }

    /// <summary>As many new ones as that, in place of the old ones.</summary>
    void CreatSizeTemplate<T>(int count, SceneObject? template = null) where T : UINode, new();

    T AddOneTemplate<T>(SceneObject? template = null) where T : UINode, new();

    void Clear();

    T? GetItemByIndex<T>(int index) where T : UINode;

    void Release<T>(T item) where T : UINode;

    void ReleaseByIndex(int index);
}

/// <inheritdoc cref="IUIContainer"/>
public interface IUIContainerMono
{
    int Count { get; }

    Rectangle? TransformRect { get; }

    /// <summary>To be called before anything else.</summary>
    void Init();

    /// <inheritdoc cref="IUIContainer.CreatSizeTemplate"/>
    void CreatSizeTemplate<T>(int count, SceneObject? template = null) where T : BaseBehaviour;

    T AddOneTemplate<T>(SceneObject? template = null) where T : BaseBehaviour;

    void Clear();

    T? GetItemByIndex<T>(int index) where T : BaseBehaviour;

    void Release<T>(T item) where T : BaseBehaviour;

    void ReleaseByIndex(int index);
}

/// <summary>The core of such lists. Things that are taken out wait, hidden, for their next use.</summary>
internal sealed class ItemList<T> where T : class
{
    /// <summary>
    /// In the order of adding. Removing one moves those behind it down, so an index holds only
    /// until the next Release.
    /// </summary>
    private readonly List<(T Item, SceneObject Object)> cacheObjs = [];
    private readonly IdleThings objPool = new(isNewestFirst: true);
    private readonly Transform place, hideRoot;
    private readonly Action<T>? released;

    /// <param name="released">Hears of each thing that is taken out.</param>
    public ItemList(Transform place, Action<T>? released = null)
    {
        this.place = place;
        this.released = released;
        Template = place.Find("Template") is { } found ? found.Object : null;
        if (Template != null) Template.SetActive(false);
        hideRoot = new SceneObject("HideRootObj", typeof(Rectangle)).Transform;
        hideRoot.SetParent(place, keepPose: false);
        // Being inactive, it hides whatever is parked below it.
        hideRoot.Object.SetActive(false);
    }

    public SceneObject? Template { get; }

    public int Count => cacheObjs.Count;

    public T this[int index] => cacheObjs[index].Item;

    public TItem Add<TItem>(SceneObject? template, Func<SceneObject, TItem> find) where TItem : T
    {
        // Idle objects go first; the template matters only when none is waiting.
        var taken = objPool.Take();
        if (taken == null) taken = place.World.Instantiate((template == null ? Template : template)!, place);
        else taken.Transform.SetParent(place, keepPose: false);
        // Copies of the hidden Template start switched off. This has to precede find, since
        // UINode.Bind calls OnActivated only for an active object.
        taken.SetActive(true);
        var item = find(taken);
        cacheObjs.Add((item, taken));
        return item;
    }

    public void Clear()
    {
        while (Count > 0) Release(0);
    }

    /// <summary>Does nothing for what is out already.</summary>
    public void Release(T item)
    {
        // Compares references, so an equal but different item is not found.
        var index = cacheObjs.FindIndex(one => one.Item == item);
        if (index >= 0) Release(index);
    }

    public void Release(int index)
    {
        var (item, thing) = cacheObjs[index];
        // Off the list before the callback hears of it, so Count is already lower there.
        cacheObjs.RemoveAt(index);
        released.Tell(item);
        // An object that is gone cannot be used again; only its entry is removed.
        if (thing == null) return;
        thing.Transform.SetParent(hideRoot, keepPose: false);
        objPool.Keep(thing);
    }
}

/// <inheritdoc/>
public class UIContainer : UINode, IUIContainer
{
    private ItemList<UINode> items = null!;

    public int Count => items.Count;

    /// <summary>Nodes of things that are taken out have ended.</summary>
    public override void Init(object? param) => items ??= new(transform, static node => node.Destroy());

    /// <summary>
    /// Old objects are released first and so can serve again: going from five to three parks five
    /// and takes three back. A count of zero or less just empties the list.
    /// </summary>
    public void CreatSizeTemplate<T>(int count, SceneObject? template = null) where T : UINode, new()
    {
        Clear();
        for (; count > 0; count--) AddOneTemplate<T>(template);
    }

    /// <summary>
    /// A reused object gets a new node, since the old one was destroyed on release. Its Init
    /// receives null, so the caller fills it afterwards.
    /// </summary>
    public T AddOneTemplate<T>(SceneObject? template = null) where T : UINode, new() => items.Add(template, made => Bind<T>(made.Transform, null));

    public void Clear() => items.Clear();

    /// <summary>
    /// Null when the item is of another type; an index outside the list throws.
    /// </summary>
    public T? GetItemByIndex<T>(int index) where T : UINode => items[index] as T;

    public void Release<T>(T item) where T : UINode => items.Release(item);

    public void ReleaseByIndex(int index) => items.Release(index);
}

/// <inheritdoc/>
public class UIContainerMono : BaseBehaviour, IUIContainerMono
{
    private ItemList<BaseBehaviour> items = null!;

    public int Count => items.Count;

    /// <summary>
    /// Null without a child "Template", or when that has no Rectangle.
    /// </summary>
    public Rectangle? TransformRect => items.Template == null ? null : items.Template.Transform as Rectangle;

    /// <summary>
    /// A second call keeps the list and what is in it.
    /// </summary>
    public void Init() => items ??= new(Transform);

    public void CreatSizeTemplate<T>(int count, SceneObject? template = null) where T : BaseBehaviour
    {
        Clear();
        for (; count > 0; count--) AddOneTemplate<T>(template);
    }

    /// <summary>
    /// Unlike a node, the component survives its release and returns with the state it had, so the
    /// caller must set everything anew.
    /// </summary>
    public T AddOneTemplate<T>(SceneObject? template = null) where T : BaseBehaviour => items.Add(template, static made => made.Get<T>()!);

    public void Clear() => items.Clear();

    public T? GetItemByIndex<T>(int index) where T : BaseBehaviour => items[index] as T;

    public void Release<T>(T item) where T : BaseBehaviour => items.Release(item);

    public void ReleaseByIndex(int index) => items.Release(index);
}
