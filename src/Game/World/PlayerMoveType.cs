namespace Bramblemane.Game;

/// <summary>Whether the player walks or rides.</summary>
public enum PlayerMoveType
{
    None,
    Foot,
    Riding,
}
