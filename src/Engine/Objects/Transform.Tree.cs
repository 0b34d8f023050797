namespace Engine;

public partial class Transform
{
    /// <summary>What goes through a tree calls itself for each level. Much deeper down that would end the program.</summary>
    private const int MostAbove = 1000;

    private Transform? parent;
    private Transform[] children = [];
    private int childCount;

    /// <summary>Where the first child lies: those who go oldest first leave room before it, so that nobody has to move up.</summary>
    private int firstChild;

    private Span<Transform> Children => children.AsSpan(firstChild, childCount);

    /// <summary>Setting it keeps the pose in the world.</summary>
    public Transform? Parent
    {
        get => parent;
        set => SetParent(value);
    }

    public int ChildCount => childCount;

    public Transform this[int index] =>
        (uint)index < (uint)childCount ? children[firstChild + index]
            : throw new ArgumentOutOfRangeException(nameof(index), $"{Object} has {childCount} children, not {index + 1}.");

    public Transform Root => parent is null ? this : parent.Root;

    /// <summary>Its place among its siblings, which is the order of searches, callbacks and interface drawing.</summary>
    public int SiblingIndex
    {
        get => parent is null ? Object.World?.Roots.IndexOf(Object) ?? 0 : parent.IndexOf(this);
        set
        {
            if (parent is null)
            {
                if (Object.World is { } world) world.MoveRoot(Object, value);
                return;
            }

            var now = SiblingIndex;
            var wanted = Math.Clamp(value, 0, parent.childCount - 1);
            if (now == wanted) return;
            var list = parent.Children;
            if (now < wanted) list[(now + 1)..(wanted + 1)].CopyTo(list[now..]);
            else list[wanted..now].CopyTo(list[(wanted + 1)..]);
            list[wanted] = this;
            parent.RaiseChildrenChanged();
        }
    }

    /// <summary>Children were added, removed or put into another order.</summary>
    public event Action<Transform>? ChildrenChanged;

    public void SetAsFirst() => SiblingIndex = 0;

    public void SetAsLast() => SiblingIndex = int.MaxValue;

    /// <param name="keepPose">Whether it stays where it is in the world, or keeps its values relative to the parent.</param>
    public void SetParent(Transform? value, bool keepPose = true)
    {
        if (value is not null && value.IsDestroyed) value = null;
        if (ReferenceEquals(parent, value) || IsDestroyed) return;
        if (Object.IsCleaning)
        {
            // At the end of a world, or of the tree in which both are, nothing is left to save, and whoever tidies up is not to blame.
            if (Object.World is not { IsClosing: true } && (value is null || !value.Object.IsCleaning))
                Log.Warn($"{Object} is being destroyed and cannot be moved out any more.", Object);
            return;
        }

        var count = 0;
        for (var above = value; above is not null; above = above.parent)
        {
            if (ReferenceEquals(above, this)) throw new InvalidOperationException($"{Object} cannot hang below itself.");
            if (++count > MostAbove) throw new InvalidOperationException($"{Object} cannot hang below more than {MostAbove} others.");
        }

        var target = value is null ? Object.World : value.Object.World;
        if (Object.World is not null && target is not null && Object.World != target)
            throw new InvalidOperationException($"{Object} cannot move to another world.");

        var (position, turn, scale) = keepPose ? (Position, Rotation, WorldScale) : default;
        if (parent is null) Object.World?.RemoveRoot(Object);
        else parent.RemoveChild(this);
        parent = value;
        if (value is null) Object.World?.AddRoot(Object);
        else value.AddChild(this);
        isStale = false;
        Invalidate();
        if (keepPose)
        {
            Rotation = turn;
            Position = position;
            LocalScale = value is null ? scale : Divide(scale, value.WorldScale);
        }

        OnAttached(keepPose);
        TellParentChanged();
        if (target is not null) Lifecycle.Enter(target, Object);
    }

    public bool IsBelow(Transform other)
    {
        for (var place = this; place is not null; place = place.parent)
            if (ReferenceEquals(place, other)) return true;
        return false;
    }

    /// <summary>Finds "Name" among the children, or "A/B/C" further down, inactive ones included.</summary>
    public Transform? Find(string path)
    {
        var place = this;
        foreach (var range in path.AsSpan().TrimEnd('/').Split('/'))
        {
            place = place.Child(path.AsSpan(range));
            if (place is null) return null;
        }

        return place;
    }

    /// <summary>Finds a name at any depth below, inactive ones included.</summary>
    public Transform? FindDeep(string name)
    {
        foreach (var child in this)
            if (child.Object.Name == name) return child;
            else if (child.FindDeep(name) is { } found) return found;
        return null;
    }

    public Enumerator GetEnumerator() => new(this);

    /// <summary>Walks the children as they are at each step, so they may change meanwhile.</summary>
    public struct Enumerator(Transform place)
    {
        private int index = -1;

        public readonly Transform Current => place.children[place.firstChild + index];

        public bool MoveNext() => ++index < place.childCount;
    }

    /// <summary>Hangs a new kind of transform where another one was.</summary>
    internal void TakePlaceOf(Transform old)
    {
        parent = old.parent;
        children = old.children;
        firstChild = old.firstChild;
        childCount = old.childCount;
        if (parent is not null) parent.Children[old.SiblingIndex] = this;
        foreach (var child in this) child.parent = this;
        old.parent = null;
        old.children = [];
        old.firstChild = 0;
        old.childCount = 0;
        CopyPose(old);
        isStale = false;
        Invalidate();
        OnAttached(keptPose: true);
    }

    /// <summary>For the cloner: hangs a bare copy below its bare parent.</summary>
    internal void BecomeCopy(Transform source, Transform? newParent)
    {
        CopyPose(source);
        Hang(newParent, source.childCount);
    }

    /// <summary>Hangs a new transform below another new one, without telling anybody.</summary>
    internal void Hang(Transform? newParent, int expectedChildren)
    {
        if (expectedChildren > 0) children = new Transform[expectedChildren];
        parent = newParent;
        newParent?.AddChild(this);
    }

    internal void LeaveParent()
    {
        if (parent is null)
        {
            Object.World?.RemoveRoot(Object);
            return;
        }

        parent.RemoveChild(this);
        parent = null;
    }

    private Transform? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in this)
            if (name.SequenceEqual(child.Object.Name)) return child;
        return null;
    }

    private int IndexOf(Transform child) => Array.IndexOf(children, child, firstChild, childCount) - firstChild;

    private void AddChild(Transform child)
    {
        if (firstChild + childCount == children.Length)
        {
            var room = childCount * 2 > children.Length || children.Length < 4 ? new Transform[Math.Max(4, childCount * 2)] : children;
            Children.CopyTo(room);
            if (ReferenceEquals(room, children)) Array.Clear(children, childCount, firstChild);
            children = room;
            firstChild = 0;
        }

        children[firstChild + childCount++] = child;
        RaiseChildrenChanged();
    }

    private void RemoveChild(Transform child)
    {
        if (childCount == 0) return;
        if (ReferenceEquals(children[firstChild], child))
        {
            children[firstChild++] = null!;
            if (--childCount == 0) firstChild = 0;
        }
        else
        {
            var index = Array.LastIndexOf(children, child, firstChild + childCount - 1, childCount);
            if (index < 0) return;
            Array.Copy(children, index + 1, children, index, firstChild + --childCount - index);
            children[firstChild + childCount] = null!;
        }

        RaiseChildrenChanged();
    }

    private void RaiseChildrenChanged()
    {
        OnChildrenChanged();
        ChildrenChanged?.Invoke(this);
    }

    private void TellParentChanged()
    {
        foreach (var part in Object.Components) part.CallParentChanged();
        foreach (var child in this) child.TellParentChanged();
    }
}
