using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>
/// Something placed that the player uses, maybe from one certain spot and in a pose, as a bench. Kinds of it change their
/// look a moment later; none of that is saved.
/// </summary>
public class NPCPlaceableInteraction : NPCAgent
{
    [Inject]
    private GameLevel _gameLevel = null!;

    /// <summary>The player, while held in the pose.</summary>
    private Player? _held;

    /// <summary>Without one, any side will do.</summary>
    [Authored]
    private Transform? _playerPositionDuringAnimation;

    [Authored]
    private AnimatorAnimationAsset? _interactionAnimation;

    /// <summary>Seconds until the look changes.</summary>
    [Authored]
    private float _activationDelay;

    /// <summary>The animation is for a rider, not for somebody on foot.</summary>
    [Authored]
    private bool _horseAnimation;

    [Authored]
    private float _interactionRange = 1;

    [Authored]
    private bool _horizontalRangeCheckOnly = true;

    public bool CanInteract { get; private set; } = true;

    public bool HasSetInteractionPositon => _playerPositionDuringAnimation is not null;

    public Vector3 InteractionPosition => (_playerPositionDuringAnimation ?? Transform).Position;

    public override InteractionType InteractionType => InteractionType.Interact;

    public bool InRangeToInteract(SceneObject other)
    {
        var way = InteractionPosition - other.Transform.Position;
        return (_horizontalRangeCheckOnly ? way.Flattened() : way).Length() < _interactionRange;
    }

    public override void Activate()
    {
        if (!CanInteract)
        {
            return;
        }

        CanInteract = false;
        if (_interactionAnimation is { } animation && _gameLevel.Player is { } player && player.Horse.IsMounted == _horseAnimation)
        {
            Hold(player, animation);
        }

        StartRoutine(CoActivateLater());
    }

    public void StopLoopingAnimation()
    {
        var player = _held.OrNone();
        _held = null;
        player?.Animator.StopLooping();
        player?.Controller.MoverEnabled = true;
    }

    protected virtual void DelayedActivation() => CanInteract = true;

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Player.WalkingDirectionEvent>(_ => StopLoopingAnimation());
        this.ListenWhileEnabled<Player.ChangedMountEvent>(_ => StopLoopingAnimation());
    }

    protected override void OnDisable() => StopLoopingAnimation();

    private static bool IsWorldPressed() => Devices.WentDown(MouseButton.Left) && !UIRaycastUtils.IsBlockedByUI(new Vector3(Devices.MousePosition, 0));

    private void Hold(Player player, AnimatorAnimationAsset animation)
    {
        _held = player;
        player.Controller.MoverEnabled = false;
        if (_playerPositionDuringAnimation is { } spot)
        {
            (player.Horse.MountedHorse?.Transform ?? player.Transform).SetPose(spot.Position, spot.Rotation);
        }

        player.Animator.PlayAnimation(animation);
        StartRoutine(CoWatchAnimation(animation.Type == AnimationType.OneShot));
    }

    /// <summary>
    /// Players who walk by clicking send no steering input, so a press on the world ends a lasting pose as well.
    /// </summary>
    private IEnumerator<Wait?> CoWatchAnimation(bool isOneShot)
    {
        yield return null;
        yield return Wait.Until(() => _held is null || (isOneShot ? !_held.Animator.IsInOneShot : IsWorldPressed()));
        StopLoopingAnimation();
    }

    private IEnumerator<Wait?> CoActivateLater()
    {
        yield return Wait.Seconds(_activationDelay);
        DelayedActivation();
    }
}
