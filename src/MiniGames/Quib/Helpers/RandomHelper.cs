using System.Security.Cryptography;

namespace Quib;

/// <summary>Draws by weight.</summary>
public static class RandomHelper
{
    public interface IRandomObject
    {
        int Weight { get; set; }
    }

    public static int GetRandomSeed() => BitConverter.ToInt32(RandomNumberGenerator.GetBytes(sizeof(int)));

    /// <summary>Some different items, the heavy ones rather first. Asked for all or none it gives back the list itself.</summary>
    public static List<T>? GetRandomList<T>(List<T>? list, int count) where T : IRandomObject =>
        list is null || count < 1 ? list : GetRandomList(list, count, item => item.Weight);

    /// <summary>The same; null when none is asked for.</summary>
    public static List<T>? GetRandomList<T>(List<T>? list, int count, Func<T, int> weightFunc)
    {
        if (list is null || count < 1) return null;
        if (count >= list.Count) return list;
        var total = list.Sum(item => weightFunc(item) + 1);
        var dice = World.CurrentOrNone?.Dice ?? new((ulong)GetRandomSeed());
        return [.. list.OrderByDescending(item => weightFunc(item) + dice.Range(0, total) + 1).Take(count)];
    }

    /// <summary>One item, as likely as it is heavy; nothing when none weighs anything.</summary>
    /// <param name="add">To each weight; what falls below 0 weighs nothing.</param>
    public static T? WeightRandom<T>(IEnumerable<T> items, Func<T, int> weightSelector, int add = 0)
    {
        var weighed = items.Select(item => (Item: item, Weight: Math.Max(weightSelector(item) + add, 0))).ToArray();
        var drawn = World.Current.Dice.Range(0, Math.Max(weighed.Sum(one => one.Weight), 1));
        foreach (var (item, weight) in weighed)
            if ((drawn -= weight) < 0) return item;
        return default;
    }
}
