namespace Bramblemane.Game;

/// <summary>
/// Decides where the camera beside it looks from. It turns along with a player who is on the way and rests with one who stands,
/// so that nothing slides away under the pointer. While the player talks it stands aside, since whoever is talked to would else be
/// right behind the rider.
/// </summary>
public sealed class ViewHeading : Component
{
    [Sibling]
    private VirtualCamera _camera = null!;

    private Vector3 _usualOffset;
    private float _usualTurnDelay;
    private bool _isTalking;

    /// <summary>The player was turned by something other than the hand, and will ride on from there.</summary>
    private bool _comesRound;
    private long _steeredAt;
    private float _nearness;

    [Authored]
    private float _degrees = 55;

    /// <summary>Share of the usual distance.</summary>
    [Authored]
    private float _nearer = 0.8f;

    [Authored]
    private float _seconds = 0.9f;

    private bool IsOnTheWay =>
        Clock.Step - _steeredAt <= 1 || GameLevel.Instance?.Player.OrNone()?.Controller.IsPathComplete() == false;

    protected override void OnWake() => (_usualOffset, _usualTurnDelay) = (_camera.Offset, _camera.TurnDelay);

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Player.TalkedToNPCEvent>(talked => _isTalking = talked.NPC.Get<CharacterAnims>() is not null);
        this.ListenWhileEnabled<Animal.BefriendEvent>(_ => _isTalking = true);
        this.ListenWhileEnabled<Horse.InteractionEvent>(raised => _isTalking = raised.Type == Horse.InteractionEvent.EventType.Talk);
        this.ListenWhileEnabled<Player.ChangedMountEvent>(changed => _comesRound = changed.Type == Player.ChangedMountEvent.ChangedType.Mounted);
        this.ListenWhileEnabled<Player.TeleportedToEvent>(_ => _comesRound = true);
        this.ListenWhileEnabled<Player.WalkingDirectionEvent>(OnWalkingDirection);
        this.ListenWhileEnabled<Player.WalkingToPositionEvent>(_ => SetOut());
    }

    protected override void OnStep()
    {
        _nearness = Math.Clamp(_nearness + ((_isTalking ? Clock.Delta : -Clock.Delta) / _seconds), 0, 1);
        _camera.Offset = _usualOffset * float.Lerp(1, _nearer, _nearness * _nearness * (3 - (2 * _nearness)));
        (_camera.Aside, _camera.TurnDelay) = _isTalking ? (_degrees, _seconds) : (0, _usualTurnDelay);
        _camera.IsResting = !(_isTalking || _comesRound || IsOnTheWay);
    }

    private void OnWalkingDirection(Player.WalkingDirectionEvent walking)
    {
        _steeredAt = Clock.Step;
        SetOut();
    }

    private void SetOut() => (_isTalking, _comesRound) = (false, false);
}
