/*
 * Swings the sibling camera round and closer during a talk. Events only set one flag; each step
 * moves a share between 0 and 1 towards it and rebuilds the offset from the one stored on waking,
 * so nothing accumulates and the camera returns exactly.
 */
namespace Bramblemane.Game;

/// <summary>Takes the camera beside it aside while the player talks to somebody, who would else stand right behind the rider.</summary>
public sealed class TalkView : Component
{
    [Sibling]
    private VirtualCamera _camera = null!;

    private Vector3 _usualOffset;
    private bool _isTalking;
    private float _aside;

    [Authored]
    private float _degrees = 55;

    /// <summary>Share of the usual distance.</summary>
    [Authored]
    private float _nearer = 0.8f;

    [Authored]
    private float _seconds = 0.9f;

    protected override void OnWake() => _usualOffset = _camera.Offset;

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Player.TalkedToNPCEvent>(OnTalked);
        this.ListenWhileEnabled<Animal.BefriendEvent>(_ => _isTalking = true);
        this.ListenWhileEnabled<Horse.InteractionEvent>(OnHorseInteraction);
        this.ListenWhileEnabled<Player.WalkingDirectionEvent>(OnWalkingDirection);
        this.ListenWhileEnabled<Player.WalkingToPositionEvent>(OnWalkingToPosition);
    }

    protected override void OnStep()
    {
        _aside = Math.Clamp(_aside + ((_isTalking ? Clock.Delta : -Clock.Delta) / _seconds), 0, 1);
        // Smooths both ends of the move: 0.25 gives 0.156 and 0.5 gives 0.5, which with the
        // defaults means 27.5 degrees and 0.9 of the distance.
        var eased = _aside * _aside * (3 - (2 * _aside));
        _camera.Offset = Vector3.Transform(_usualOffset, Turn.Yaw(_degrees * eased)) * float.Lerp(1, _nearer, eased);
    }

    /// <summary>
    /// Only somebody with character animations counts; anything else ends the view.
    /// </summary>
    private void OnTalked(Player.TalkedToNPCEvent talked) => _isTalking = talked.NPC.Get<CharacterAnims>() is not null;

    /// <summary>
    /// Any other kind of interaction ends the view.
    /// </summary>
    private void OnHorseInteraction(Horse.InteractionEvent raised) => _isTalking = raised.Type == Horse.InteractionEvent.EventType.Talk;

    private void OnWalkingDirection(Player.WalkingDirectionEvent walking) => _isTalking = false;

    private void OnWalkingToPosition(Player.WalkingToPositionEvent walking) => _isTalking = false;
}
