/*
 * Finds the benchmark classes by reflection, runs them in order of name and prints their figures
 * with the limits. The machine's pace is taken again after each figure, and the count of broken
 * limits decides the exit code: 0 when there is none, otherwise 1.
 */
using Bramblemane.Bench;

// dotnet run -c Release --project bench [NAME...]   measures all areas, or those whose class name contains a NAME.
var areas = typeof(Benchmark).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Benchmark)) && !type.IsAbstract)
    .Where(type => args.Length == 0 || args.Any(name => type.Name.Contains(name, StringComparison.OrdinalIgnoreCase)))
    .OrderBy(type => type.Name, StringComparer.Ordinal)
    .ToList();

var broken = 0;
var pace = Pace.Measure();
foreach (var area in areas)
{
    Console.WriteLine(area.Name);
    foreach (var measured in ((Benchmark)Activator.CreateInstance(area)!).Measure())
    {
        var paceBefore = pace;
        pace = Pace.Measure();
        // The measuring lay between these two paces, and the larger one goes with the figure.
        var figure = measured with { Pace = Math.Max(pace, paceBefore) };
        broken += figure.IsKept ? 0 : 1;
        Console.WriteLine(
            $"  {figure.Name,-62} {figure.Measured,10:0.000} of {figure.MostNow,8:0.###} {figure.Unit,-4}{(figure.IsOnlyShown ? "  (no limit)" : figure.IsKept ? "" : "  TOO MUCH")}");
    }
}

Console.WriteLine(broken == 0 ? "Every limit is kept." : $"{broken} limits are broken.");
return broken == 0 ? 0 : 1;
