namespace Bramblemane.Game;

/// <summary>What a wild animal can hear.</summary>
public enum NoiseType
{
    None,
    RunStep,
    WalkStep,
    TrapBranch,
    HorseWalkStep,
    HorseRunStep,
}
