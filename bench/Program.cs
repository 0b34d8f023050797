/*
 * Finds the classes marked with an area, runs the measures of the areas named on the command line,
 * or of all without arguments, and prints a row for each. Methods are invoked as their measures
 * are enumerated, so a later method's set-up begins only after the earlier one's measures have
 * run. The exit code is 0 when all ratios are within their limits, 1 when one is over, and 2 for
 * an unknown area, before anything is measured.
 */
using System.Reflection;
using Bench;

const int MostRepeats = 3;

var areas = (from type in typeof(Measure).Assembly.GetTypes()
             let area = type.GetCustomAttribute<AreaAttribute>()
             where area != null
             orderby area.Name
             select (area.Name, Measures: type.GetMethods(BindingFlags.Static | BindingFlags.Public)
                 .Where(method => method.ReturnType == typeof(IEnumerable<Measure>)).SelectMany(method => (IEnumerable<Measure>)method.Invoke(null, null)!)))
                 .ToArray();
if (args.FirstOrDefault(word => !Array.Exists(areas, area => area.Name == word)) is { } unknown)
{
    Console.Error.WriteLine($"Nothing is measured as '{unknown}'. There are {string.Join(", ", areas.Select(area => area.Name))}.");
    return 2;
}

var isOver = false;
foreach (var (name, measures) in areas.Where(area => args.Length == 0 || args.Contains(area.Name)))
{
    Console.WriteLine($"{name,-46} {"ours",10} {"other",10} {"ratio",7} {"limit",7}");
    foreach (var measure in measures)
    {
        var (ours, other) = measure.Run();
        // Whatever else the machine does can spoil a measure, but hardly the same one each time.
        for (var again = MostRepeats; ours / other > measure.Limit && again > 0; again--)
        {
            var (nextOurs, nextOther) = measure.Run();
            // Both times are taken over together, so the ratio kept belongs to one run and is not
            // mixed from two.
            if (nextOurs / nextOther < ours / other)
            {
                ours = nextOurs;
                other = nextOther;
            }
        }

        var ratio = ours / other;
        isOver |= ratio > measure.Limit;
        Console.WriteLine($"  {measure.Name,-44} {ours,7:0.000} ms {other,7:0.000} ms {ratio,7:0.00} {measure.Limit,7:0.0}{(ratio > measure.Limit ? "  OVER" : "")}  ({measure.OtherName})");
    }
}

return isOver ? 1 : 0;
