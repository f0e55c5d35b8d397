namespace Bramblemane.Game;

/// <summary>
/// The replica of a friend's unit. Calls that make no sense are ignored without an error, since the mistake is not this
/// game's.
/// </summary>
public abstract class NetworkHusk : Component
{
    /// <summary>The id that the owner gave the unit.</summary>
    public int ViewId { get; set; }

    [Sibling]
    public MoverBehaviour Mover { get; private set; } = null!;

    protected NetworkUnitReader Reader { get; private set; } = null!;

    public virtual void OnMultiplayerSerializeView(RoomMessage.StreamRecord record) => Reader.Read(record);

    public virtual void OnRemoteCall(RoomMessage.RemoteCall call)
    {
        switch (call)
        {
            case { Method: nameof(OnChangedSpeedEvent), Numbers: [var speed] } when Enum.IsDefined((MoverSpeedType)speed):
                OnChangedSpeedEvent((MoverSpeedType)speed);
                break;
            case { Method: nameof(OnChangedAnimationEvent), Numbers: [var type, >= 0 and var index] }:
                OnChangedAnimationEvent((AnimationType)type, index);
                break;
        }
    }

    public void OnChangedSpeedEvent(MoverSpeedType speed) => Mover.SpeedType = speed;

    public virtual void OnChangedAnimationEvent(AnimationType type, int index) => Get<ActionAnims>()?.PlayAnimation(type, index, "");

    public virtual void Remove() => SceneObject.Destroy();

    protected override void OnWake() => Reader = new NetworkUnitReader(Mover);

    protected override void OnStep() => Reader.Step();
}
