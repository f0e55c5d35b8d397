namespace Bramblemane.Game;

/// <summary>Lets a person act something out.</summary>
public sealed class CharacterAnimatorNode : ActionAnimatorNode
{
    protected override ActionAnims GetAnims() =>
        GetComponent<CharacterAnimsBase>(Owner, "Could not get Owner", "Could not get a Character Animator on target");
}
