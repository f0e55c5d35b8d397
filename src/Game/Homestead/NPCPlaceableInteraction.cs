namespace Bramblemane.Game;

/// <summary>Something placed that the player uses from one certain spot, as a bench is from its front.</summary>
public abstract class NPCPlaceableInteraction : NPCAgent
{
    /// <summary>Without one, any side will do.</summary>
    [Authored]
    private Transform? _playerPositionDuringAnimation;

    [Authored]
    private float _interactionRange = 1;

    [Authored]
    private bool _horizontalRangeCheckOnly = true;

    public bool HasSetInteractionPositon => _playerPositionDuringAnimation is not null;

    public Vector3 InteractionPosition => (_playerPositionDuringAnimation ?? Transform).Position;

    public override InteractionType InteractionType => InteractionType.Interact;

    public bool InRangeToInteract(SceneObject other)
    {
        var way = InteractionPosition - other.Transform.Position;
        return (_horizontalRangeCheckOnly ? way.Flattened() : way).Length() < _interactionRange;
    }
}
