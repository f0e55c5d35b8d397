namespace Bramblemane.Game;

/// <summary>Walks a small wild animal at the paces of its species.</summary>
public sealed class CritterMover : MoverBehaviour
{
    public override float SpeedWalking => Breed?.SpeedWalking ?? 0;

    public override float SpeedRunning => Breed?.SpeedRunning ?? 0;

    public override float SpeedFleeing => Breed?.SpeedFleeing ?? 0;

    private CompanionBreed? Breed => Get<CompanionData>()?.Data?.Breed;
}
