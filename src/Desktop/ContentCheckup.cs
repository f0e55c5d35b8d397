using Bramblemane.Engine;
using Bramblemane.Game;

namespace Bramblemane.Desktop;

/// <summary>Tells authors what is wrong with the content, without playing.</summary>
internal static class ContentCheckup
{
    /// <summary>Answers 0 when nothing is wrong; unused kinds of node and spawn areas are no mistake.</summary>
    public static int Print()
    {
        var problems = Assets.Index.Problems.Concat(Assets.Index.CheckRules()).Select(problem => problem.ToString())
            .Concat(Models.FindDamaged().Select(file => $"{file}: is damaged"))
            .Concat(Sounds.FindDamaged().Select(recording => $"{recording.Source}: {recording.Name}: was not made; recordings stand in content/sounds"))
            .Concat(ServerFields.FindMistakes())
            .ToList();
        problems.ForEach(Console.WriteLine);
        foreach (var unused in NodeGraph.FindUnusedNodes(Assets.Index).Select(type => type.Name).Order(StringComparer.Ordinal))
        {
            Console.WriteLine($"No graph uses {unused}.");
        }

        // Land can only be built from content that is sound.
        var mistakes = problems.Count > 0 ? problems.Count : SpawnSurvey.ScenesWithSpawnAreas().Sum(Survey);
        Console.WriteLine($"{Assets.All.Count} entries, {mistakes} mistakes.");
        return mistakes == 0 ? 0 : 1;
    }

    private static int Survey(SceneAsset area)
    {
        SpawnSurvey.Load(area);
        var mistakes = SpawnSurvey.FindMistakes().ToList();
        mistakes.ForEach(mistake => Console.WriteLine($"{area.Name}: {mistake}"));
        foreach (var unfilled in SpawnSurvey.FindUnfilledAreas(area))
        {
            Console.WriteLine($"No spawner fills {unfilled.Name}.");
        }

        return mistakes.Count;
    }
}
