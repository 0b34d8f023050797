using System.Globalization;

namespace Tests.Runner;

/// <summary>How long jobs took the last time. Those that take longest begin first, so that none is waited for alone; unknown ones come before them.</summary>
internal sealed class TestTimes
{
    private readonly string file;
    private readonly Dictionary<string, double> seconds = [];

    public TestTimes(string file)
    {
        this.file = file;
        if (!File.Exists(file)) return;
        foreach (var line in File.ReadLines(file).Select(line => line.Split('\t')))
            if (line is [var name, var text] && double.TryParse(text, CultureInfo.InvariantCulture, out var time)) seconds[name] = time;
    }

    public double Of(Job job) => seconds.GetValueOrDefault(NameOf(job), double.MaxValue);

    public void Note(Job job, TimeSpan time) => seconds[NameOf(job)] = time.TotalSeconds;

    public void Save()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllLines(file, seconds.OrderByDescending(job => job.Value)
            .Select(job => string.Create(CultureInfo.InvariantCulture, $"{job.Key}\t{job.Value:0.00}")));
    }

    private static string NameOf(Job job) => $"{job.Game} {job.Arguments[1]}";
}
