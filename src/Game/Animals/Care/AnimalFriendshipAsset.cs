namespace Bramblemane.Game;

/// <summary>What friendship with animals takes and gives.</summary>
public sealed class AnimalFriendshipAsset : DataAsset
{
    /// <summary>The points at which level 1, 2 and so on are reached.</summary>
    [Required]
    public int[] FriendshipLevelRequirements = [];

    /// <summary>What one gain at level 0, 1 and so on is worth to the harmony track.</summary>
    [Required]
    public int[] HarmonyPointsLevelUp = [];

    public int DefaultPointsGivenOnInteraction;

    public Dictionary<EmotePlayerHorseType, int> SpecialInteractionPointsToGive = [];

    protected override void Check(ContentCheck check)
    {
        var levels = FriendshipLevelRequirements;
        check.Require(levels.Length > 0 && levels[0] > 0, nameof(FriendshipLevelRequirements), "must begin above 0");
        check.Require(levels.Zip(levels.Skip(1)).All(pair => pair.First < pair.Second), nameof(FriendshipLevelRequirements), "must rise");
        check.Require(HarmonyPointsLevelUp.Length == levels.Length + 1, nameof(HarmonyPointsLevelUp), "must have one entry for each level, from level 0 on");
    }
}

/// <summary>What a rider can do with a horse beside them.</summary>
public enum EmotePlayerHorseType
{
    Brush,
    Treat,
    Pet,
    Hug,
    MountQuest,
}
