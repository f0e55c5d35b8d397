namespace Bramblemane.Game;

/// <summary>Lets a thorn bush glitter for a horse that can eat it.</summary>
public sealed class ThornBushIndicator : SkillIconIndicator
{
    [Authored]
    [Required]
    private SceneObject _thornStartParticles = null!;

    public override void SetupEffects(bool active) => _thornStartParticles.ActiveSelf = active;
}
