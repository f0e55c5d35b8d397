/*
 * Shows the skill's icon when the gate cannot be passed and the subclass's effects when it can.
 */
namespace Bramblemane.Game;

/// <summary>Shows those who cannot pass which skill it takes.</summary>
public abstract class SkillIconIndicator : ChallengeIndicator
{
    [Authored]
    [Required]
    private SpriteRenderer _skillIcon = null!;

    [Authored]
    [Required]
    protected SceneObject SkillIconObject { get; private set; } = null!;

    public override void SetupIndicator(PassState state, Skill skill)
    {
        _skillIcon.Sprite = skill.Icon;
        // The two states exclude each other, and OutOfRange turns off both icon and effects.
        SkillIconObject.ActiveSelf = state == PassState.CantPass;
        SetupEffects(state == PassState.CanPass);
    }

    public abstract void SetupEffects(bool active);
}
