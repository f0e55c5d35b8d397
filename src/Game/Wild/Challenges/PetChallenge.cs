namespace Bramblemane.Game;

/// <summary>A gate that the player's companion takes care of.</summary>
public abstract class PetChallenge : Challenge
{
    protected BasePet? PlayerPet => Level.ActiveCompanion.OrNone();

    public override bool CanCurrentSetupActivateChallenge() => PlayerPet is { } pet && RequiredSkill.CheckSkill(pet.Skill);

    /// <summary>One job at a time: a companion that is still busy, here or at a gate nearby, hears nothing.</summary>
    protected sealed override void ActivateChallenge()
    {
        if (PlayerPet is { IsFollowingOwner: true } pet)
        {
            Send(pet);
        }
    }

    protected abstract void Send(BasePet pet);
}
