namespace Bramblemane.Game;

/// <summary>Swings a pair of gates open and frees the way between them.</summary>
public sealed class NPCGateUnlocker : NPCAgent
{
    [Authored]
    [Required]
    private NavigationObstacle _navMeshObstacle = null!;

    [Authored]
    [Required]
    private Transform _leftGate = null!;

    [Authored]
    [Required]
    private Transform _rightGate = null!;

    /// <summary>Its yaw when it stands open, in degrees.</summary>
    [Authored]
    private float _leftGateOpenRotation;

    [Authored]
    private float _rightGateOpenRotation;

    [Authored]
    private float _animationDuration = 0.3f;

    [Authored]
    private bool _isLocked = true;

    public override void Activate()
    {
        if (_isLocked)
        {
            _navMeshObstacle.OrNone()?.Destroy();
            Swing(_leftGate, _leftGateOpenRotation);
            Swing(_rightGate, _rightGateOpenRotation);

            // Or an open gate would go on offering to be opened, and stand in the way of clicks beyond it.
            SceneObject.ActiveSelf = false;
        }
    }

    /// <summary>A gate that hangs crooked stays crooked.</summary>
    private void Swing(Transform gate, float openYaw)
    {
        var yaw = Turn.YawOf(Vector3.Transform(Vector3.UnitZ, gate.LocalRotation));
        gate.TweenLocalRotation(Turn.Yaw(openYaw - yaw) * gate.LocalRotation, _animationDuration).Eased(Ease.OutBounce);
    }
}
