namespace Zuz.Base;

/// <summary>Carries an item through the queues. It belongs to whoever holds it.</summary>
[NotPatchable]
public class QueueNode<T>
{
    public T? item;
    public QueueNode<T>? next;
}
