namespace Bramblemane.Game;

/// <summary>Makes the companions that stand in the world.</summary>
public sealed class CompanionFactoryManager : Component
{
    /// <summary>The companion that comes along with the player; none has a body in the world yet.</summary>
    public BasePet? SpawnActiveCompanion() => null;
}
