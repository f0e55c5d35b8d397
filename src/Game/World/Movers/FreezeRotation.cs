namespace Bramblemane.Game;

/// <summary>Keeps its object upright and facing north, however its parents turn.</summary>
public sealed class FreezeRotation : Component
{
    protected override void OnStep() => Transform.Rotation = Quaternion.Identity;
}
