namespace Morvane;

public static partial class Utility
{
    /// <summary>In so many of a hundred cases; from 99 on always.</summary>
    public static bool IsPassProbability(int probability) => probability >= World.Current.Dice.Range(1, 100);

    /// <summary>Different numbers, the upper end left out.</summary>
    public static List<int> GetRandomNum(int min, int max, int count) => Draw(World.Current.Dice, Numbers(min, max), count);

    /// <summary>The same without some. When all that are left are asked for, they come in their order.</summary>
    public static List<int> GetRandomNum(int min, int max, int count, List<int> exclusiveList)
    {
        var left = Numbers(min, max).Except(exclusiveList).ToList();
        return count >= left.Count ? left : Draw(World.Current.Dice, left, count);
    }

    private static List<int> Numbers(int from, int to) => [.. Enumerable.Range(from, Math.Max(0, to - from))];

    private static List<T> Draw<T>(Dice dice, List<T> from, int count)
    {
        var drawn = new List<T>();
        var wanted = Math.Min(count, from.Count);
        while (drawn.Count < wanted)
        {
            var place = dice.Range(0, from.Count);
            drawn.Add(from[place]);
            from.RemoveAt(place);
        }

        return drawn;
    }

    /// <summary>Chance that can be written down and taken up again.</summary>
    public static class Random
    {
        private static Dice s_Random = new((uint)DateTime.Now.Ticks);

        private static string SavePath => System.IO.Path.Combine(World.Current.Device.Folders.Persistent, "randomState.bin");

        public static void SetSeed(int seed) => s_Random = new((uint)seed);

        public static void Save() => OwnFile.Replace(SavePath, BitConverter.GetBytes(s_Random.State));

        /// <summary>A file that makes no sense is thrown away, and one that the disk does not give today stays: chance goes on.</summary>
        public static void Load()
        {
            if (!OwnFile.Exists(SavePath)) return;
            try
            {
                var bytes = OwnFile.ReadAllBytes(SavePath);
                if (bytes.Length == sizeof(ulong)) s_Random = new(BitConverter.ToUInt64(bytes));
                else if (bytes.Length > 0) DeleteSaveFile();
            }
            catch (System.Exception error) when (error is IOException or UnauthorizedAccessException) { }
        }

        public static void DeleteSaveFile()
        {
            if (OwnFile.Exists(SavePath)) OwnFile.Delete(SavePath);
        }

        public static int GetRandom() => GetRandom(int.MaxValue);

        public static int GetRandom(int maxValue) => GetRandom(0, maxValue);

        /// <summary>The upper end is left out.</summary>
        public static int GetRandom(int minValue, int maxValue) =>
            minValue <= maxValue ? s_Random.Range(minValue, maxValue) : throw new ArgumentOutOfRangeException(nameof(minValue));

        public static double GetRandomDouble() => s_Random.Range(0, int.MaxValue) / (double)int.MaxValue;

        public static void GetRandomBytes(byte[] buffer)
        {
            for (var i = 0; i < buffer.Length; i++) buffer[i] = (byte)s_Random.Range(0, 256);
        }

        /// <summary>A place, the more often the larger its weight.</summary>
        public static int GetWeight(params int[] weights)
        {
            var drawn = GetRandom(0, Math.Max(0, weights.Sum()));
            for (var (i, from) = (0, 0); i < weights.Length; from += weights[i++])
                if (from <= drawn && drawn < from + weights[i]) return i;
            MorvaneFrameworkLog.Error("There was an error calculating the weight");
            return -1;
        }

        /// <summary>In so many of a hundred cases.</summary>
        public static bool PassedProbability(int probability) => GetRandom(0, 100) < probability;

        /// <summary>Swaps two of them, as often as there are things.</summary>
        public static void DisorderList<T>(IList<T> list)
        {
            for (var i = 0; i < list.Count; i++)
            {
                var a = GetRandom(0, list.Count);
                var b = GetRandom(0, list.Count);
                (list[a], list[b]) = (list[b], list[a]);
            }
        }

        /// <summary>Different ones; null when there aren't so many.</summary>
        public static List<T>? SelectRandomList<T>(IList<T> list, int count) =>
            count > list.Count ? null : Draw(s_Random, [.. list], count);

        /// <summary>Their places. There must be more than are asked for.</summary>
        public static List<int> GetRadoms<T>(T[] list, int count)
        {
            if (count < list.Length) return Draw(s_Random, Numbers(0, list.Length), count);
            MorvaneFrameworkLog.Warning("get error count > list.Length");
            return [];
        }
    }
}
