/*
 * Each accepted tap raises a hit count that is also the index of the stage to show, and starts a
 * routine that plays the effect and then changes the look. Once the count reaches the number of
 * stages, the routine takes the object off its grid, announces the removal and destroys it. Setup
 * must have given it a controller before, or taps do nothing.
 */
namespace Bramblemane.Game;

/// <summary>Debris that the player clears with one tap for each of its looks, and for good.</summary>
public sealed class NPCDebrisGridObject : NPCAgent
{
    /// <summary>The look changes under cover of the effect.</summary>
    private const float SecondsToChange = 0.1f;

    [Inject]
    private HomesteadManager _homesteadManager = null!;

    private int _hitCount;
    private bool _isActive;

    [Sibling]
    private GridObject _gridObject = null!;

    [Authored]
    private ParticleSystem? _particles;

    [Authored]
    [Required]
    private SceneObject[] _debrisStages = [];

    [Authored]
    private SoundEventHandle? _sfxHitEffect;

    public string? GridId { get; private set; }

    public GridController? GridController { get; private set; }

    public override bool CanNavigateTo => _homesteadManager.CanRemoveDebris;

    public override bool CanActivate => _homesteadManager.CanRemoveDebris;

    public override InteractionType InteractionType => InteractionType.Clear;

    public void Setup(string gridId, GridController controller) => (GridId, GridController) = (gridId, controller);

    public override void Activate()
    {
        // A tap during a running hit is dropped, so no stage is skipped.
        if (!_isActive && GridController is { HasSelectedGrid: true })
        {
            _isActive = true;
            _hitCount++;
            StartRoutine(CoHit());
        }
    }

    protected override void OnWake() => ShowStage();

    private void ShowStage()
    {
        for (var stage = 0; stage < _debrisStages.Length; stage++)
        {
            _debrisStages[stage].ActiveSelf = stage == _hitCount;
        }
    }

    private IEnumerator<Wait?> CoHit()
    {
        _particles?.Play();
        if (_sfxHitEffect is not null)
        {
            Sounds.PlayOnce(_sfxHitEffect.EventName);
        }

        yield return Wait.Seconds(SecondsToChange);
        ShowStage();
        // With three stages, hits one and two show stages 1 and 2. The third makes the count 3,
        // which matches no stage, so nothing is shown while the effect ends. The busy flag then
        // stays set, and no further tap counts.
        if (_hitCount < _debrisStages.Length)
        {
            yield return null;
            _isActive = false;
            yield break;
        }

        // Waits out the rest of the effect: 0.9 seconds of one that lasts 1, none without
        // particles.
        yield return Wait.Seconds(MathF.Max(0, (_particles?.Duration ?? 0) - SecondsToChange));
        // The player may have changed grids during the wait, so the id from Setup is used.
        GridController!.RemoveObjectFromGrid(_gridObject, fromSelectedGrid: false);
        EventManager<Homestead.Decorated>.Invoke(new(_gridObject, GridId!, Homestead.Decorated.Action.Removed));
        SceneObject.Destroy();
    }
}
