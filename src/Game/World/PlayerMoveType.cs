namespace Bramblemane.Game;

/// <summary>Whose feet carry the player.</summary>
public enum PlayerMoveType
{
    None,
    Foot,
    Riding,
}
