using System.Globalization;
using System.Text.RegularExpressions;

// Scripts know these by their names.

namespace Zuz.Base;

/// <summary>What the system's kernel says about its memory.</summary>
public static class meminfo
{
    /// <summary>In kilobytes.</summary>
    public struct meminf
    {
        public int memtotal;
        public int memfree;
        public int active;
        public int inactive;
        public int cached;
        public int swapcached;
        public int swaptotal;
        public int swapfree;
        public int memavailable;
    }

    private const string Report = "/proc/meminfo";

    public static meminf minf;
    public static Regex re = new(@"\d+");

    /// <summary>Reads it anew. False where there is no such report.</summary>
    public static bool getMemInfoAndroid()
    {
        if (!File.Exists(Report)) return false;
        Read(File.ReadLines(Report));
        return true;
    }

    public static int mVal(string s) =>
        int.TryParse(re.Match(s).Value, NumberStyles.None, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>In whole megabytes.</summary>
    public static int getAvailableMem() => minf.memavailable / 1024;

    public static bool getMemInfo(bool useCache) => useCache ? getAvailableMem() != 0 : getMemInfoAndroid();

    public static void Read(IEnumerable<string> lines)
    {
        foreach (var line in lines)
        {
            var value = mVal(line);
            switch (line.Split(':')[0].Replace(" ", "").ToLowerInvariant())
            {
                case "memtotal": minf.memtotal = value; break;
                case "memfree": minf.memfree = value; break;
                case "active": minf.active = value; break;
                case "inactive": minf.inactive = value; break;
                case "cached": minf.cached = value; break;
                case "swapcached": minf.swapcached = value; break;
                case "swaptotal": minf.swaptotal = value; break;
                case "swapfree": minf.swapfree = value; break;
                case "memavailable": minf.memavailable = value; break;
            }
        }
    }
}
