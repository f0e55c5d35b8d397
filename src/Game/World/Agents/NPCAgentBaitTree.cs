namespace Bramblemane.Game;

/// <summary>Shakes the fruit off a tree.</summary>
public sealed class NPCAgentBaitTree : NPCAgent
{
    [Required]
    [Authored]
    private TreeInteractSpawn _treeInteractSpawn = null!;

    public override void Activate() => _treeInteractSpawn.DropFruits();
}
