/*
 * Switches the wings on at the Jumped state of a far jump and off at the others, but only on the
 * horse that is the level's active one.
 */
namespace Bramblemane.Game;

/// <summary>Shows wings while the player's horse flies over a far jump.</summary>
public sealed class ActiveHorseWingActivator : Component
{
    [Authored]
    [Required]
    private SceneObject _wings = null!;

    protected override void OnStart() => this.Listen<SkillChallenges.FarJumpEvent>(OnFarJump);

    private void OnFarJump(SkillChallenges.FarJumpEvent jump)
    {
        // Preparing leaves the wings as they are.
        if (jump.State != SkillChallenges.FarJumpEvent.JumpState.Preparing && GameLevel.Instance?.ActiveHorse == SceneObject.GetInParents<Horse>())
        {
            _wings.ActiveSelf = jump.State == SkillChallenges.FarJumpEvent.JumpState.Jumped;
        }
    }
}
