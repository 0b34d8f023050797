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
    private const int Milliseconds = 1500;

    /// <summary>At least so many of each side.</summary>
    public int Rounds { get; init; } = 15;

    /// <summary>
    /// Both in turn, the best of many short rounds each: short ones often slip between whatever else runs on the machine.
    /// </summary>
    public (double Ours, double Other) Run()
    {
        var repeats = Warm();
        var ours = double.MaxValue;
        var other = double.MaxValue;
        var watch = Stopwatch.StartNew();
        for (var round = 0; round < Rounds || watch.ElapsedMilliseconds < Milliseconds; round++)
        {
            ours = Math.Min(ours, Time(Ours, repeats));
            other = Math.Min(other, Time(Other, repeats));
        }

        return (ours, other);
    }

    private static double Time(Action action, int repeats)
    {
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < repeats; i++) action();
        return watch.Elapsed.TotalMilliseconds / repeats;
    }

    /// <summary>Lets the runtime compile both for good, and finds how often one must run to be measured.</summary>
    private int Warm()
    {
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < 600;)
        {
            Ours();
            Other();
        }

        Thread.Sleep(200);
        return Math.Clamp((int)(1 / Math.Max(Time(Other, 1), 0.0001)), 1, 100_000);
    }
}
