namespace Bramblemane.Game;

/// <summary>A place where a spawner may put something.</summary>
public sealed class SpawnPosition : Component
{
    private SceneObject? _spawnedObject;

    /// <summary>The skill gate that stands here; rewards that are dealt to this place lie behind it.</summary>
    [Authored]
    public Challenge? ChallengeConnection { get; private set; }

    public SceneObject? SpawnedObject
    {
        get => _spawnedObject.OrNone();
        set => _spawnedObject = value;
    }

    public bool Empty => SpawnedObject is null;
}
