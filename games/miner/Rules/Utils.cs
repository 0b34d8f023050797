namespace ZaviZaror;

public static class Utils
{
    /// <summary>A place, the more often the larger its weight; -1 when there is nothing to choose from.</summary>
    /// <param name="dice">By default those of the game.</param>
    public static int RandomIndex(int[] weights, Dice? dice = null)
    {
        var total = weights.Sum();
        if (total <= 1) return -1;
        var drawn = (dice ?? World.Current.Dice).Range(1, total);
        for (var i = 0; i < weights.Length; i++)
            if ((drawn -= weights[i]) < 0) return i;
        return -1;
    }

    /// <summary>Those on what hangs directly below something.</summary>
    public static T[] FindChildrenComponent<T>(Transform root) where T : Component =>
        [.. ChildrenOf(root).Select(child => child.Get<T>()).Where(part => part != null).Select(part => part!)];

    /// <summary>What hangs directly below something and has such a component.</summary>
    public static Transform[] FindChildrenComponent<T>(Transform root, bool includeInactive) where T : Component =>
        [.. ChildrenOf(root).Where(child => child.Get<T>() != null && (includeInactive || child.Object.IsSelfActive))];

    public static void GetDisorderList<T>(IList<T> list) => World.Current.Dice.Shuffle(list);

    /// <summary>Where something is seen, from the middle of the screen.</summary>
    public static Vector2 WorldToScreenPos(Transform transform)
    {
        var world = transform.World;
        return world.MainCamera!.WorldToScreen(transform.Position).AsVector2() - world.Device.ScreenSize / 2;
    }

    private static IEnumerable<Transform> ChildrenOf(Transform root) => Enumerable.Range(0, root.ChildCount).Select(place => root[place]);
}

public interface IFilter<T>
{
    bool Accept(T item);
}

public interface ICollectionFilter<T>
{
    T Get(T list);
}

public interface IGroupFilter<T>
{
    void AddFilter(IFilter<T> filter);

    void AddColletionFilter(ICollectionFilter<List<T>> filter);
}

/// <summary>Lets things through that everybody accepts, then what is left through those who look at the whole list.</summary>
public sealed class GroupFilter<T> : IGroupFilter<T>, ICollectionFilter<List<T>>
{
    private readonly List<IFilter<T>> filter1 = [];
    private readonly List<ICollectionFilter<List<T>>> filter2 = [];

    public void AddFilter(IFilter<T> filter) => filter1.Add(filter);

    public void AddColletionFilter(ICollectionFilter<List<T>> filter) => filter2.Add(filter);

    public List<T> Get(List<T> list)
    {
        var left = list.FindAll(item => filter1.TrueForAll(filter => filter.Accept(item)));
        foreach (var filter in filter2)
            if (left.Count > 0) left = filter.Get(left);
        return left;
    }
}

/// <summary>Lines things up in rows or columns.</summary>
public sealed class TransformGrid : Component
{
    public enum Direction
    {
        /// <summary>A row is filled, then the next one.</summary>
        Horizontal,
        Vertical,
    }

    private const float Depth = -0.1f;

    public Direction direction;
    public Vector2 spacing;

    /// <summary>Of the first one, from here.</summary>
    public Vector3 startPos;

    /// <summary>How many stand in a line.</summary>
    public int lineNum = 1;

    public List<SceneObject> itemList = [];

    public void AddItem(SceneObject obj)
    {
        itemList.Add(obj);
        Reposition();
    }

    public void Reposition()
    {
        foreach (var (place, item) in itemList.Index()) item.Transform.Position = GetPos(place + 1);
    }

    public void RemoveItemByRef(SceneObject obj) => RemoveItemByIndex(itemList.IndexOf(obj));

    public void RemoveItemByIndex(int index)
    {
        if (index < 0 || index >= itemList.Count) return;
        itemList[index].Destroy();
        itemList.RemoveAt(index);
        Reposition();
    }

    /// <param name="k">From 1 on.</param>
    public Vector3 GetPos(int k)
    {
        var (line, place) = Math.DivRem(k - 1, Math.Max(1, lineNum));
        var step = direction == Direction.Horizontal ? new Vector2(place, line) : new(line, place);
        return new(Transform.Position.AsVector2() + startPos.AsVector2() + step * spacing, Depth);
    }
}
