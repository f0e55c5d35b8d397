namespace Bramblemane.Game;

/// <summary>Tests the companion that walks with the player; with neither type nor skill every one fits.</summary>
public sealed class IsPetSelectedNode : FlowBaseNode
{
    /// <summary>With a type the skill does not matter.</summary>
    public CompanionBreed? RequiredType;

    public Skill? RequiredSkill;

    [Output]
    public CompanionBreed? PetType => RequiredType;

    [Output]
    public Skill? PetSkill => RequiredSkill;

    [Output]
    public SceneObject? PetSceneObject => NodeCompanionHelper.FindCompanion(NodeCompanionHelper.CompanionType.ActiveCompanion);

    [Output]
    public bool IsSelected => PetSceneObject is { } pet && Fits(pet.Get<CompanionData>()?.Data?.Breed);

    private bool Fits(CompanionBreed? breed) =>
        RequiredType is not null ? RequiredType == breed : RequiredSkill is null || RequiredSkill == breed?.SpeciesTierData.Skill;
}
