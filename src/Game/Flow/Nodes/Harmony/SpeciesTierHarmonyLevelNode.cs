namespace Bramblemane.Game;

/// <summary>From which level of its harmony a tier of a species is met, and whether the player has come so far.</summary>
public sealed class SpeciesTierHarmonyLevelNode : FlowBaseNode
{
    public Input<Species> Species;
    public Input<int> SpeciesTier;

    [Output]
    public bool IsUnlocked => User.Harmonies.Level(GetSpecies().Harmony!) >= UnlockLevel;

    [Output]
    public int UnlockLevel =>
        (int)GetSpecies().GetSpeciesTier(SpeciesTier.Read() is > 0 and var tier ? tier : throw NodeError("SpeciesTier can not be 0 or below")).UnlockLevel;

    private Species GetSpecies() => Species.Read() ?? throw NodeError("Species is undefined.");
}
