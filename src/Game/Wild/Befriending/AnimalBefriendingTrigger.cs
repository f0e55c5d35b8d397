namespace Bramblemane.Game;

/// <summary>Tells when the player comes near enough to an animal to befriend it, and when the player leaves.</summary>
public sealed class AnimalBefriendingTrigger : Component, ITriggerListener
{
    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    private IBefriendable? _animal;

    public void OnTriggerEnter(Collider other)
    {
        if (IsPlayer(other) && _animal is { Wild: { IsShy: true, TriggerRadius: > 0 } })
        {
            _befriendingManager.PlayerEnterBefriendingSphere(_animal);
        }
    }

    /// <summary>Another animal may have had the player's attention when they came.</summary>
    public void OnTriggerStay(Collider other) => OnTriggerEnter(other);

    public void OnTriggerExit(Collider other)
    {
        if (IsPlayer(other) && _animal is { IsWild: true })
        {
            _befriendingManager.PlayerExitBefriendingSphere(_animal);
        }
    }

    protected override void OnWake()
    {
        _animal = SceneObject.GetInParents<IBefriendable>();
    }

    private bool IsPlayer(Collider other) => other.SceneObject == _gameLevel.Player.OrNone()?.SceneObject;
}
