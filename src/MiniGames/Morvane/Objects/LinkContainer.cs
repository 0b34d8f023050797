namespace Morvane;

public sealed class LinkNode<T>
{
    public LinkNode<T>? prev;
    public LinkNode<T>? next;
    public T val = default!;

    /// <summary>Where it stands in line.</summary>
    internal object? Owner;
}

/// <summary>
/// Things in a row, each of which knows its place. Whoever walks along may remove the one he has just met, and meets those that are added
/// meanwhile.
/// </summary>
public abstract class LinkContainer<T> where T : class
{
    public LinkNode<T>? head { get; private set; }

    public LinkNode<T>? tail { get; private set; }

    public void Add(T obj)
    {
        var node = new LinkNode<T> { val = obj, prev = tail, Owner = this };
        SetInnerLinkNode(obj, node);
        if (tail is null) head = node;
        else tail.next = node;
        tail = node;
    }

    /// <summary>What was removed still knows who came next. Does nothing for what isn't here.</summary>
    public void Remove(T obj)
    {
        if (GetInnerLinkNode(obj) is not { } node || node.Owner != this) return;
        node.Owner = null;
        if (node.prev is null) head = node.next;
        else node.prev.next = node.next;
        if (node.next is null) tail = node.prev;
        else node.next.prev = node.prev;
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var node = head; node is not null; node = node.next) yield return node.val;
    }

    protected abstract void SetInnerLinkNode(T obj, LinkNode<T> node);

    protected abstract LinkNode<T>? GetInnerLinkNode(T obj);
}

/// <summary>Those who hear of commands at one chain point.</summary>
public sealed class ChainContainer : LinkContainer<SceneObject>
{
    protected override void SetInnerLinkNode(SceneObject obj, LinkNode<SceneObject> node) => obj.Link = node;

    protected override LinkNode<SceneObject>? GetInnerLinkNode(SceneObject obj) => obj.Link;
}
