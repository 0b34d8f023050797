namespace Engine;

/// <summary>Knows its place in a <see cref="MemberList{T}"/>.</summary>
internal interface IMember
{
    int Slot { get; set; }
}

/// <summary>
/// Members in the order in which they came. One that leaves is not searched for: it leaves a gap, which is closed before the next walk.
/// </summary>
internal sealed class MemberList<T> where T : class, IMember
{
    private T?[] items = new T?[16];
    private int gaps;

    /// <summary>With gaps.</summary>
    public int Count { get; private set; }

    /// <summary>Null where a member has left since the walk began.</summary>
    public T? this[int slot] => items[slot];

    public void Add(T member)
    {
        if (Count == items.Length) Array.Resize(ref items, Count * 2);
        member.Slot = Count;
        items[Count++] = member;
    }

    public void Remove(T member)
    {
        if (member.Slot >= Count || !ReferenceEquals(items[member.Slot], member)) return;
        items[member.Slot] = null;
        gaps++;
    }

    /// <summary>Closes the gaps. Members may come and go during a walk: those who come are at its end.</summary>
    public void BeginWalk()
    {
        if (gaps == 0) return;
        var kept = 0;
        for (var i = 0; i < Count; i++)
        {
            if (items[i] is not { } member) continue;
            member.Slot = kept;
            items[kept++] = member;
        }

        Array.Clear(items, kept, Count - kept);
        Count = kept;
        gaps = 0;
    }
}
