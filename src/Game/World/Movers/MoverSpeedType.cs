/*
 * Names the paces for which MoverBehaviour.SpeedType looks up a speed.
 */
namespace Bramblemane.Game;

public enum MoverSpeedType
{
    None,
    Running,
    Walking,
    Fleeing,
}
