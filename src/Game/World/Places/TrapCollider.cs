namespace Bramblemane.Game;

/// <summary>A dry branch and the like: it makes a noise that animals hear when the player treads into it or out of it.</summary>
public sealed class TrapCollider : Component, ITriggerListener
{
    private static readonly Vector3 AboveFeet = new(0, 0.1f, 0);

    private readonly Injected<GameLevel> _gameLevel = new();

    /// <summary>Appears where the player stands.</summary>
    [Authored]
    private Template? _templateSpawnOnNoise;

    [Authored]
    private NoiseType _noise = NoiseType.TrapBranch;

    [Authored]
    private bool _makeNoiseOnEnterArea = true;

    [Authored]
    private bool _makeNoiseOnLeaveArea;

    public void ActivateTrap(Transform playerTransform)
    {
        EventManager<World.NoiseEvent>.Invoke(new(_noise, SceneObject));
        _templateSpawnOnNoise?.Instantiate(playerTransform.Position + AboveFeet, Quaternion.Identity);
    }

    void ITriggerListener.OnTriggerEnter(Collider other) => Spring(_makeNoiseOnEnterArea, other);

    void ITriggerListener.OnTriggerExit(Collider other) => Spring(_makeNoiseOnLeaveArea, other);

    private void Spring(bool isArmed, Collider other)
    {
        if (isArmed && other.SceneObject == _gameLevel.Get?.Player?.SceneObject)
        {
            ActivateTrap(other.Transform);
        }
    }
}
