/*
 * Gives the base mover the speeds of the breed found in HorseData, or 0 while that holds no data,
 * and starts the horse at a walk.
 */
namespace Bramblemane.Game;

/// <summary>Walks a horse at the paces of its species.</summary>
public class HorseCharacterMover : MoverBehaviour
{
    [Sibling]
    private HorseData _horseData = null!;

    public override float SpeedWalking => Breed?.SpeedWalking ?? 0;

    public override float SpeedRunning => Breed?.SpeedRunning ?? 0;

    public override float SpeedFleeing => Breed?.SpeedFleeing ?? 0;

    private HorseBreed? Breed => _horseData.Data?.Breed;

    protected override void OnWake()
    {
        base.OnWake();
        SpeedType = MoverSpeedType.Walking;
    }
}
