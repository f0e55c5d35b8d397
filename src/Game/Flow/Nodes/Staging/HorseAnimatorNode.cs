namespace Bramblemane.Game;

/// <summary>Lets a horse act something out.</summary>
public sealed class HorseAnimatorNode : ActionAnimatorNode
{
    protected override ActionAnims GetAnims() =>
        GetComponent<HorseCharacterAnimsBase>(Owner, "Could not get Owner", "Could not get a Horse Character Animator on target");
}
