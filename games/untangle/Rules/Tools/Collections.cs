namespace ZedovaVuvavuMiniGame;

public static class General
{
    public static bool isEven(int a) => (a & 1) == 0;
}

public static class ListExtensions
{
    public static List<T> CloneList<T>(this List<T> list) => [.. list];

    /// <summary>Whether each of the others begins as this one does, as far as it goes.</summary>
    public static bool IsSameWith<T>(this List<T> list, params List<T>[] lists) =>
        Array.TrueForAll(lists, other => other.Index().All(item => Equals(item.Item?.GetHashCode(), list[item.Index]?.GetHashCode())));

    /// <summary>Adds what it doesn't have yet.</summary>
    public static List<T> MergeWith<T>(this List<T> list, List<T> listMerge)
    {
        foreach (var item in listMerge)
            if (!list.Contains(item)) list.Add(item);
        return list;
    }

    public static List<T> MergesWith<T>(this List<T> list, params List<T>[] lists)
    {
        foreach (var other in lists) list.MergeWith(other);
        return list;
    }

    public static List<T> Swap<T>(this List<T> list, int indexA, int indexB)
    {
        (list[indexA], list[indexB]) = (list[indexB], list[indexA]);
        return list;
    }
}

public static class ProbabilityAndMathematicalStatistics
{
    /// <summary>All above are larger than any number.</summary>
    private const int LargestFactorial = 170;

    public static double Factorial(int a) => a < 2 ? 1 : a > LargestFactorial ? double.PositiveInfinity : a * Factorial(a - 1);

    public static double Arrangement(int n, int k) => n < k ? 0 : Combination(n, k) * Factorial(k);

    /// <summary>Step by step: of more than 170 things no factorial is a number any more.</summary>
    public static double Combination(int n, int k)
    {
        if (n < k) return 0;
        var ways = 1d;
        for (var taken = 1; taken <= k; taken++) ways = ways * (n - k + taken) / taken;
        return ways;
    }

    public static double CombinationTotalSelections(int count) => Enumerable.Range(1, Math.Max(count, 0)).Sum(i => Combination(count, i));

    /// <summary>All ways to take some of them, in the order in which they stand.</summary>
    public static List<List<T>> MatrixSelections<T>(this List<T> list, int numberSelect)
    {
        var found = new List<List<T>>();
        if (numberSelect > 0) Choose(0, []);
        return found;

        void Choose(int from, List<T> chosen)
        {
            if (chosen.Count == numberSelect)
            {
                found.Add(chosen);
                return;
            }

            for (var i = from; i <= list.Count - (numberSelect - chosen.Count); i++) Choose(i + 1, [.. chosen, list[i]]);
        }
    }
}

public static class TextureTools
{
    /// <summary>A copy of another size, as smooth as the original.</summary>
    public static Texture ScaleTexture(Texture source, int targetWidth, int targetHeight)
    {
        var made = new Texture(targetWidth, targetHeight, null, source.Format);
        for (var y = 0; y < targetHeight; y++)
            for (var x = 0; x < targetWidth; x++) made[x, y] = Sample(source, (float)x / targetWidth, (float)y / targetHeight);
        made.Apply();
        return made;
    }

    /// <summary>The part of a texture that a picture shows; all of it is the texture itself.</summary>
    public static Texture ToTexture2D(Sprite sprite)
    {
        var texture = sprite.Texture!;
        var area = sprite.Area;
        if ((int)area.Width == texture.Width) return texture;
        var made = new Texture((int)area.Width, (int)area.Height, null, texture.Format);
        for (var y = 0; y < made.Height; y++)
            for (var x = 0; x < made.Width; x++) made[x, y] = texture[(int)area.X + x, (int)area.Y + y];
        made.Apply();
        return made;
    }

    private static Color Sample(Texture source, float u, float v)
    {
        var x = Math.Max(u * source.Width - 0.5f, 0);
        var y = Math.Max(v * source.Height - 0.5f, 0);
        var left = (int)x;
        var low = (int)y;
        var right = Math.Min(left + 1, source.Width - 1);
        var high = Math.Min(low + 1, source.Height - 1);
        return Color.Lerp(Color.Lerp(source[left, low], source[right, low], x - left), Color.Lerp(source[left, high], source[right, high], x - left), y - low);
    }
}
