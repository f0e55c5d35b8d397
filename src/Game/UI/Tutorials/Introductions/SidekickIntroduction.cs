/*
 * Tweens a copy of the companion from its start to its landing spot when the component starts,
 * then switches on the particles. Disabling the component creates the real sidekick through the
 * manager, whether or not the fall is over.
 */
namespace Bramblemane.Game;

/// <summary>Lets a figure of the sidekick come down from above. Switching it off brings the real one.</summary>
public sealed class SidekickIntroduction : Component
{
    [Authored]
    [Required]
    private Template _companionObjectTemplate = null!;

    [Authored]
    [Required]
    private Transform _companionStartPos = null!;

    [Authored]
    [Required]
    private Transform _companionLandingSpot = null!;

    [Authored]
    private Ease _companionEase = Ease.OutCubic;

    [Authored]
    private float _companionFallDuration = 3;

    /// <summary>Switched on when the figure has arrived.</summary>
    [Authored]
    [Required]
    private SceneObject _particleSystemObject = null!;

    [Inject]
    private SidekickManager _sidekickManager = null!;

    private readonly Injected<SceneManager> _sceneManager = new();

    /// <summary>
    /// The landing position is read once, here, so moving the spot during the fall does not change
    /// the goal.
    /// </summary>
    protected override void OnStart() => _companionObjectTemplate.Instantiate(_companionStartPos).Transform
        .TweenPosition(_companionLandingSpot.Position, _companionFallDuration)
        .Eased(_companionEase)
        .OnComplete(() => _particleSystemObject.ActiveSelf = true);

    protected override void OnDisable()
    {
        // Disabling also happens when a scene is torn down; no sidekick is created then, nor
        // without a valid level or a scene manager.
        if (GameLevel.IsValid && _sceneManager.Get is { IsUnloading: false })
        {
            _sidekickManager.InstantiateSidekick(startHidden: false);
        }
    }
}
