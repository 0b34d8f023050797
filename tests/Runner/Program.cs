using System.Diagnostics;
using System.Text.RegularExpressions;
using Tests.Runner;

// The client's own classes share state, so their tests follow each other within a process; hence several processes.
const int WorthAWorker = 6;
const long MemoryOfAWorker = 2L << 30;

// Before it stands this library, which is no argument only for those whom "dotnet" starts.
if (args is [.., Worker.Order]) return Worker.Obey();

// Options of the test framework have one dash. Whoever asks with two is told what there is.
var options = args.SkipWhile(word => !word.StartsWith('-') || word.StartsWith("--")).ToList();
var words = args.Take(args.Length - options.Count).ToArray();

Job[] jobs;
try
{
    jobs = TestPlan.Find(words, options);
}
catch (ArgumentException error)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}

var time = Stopwatch.StartNew();
var times = new TestTimes("artifacts/test-times");
var left = new Queue<Job>(jobs.OrderByDescending(times.Of));
var sums = new int[4];
var hasFailed = false;
var room = Math.Min(Environment.ProcessorCount * 3 / 4, (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / MemoryOfAWorker));
var workers = Math.Clamp(jobs.Length / WorthAWorker, 1, Math.Max(1, room));
Parallel.For(0, workers, new() { MaxDegreeOfParallelism = workers }, _ =>
{
    using var worker = new Worker(Math.Max(2, Environment.ProcessorCount / workers));
    while (true)
    {
        Job job;
        lock (left)
            if (!left.TryDequeue(out job!)) return;
        var start = time.Elapsed;
        var (output, code) = worker.Run([.. job.Arguments, .. options], job.Game);
        lock (left)
        {
            times.Note(job, time.Elapsed - start);
            Report(output, code);
        }
    }
});

times.Save();

Console.WriteLine($"Total: {sums[0]}, Errors: {sums[1]}, Failed: {sums[2]}, Skipped: {sums[3]}, Time: {time.Elapsed.TotalSeconds:0.0} s");
if (sums[0] == 0) Console.Error.WriteLine("No test ran.");
return hasFailed || sums[0] == 0 ? 1 : 0;

// Only what went wrong is worth reading.
void Report(string output, int code)
{
    hasFailed |= code != 0;
    var summary = Regex.Match(output, @"Total: (\d+), Errors: (\d+), Failed: (\d+), Skipped: (\d+).*");
    for (var i = 0; i < sums.Length && summary.Success; i++) sums[i] += int.Parse(summary.Groups[i + 1].Value);
    if (!summary.Success) sums[1]++;
    foreach (var line in output.Split('\n'))
        if (!Regex.IsMatch(line, @"^\s*$|^  (Discover|Starting:|Finished:)|^=== TEST|^   Tests +Total:")) Console.WriteLine(line.TrimEnd());
}
