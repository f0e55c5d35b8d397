/*
 * Sorts the companion breeds by name, the same in every culture, and leaves out those marked
 * DoNotAddToBreedsList before they reach the collection behind AllBreeds.
 */
namespace Bramblemane.Game;

/// <summary>All breeds of companions, by name.</summary>
public sealed class CompanionBreedsDB : AssetCollectionAsset<CompanionBreed>
{
    public IReadOnlyList<CompanionBreed> AllBreeds => DB;

    protected override IEnumerable<CompanionBreed> PreprocessEntries(IReadOnlyList<CompanionBreed> entries) =>
        entries.OrderBy(breed => breed.Name, StringComparer.InvariantCulture);

    protected override bool ShouldAddToDB(CompanionBreed entry) => !entry.DoNotAddToBreedsList;
}
