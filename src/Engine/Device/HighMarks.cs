using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Remembers the highest number that was seen of something, where neither scripts nor content can change it.</summary>
[NotForScripts]
public sealed class HighMarks(string folder)
{
    private readonly Dictionary<string, long> marks = [];

    /// <summary>False for a number that is lower than one before.</summary>
    public bool Accept(string name, long number)
    {
        lock (marks)
        {
            // Another program may have seen a higher one meanwhile.
            var kept = Read(name);
            if (number < Math.Max(marks.GetValueOrDefault(name), kept)) return false;
            if (number == kept) return true;
            marks[name] = number;
            try
            {
                // Twice: a damaged digit could make it so high that nothing would be accepted any more.
                WholeFile.Write(Path.Combine(folder, name), Encoding.ASCII.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{number} {number}")));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"The number of the newest {name} cannot be kept: {error.Message}");
            }

            return true;
        }
    }

    private long Read(string name)
    {
        try
        {
            return File.ReadAllText(Path.Combine(folder, name)).Split(' ') is [var text, var again] && text == again
                && long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return 0;
        }
    }
}
