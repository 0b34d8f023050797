using System.Diagnostics;

namespace Bench;

/// <summary>Puts the static methods of a class that return measures under an area: bench/run AREA.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AreaAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>Our way of doing something beside another one that a user could take instead.</summary>
/// <param name="Limit">How many times the other's time ours may take.</param>
public sealed record Measure(string Name, Action Ours, string OtherName, Action Other, double Limit)
{
    /// <summary>How long the other one runs in its turn, in milliseconds.</summary>
    private const double Turn = 1;

    /// <summary>The share of its time that must be gained for that.</summary>
    private const double Gain = 0.03;

    /// <summary>At least so many of each side.</summary>
    public int Rounds { get; init; } = 15;

    /// <summary>So long nothing must have become faster: what runs through much code is compiled for good only after seconds.</summary>
    public int Milliseconds { get; init; } = 1500;

    /// <summary>
    /// Both in turn, the best of many short rounds each: short ones often slip between whatever else runs on the machine.
    /// </summary>
    public (double Ours, double Other) Run()
    {
        Warm();
        var ours = double.MaxValue;
        var other = Time(Other, 1);
        var watch = Stopwatch.StartNew();
        for (var round = 0; round < Rounds || watch.ElapsedMilliseconds < Milliseconds; round++)
        {
            // Once in its turn, each would only find the memory as the other one has left it.
            var repeats = Math.Clamp((int)(Turn / Math.Max(other, 0.0001)), 1, 100_000);
            if (Improve(ref ours, Ours, repeats) | Improve(ref other, Other, repeats)) watch.Restart();
        }

        return (ours, other);
    }

    private static bool Improve(ref double best, Action action, int repeats)
    {
        var before = best;
        best = Math.Min(best, Time(action, repeats));
        return best < before * (1 - Gain);
    }

    private static double Time(Action action, int repeats)
    {
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < repeats; i++) action();
        return watch.Elapsed.TotalMilliseconds / repeats;
    }

    /// <summary>Lets the runtime compile most of both.</summary>
    private void Warm()
    {
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < 600;)
        {
            Ours();
            Other();
        }

        Thread.Sleep(200);
    }
}
