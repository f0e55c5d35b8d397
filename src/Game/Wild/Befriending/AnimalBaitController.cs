namespace Bramblemane.Game;

/// <summary>Knows the treat that an animal is after.</summary>
public sealed class AnimalBaitController : Component
{
    private AssetDBEntryAsset? _selectedBait;

    public bool IsEatingBait { get; private set; }

    public bool HaveSelectedBait => _selectedBait is not null;

    public void SelectBait(AssetDBEntryAsset item) => (_selectedBait, IsEatingBait) = (item, false);
}
