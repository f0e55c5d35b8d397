namespace Bramblemane.Game;

/// <summary>Shows something to tap on to those who can pass.</summary>
public class ClickableIndicator : ChallengeIndicator
{
    [Authored]
    [Required]
    private SceneObject _canActivateIndicator = null!;

    public override void SetupIndicator(PassState state, Skill skill) => _canActivateIndicator.ActiveSelf = state == PassState.CanPass;
}
