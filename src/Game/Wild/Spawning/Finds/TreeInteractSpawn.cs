namespace Bramblemane.Game;

/// <summary>Hangs fruit in a tree, and lets it fall for the player to pick up.</summary>
public sealed class TreeInteractSpawn : Component
{
    [Authored]
    private SpawnPosition[] _spawnPoints = [];

    [Required]
    [Authored]
    private AssetDBEntryAsset _fruit = null!;

    /// <summary>A pickup with a <see cref="LooseBody"/> that is held in place.</summary>
    [Required]
    [Authored]
    private Template _pickupItemTemplate = null!;

    /// <summary>Seconds for which fallen fruit may roll.</summary>
    [Authored]
    private float _stopFruitRollDelay = 2;

    [Authored]
    private ParticleSystem? _onActivatedParticleEffect;

    /// <summary>Shows where fruit has come to rest.</summary>
    [Authored]
    private Template? _fruitGroundParticleSystem;

    public void DropFruits()
    {
        _onActivatedParticleEffect?.Play();
        foreach (var point in _spawnPoints.Where(point => !point.Empty))
        {
            Drop(point.SpawnedObject!);
            point.SpawnedObject = null;
        }

        SceneObject.GetInParents<NPCAgentPickupItem>()?.Activate();
    }

    protected override void OnStart()
    {
        foreach (var point in _spawnPoints)
        {
            point.SpawnedObject = NPCAgentPickupItem.InstantiateInWorld(point.Transform, _pickupItemTemplate, _fruit, 0, null).SceneObject;
        }

        // A tree that was dealt stands in a pickup, which must not put the whole tree into the player's bag.
        if (SceneObject.GetInParents<GroundLootSpawner>() is not null)
        {
            SceneObject.GetInParents<SphereCollider>()?.Enabled = false;
            SceneObject.GetInParents<NPCAgentPickupItem>()?.RemoveItems();
        }
    }

    /// <summary>The fruit may outlive its tree, so it neither stays its child nor waits on its routines.</summary>
    private void Drop(SceneObject fruit)
    {
        var body = fruit.Require<LooseBody>();
        fruit.Transform.SetParent(SceneObject.GetInParents<SpawnPosition>()?.Transform);
        body.IsKinematic = false;
        body.StartRoutine(CoStopRolling(body));
    }

    private IEnumerator<Wait?> CoStopRolling(LooseBody body)
    {
        yield return Wait.Seconds(_stopFruitRollDelay);
        body.IsKinematic = true;
        _fruitGroundParticleSystem?.Instantiate(body.Transform).Transform.Rotation = Quaternion.Identity;
    }
}
