namespace Bramblemane.Game;

/// <summary>What the player does with an object, as the button that does it shows.</summary>
public enum InteractionType
{
    None,
    Take,
    Talk,
    Clear,
    Interact,
}
