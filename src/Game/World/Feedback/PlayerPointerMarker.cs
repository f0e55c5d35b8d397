/*
 * Keeps one marker for the component's whole life and moves it as walking events arrive. Walks to
 * a point or in a direction show it at rest, and walks to an NPC add the pulse. A stop event hides
 * it, and so does a step in which the player is found standing still.
 */
namespace Bramblemane.Game;

/// <summary>Marks the place on the ground that the player walks to; people and things are marked with a pulse.</summary>
public sealed class PlayerPointerMarker : Component
{
    private static readonly Vector3 AboveGround = new(0, 0.1f, 0);

    private SceneObject _marker = null!;
    private Tween _pulse = null!;
    private PlayerController? _controller;

    [Required]
    [Authored]
    private Template _templatePointerPosition = null!;

    protected override void OnStart()
    {
        _controller = Get<PlayerController>();
        _marker = _templatePointerPosition.Instantiate();
        // Two runs with a yoyo go to scale 2 and back, so the marker ends at the size it began
        // with. The tween is built once, paused, and reused.
        _pulse = _marker.Transform.TweenScale(2, 0.2f).Eased(Ease.InOutCubic).Repeated(2, LoopKind.Yoyo).Paused();
        // Needs both the marker and the pulse, as do the handlers, so these are made before
        // anything is hidden or listened to.
        Hide();
        this.Listen<Player.WalkingDirectionEvent>(OnWalkingDirection);
        this.Listen<Player.WalkingToPositionEvent>(OnWalkingToPosition);
        this.Listen<Player.WalkingToNPCEvent>(OnWalkingToNPC);
        this.Listen<Player.StoppedEvent>(OnStopped);
    }

    protected override void OnStep()
    {
        // A player who has arrived has not been stopped.
        if (_marker.ActiveSelf && _controller is { IsStandingStill: true })
        {
            Hide();
        }
    }

    protected override void OnDestroy() => _marker.OrNone()?.Destroy();

    private void OnWalkingDirection(Player.WalkingDirectionEvent walking)
    {
        // Without a point the marker is left as it was.
        if (walking.HavePsuedoPoint)
        {
            ShowAt(walking.PsuedoPoint);
        }
    }

    private void OnWalkingToPosition(Player.WalkingToPositionEvent walking) => ShowAt(walking.Point);

    private void OnWalkingToNPC(Player.WalkingToNPCEvent walking)
    {
        // An NPC with a set interaction spot is marked there, where the player will stand, and any
        // other at its own position.
        ShowAt(NPCAgentUtils.PlacedInteractionOf(walking.NPC)?.InteractionPosition ?? walking.NPC.Transform.Position);
        // Must follow ShowAt, whose rewind would otherwise undo the start of the pulse.
        _pulse.Play();
    }

    private void OnStopped(Player.StoppedEvent stopped) => Hide();

    private void ShowAt(Vector3 point)
    {
        _marker.ActiveSelf = true;
        _marker.Transform.Position = point + AboveGround;
        // A pulse cut short by Hide or by a new target leaves the marker at an in-between size;
        // rewinding restores the size it started from.
        _pulse.Rewind();
    }

    private void Hide()
    {
        _pulse.Pause();
        _marker.ActiveSelf = false;
    }
}
