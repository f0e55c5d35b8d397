namespace Bramblemane.Game;

/// <summary>The ancestors of a horse that was bred, by their ids and four generations back.</summary>
public sealed class HorseGenealogy
{
    public const int Levels = 4;

    [Authored]
    private List<HorseGenealogyLevelWrapper> _genealogy = [];

    /// <summary>Parents first; only horses that were bred themselves bring ancestors along.</summary>
    public HorseGenealogy(HorseEntry parent1, HorseEntry parent2)
    {
        _genealogy.Add(new([parent1.Id, parent2.Id]));
        for (var level = 0; level < Levels - 1; level++)
        {
            _genealogy.Add(new([.. AncestorsOf(parent1, level), .. AncestorsOf(parent2, level)]));
        }
    }

    private HorseGenealogy()
    {
    }

    public IReadOnlyList<HorseGenealogyLevelWrapper> Genealogy => _genealogy;

    /// <summary>Near relatives may not have a foal together.</summary>
    public static bool CanBreed(HorseEntry? parent1, HorseEntry? parent2)
    {
        if (parent1 is null || parent2 is null)
        {
            return false;
        }

        var family = AllAncestorsOf(parent1).Append(parent1.Id).ToHashSet();
        return !family.Contains(parent2.Id) && !AllAncestorsOf(parent2).Any(family.Contains);
    }

    private static IEnumerable<int> AllAncestorsOf(HorseEntry horse) =>
        horse.Bred?.Genealogy.Genealogy.SelectMany(level => level.GenealogyLevel) ?? [];

    private static IReadOnlyList<int> AncestorsOf(HorseEntry horse, int level) =>
        horse.Bred?.Genealogy.Genealogy.ElementAtOrDefault(level)?.GenealogyLevel ?? [];
}

/// <summary>One generation of ancestors.</summary>
public sealed class HorseGenealogyLevelWrapper
{
    [Authored]
    private List<int> _genealogyLevel = [];

    public HorseGenealogyLevelWrapper(List<int> genealogyLevel) => _genealogyLevel = genealogyLevel;

    private HorseGenealogyLevelWrapper()
    {
    }

    public IReadOnlyList<int> GenealogyLevel => _genealogyLevel;
}
