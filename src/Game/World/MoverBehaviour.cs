namespace Bramblemane.Game;

/// <summary>Walks a character over the navigation mesh.</summary>
public abstract class MoverBehaviour : Component;

public enum MoverSpeedType
{
    None,
    Running,
    Walking,
    Fleeing,
}

public enum PlayerMoveType
{
    None,
    Foot,
    Riding,
}
