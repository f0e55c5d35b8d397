namespace Bramblemane.Game;

/// <summary>Throws its reward whenever it is switched on, as a graph or a timeline may do.</summary>
public sealed class RewardThrowerSpecialCase : RewardThrower
{
    protected override void OnEnable() => Give();
}
