namespace Bramblemane.Game;

/// <summary>What horses and companions have in common.</summary>
public static class Animal
{
    /// <summary>Another horse or companion is the active one now, or no companion is.</summary>
    public record struct ActiveChangedEvent(SceneObject? Animal);

    /// <summary>A befriended animal has joined the player's own.</summary>
    public record struct AddedEvent(SceneObject Animal);

    public record struct BefriendEvent(SceneObject Animal);

    public record struct BefriendingFailedEvent(SceneObject Animal);

    /// <summary>An accessory was put on a horse, or taken off when <see cref="Type"/> says so.</summary>
    public record struct ChangedCustomizationEvent(SceneObject? Animal, AssetDBEntryAsset Item, Tag Slot)
    {
        public enum ChangeType
        {
            Set,
            Removed,
        }

        public ChangeType Type { get; set; }
    }

    /// <summary>The animal is about to be released.</summary>
    public record struct DeletedEvent(int AnimalId);

    public record struct ForagingEvent(SceneAsset Scene, bool Started, bool ReceivedRewards, float ForageDonePercent);

    /// <summary>Friendship points came in; the percents count within the level before and after.</summary>
    public record struct FriendshipChanged(
        SceneObject? Animal,
        int FromLevel,
        int ToLevel,
        float From01Percent,
        float To01Percent,
        int AddedPoints,
        bool IsMaxLevel,
        bool IsBoosting)
    {
        public readonly bool DidLevelUp => FromLevel < ToLevel;
    }

    public record struct AnimalScaredIndicatorPopupEvent(SceneObject Animal, int IndicatorIndex);

    public record struct SpawnedEvent(IBefriendable Animal);

    public record struct ToggleBefriending(bool Befriending, IBefriendable Animal);

    public record struct TreatPreferenceDiscoveredEvent(AnimalBreed Breed, AssetDBEntryAsset Treat, bool IsAcceptedTreat);
}
