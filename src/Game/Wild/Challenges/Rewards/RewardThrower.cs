namespace Bramblemane.Game;

/// <summary>Throws the reward to where the player can pick it up.</summary>
public class RewardThrower : RewardGiver
{
    /// <summary>Without one, the reward jumps to the end point.</summary>
    [Authored]
    private RigidbodyThrower? _rigidbodyThrower;

    [Authored]
    [Required]
    private Template _pickupItemTemplate = null!;

    [Authored]
    private Transform? _startPoint;

    [Authored]
    [Required]
    private Transform _endPoint = null!;

    /// <summary>The height of the jump.</summary>
    [Authored]
    private float _throwPower = 5;

    [Authored]
    private float _throwTime = 3;

    protected override void OnGive()
    {
        if (Reward is null)
        {
            return;
        }

        var pickup = NPCAgentPickupItem.InstantiateInWorld(_startPoint ?? Transform, _pickupItemTemplate, Reward, 0, null);

        // It stays when the gate is put away.
        pickup.Transform.SetParent(null);
        if (_rigidbodyThrower is not null)
        {
            _rigidbodyThrower.Throw(pickup.SceneObject);
            return;
        }

        pickup.Transform.TweenJump(_endPoint.Position, _throwPower, 1, _throwTime).Eased(Ease.OutBack);
        pickup.Transform.TweenRotation(_endPoint.Rotation, _throwTime);
    }
}
