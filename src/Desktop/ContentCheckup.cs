using Bramblemane.Engine;

namespace Bramblemane.Desktop;

/// <summary>Tells authors what is wrong with the content, without playing.</summary>
internal static class ContentCheckup
{
    /// <summary>Answers 0 when nothing is wrong; unused kinds of node are no mistake.</summary>
    public static int Print()
    {
        var problems = Assets.Index.Problems.Concat(Assets.Index.CheckRules()).ToList();
        problems.ForEach(Console.WriteLine);
        foreach (var unused in NodeGraph.FindUnusedNodes(Assets.Index).Select(type => type.Name).Order(StringComparer.Ordinal))
        {
            Console.WriteLine($"No graph uses {unused}.");
        }

        Console.WriteLine($"{Assets.All.Count} entries, {problems.Count} mistakes.");
        return problems.Count == 0 ? 0 : 1;
    }
}
