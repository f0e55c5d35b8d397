namespace Bramblemane.Game;

/// <summary>Makes a missile, where its template stands, whenever something enters the trigger.</summary>
public sealed class CapsuleSpawnMagicMissile : Component, ITriggerListener
{
    [Required]
    public Template MagicProjectile = null!;

    public void OnTriggerEnter(Collider other) => MagicProjectile.Instantiate();
}
