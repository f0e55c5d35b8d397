namespace Bramblemane.Game;

/// <summary>A gate that the player's companion takes care of.</summary>
public abstract class PetChallenge : Challenge
{
    protected BasePet? PlayerPet => Level.ActiveCompanion.OrNone();

    public override bool CanCurrentSetupActivateChallenge() => PlayerPet is { } pet && RequiredSkill.CheckSkill(pet.Skill);
}
