namespace Bramblemane.Game;

/// <summary>What the player can act out alone.</summary>
public enum EmotePlayerType
{
    Dance,
    Celebrate,
}
