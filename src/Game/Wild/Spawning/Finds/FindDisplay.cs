namespace Bramblemane.Game;

/// <summary>
/// On a pickup: lifts the item's shape out of the grass and brings it to a size that is seen from afar, be it a nut or a marrow.
/// When it is taken it hops to the player.
/// </summary>
public sealed class FindDisplay : Component
{
    private const float HopSeconds = 0.45f;
    private const float HopHeight = 1.1f;

    private static readonly Vector3 Pocket = new(0, 0.9f, 0);

    /// <summary>The shape is hung under it by its middle.</summary>
    [Required, Authored]
    private Transform _holder = null!;

    /// <summary>Metres along the shape's longest side.</summary>
    [Authored]
    private float _size = 0.5f;

    /// <summary>Stands in for the usual paint, so that the find shows in the dark.</summary>
    [Required, Authored]
    private Material _material = null!;

    [Sibling]
    private NPCAgentPickupItem _pickup = null!;

    private Transform? _shape;

    protected override void OnWake() => _pickup.OnPickedUp += Hop;

    protected override void OnStart()
    {
        if (Transform.Children.Select(child => child.SceneObject.Get<MeshRenderer>()).LastOrDefault(found => found is not null) is not { } renderer)
        {
            return;
        }

        var box = renderer.LocalBounds;
        var scale = _size / Math.Max(box.Size.X, Math.Max(box.Size.Y, box.Size.Z));
        _shape = renderer.Transform;
        _shape.SetParent(_holder, keepWorld: false);
        _shape.LocalScale = new Vector3(scale);
        _shape.LocalPosition = -box.Center * scale;
        renderer.CastsShadow = false;
        for (var slot = 0; renderer.MaterialAt(slot) is { } usual; slot++)
        {
            renderer.SetMaterial(slot, usual.Shader == _material.Shader ? _material : usual);
        }
    }

    /// <summary>The pickup goes in this step, so the shape leaves it first.</summary>
    private void Hop()
    {
        if (_shape is not { } shape || GameLevel.Instance?.Player is not { } player)
        {
            return;
        }

        shape.SetParent(null);
        var (start, scale) = (shape.Position, shape.LocalScale);
        Tweens.Count(shape.SceneObject, 0, 1, HopSeconds, Show).Eased(Ease.Linear).OnComplete(shape.SceneObject.Destroy);

        void Show(float share)
        {
            var arc = 4 * share * (1 - share);
            shape.Position = Vector3.Lerp(start, player.Transform.Position + Pocket, share * share) + new Vector3(0, arc * HopHeight, 0);
            shape.LocalScale = scale * (1 + (arc * 0.4f) - (share * share * 0.9f));
        }
    }
}
