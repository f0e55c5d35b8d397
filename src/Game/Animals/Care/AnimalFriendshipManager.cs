namespace Bramblemane.Game;

/// <summary>Holds the rules by which friendship with animals grows, and those of their trips.</summary>
public sealed class AnimalFriendshipManager : Component
{
    [Required]
    public ForageDestinationsSettings ForageSettings = null!;

    [Required]
    public AnimalFriendshipAsset AnimalFriendshipSettings = null!;

    public float HighestLevelLesserTimePercent => ForageSettings.HighestLevelLesserTimePercent;

    public IReadOnlyList<ForageDestinationsSettings.ForageDestination> ForageDestinations => ForageSettings.ForageDestinations;

    public int MaxForagingAnimals => ForageSettings.MaxForagingAnimals;

    public IReadOnlyList<int> FriendshipLevelRequirements => AnimalFriendshipSettings.FriendshipLevelRequirements;

    public IReadOnlyList<int> HarmonyPointsLevelUp => AnimalFriendshipSettings.HarmonyPointsLevelUp;

    public int MaxLevel => AnimalFriendshipSettings.FriendshipLevelRequirements.Length;

    /// <summary>Talking is no <see cref="EmotePlayerHorseType"/> and gives the usual points.</summary>
    public int AnimalFriendshipInteractionPoints(int emoteIndex) =>
        AnimalFriendshipSettings.SpecialInteractionPointsToGive.GetValueOrDefault(
            (EmotePlayerHorseType)emoteIndex, AnimalFriendshipSettings.DefaultPointsGivenOnInteraction);
}
