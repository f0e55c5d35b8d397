/*
 * Shows one companion and lets the player choose it, send it away, rename it or release it. Setup
 * builds the data instance and a summary, hands them to the base class, and picks the wording and
 * action of the right button by whether the companion is active. Both of those actions end by
 * closing all windows.
 */
namespace Bramblemane.Game;

/// <summary>The window of one of the player's companions.</summary>
public sealed class CollectionInfoWindowCompanion : CollectionInfoWindowBase
{
    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private CompanionFactoryManager _companionFactoryManager = null!;

    [Authored]
    [Required]
    private LocalizationKey _select = null!;

    [Authored]
    [Required]
    private LocalizationKey _deselect = null!;

    [Authored]
    [Required]
    private RarityTextBackground _rarityText = null!;

    private CompanionDataInstance _companion = null!;

    public void Setup(CompanionEntry companionEntry)
    {
        // Has to come before the shared Setup, which calls GenerateDisplayTemplate, and that reads
        // _companion.
        _companion = _companionManager.GenerateDataInstance(companionEntry);
        var summary = AnimalSummary.Of(_companion, User.Companions);
        Setup(summary, User.Companions.GetPersonality(companionEntry.Id));
        _rarityText.SetupRarity(_companion.Breed.CustomizationAsset!.Rarity);
        // Text and action hang on the same flag and must change together. A level without scene
        // information allows the button.
        SetupRightButton(
            (summary.IsActive ? _deselect : _select).Text,
            summary.IsActive ? SetInactiveCompanionButton : SetActiveCompanionButton,
            Level.SceneInformation is not { PlayerCompanionDisallowed: true });
        SetupDeleteButton(window => window.Setup(companionEntry), !summary.IsActive && !_companion.Breed.IsUndeletable);
    }

    public void RenameCompanionWindow() => Rename(name => User.Companions.SetName(_companion.Entry!, name));

    protected override SceneObject GenerateDisplayTemplate() => _companion.Breed.DisplayTemplate!.Instantiate();

    private void SetActiveCompanionButton()
    {
        // The companion is spawned only if the manager accepted the change; the windows close
        // either way.
        if (_companionManager.SetActive(_companion.Entry!))
        {
            _companionFactoryManager.SpawnActiveCompanion();
        }

        Windows.CloseAllWindows();
    }

    private void SetInactiveCompanionButton()
    {
        if (_companionManager.TryDeselectActiveCompanion())
        {
            // Null tells the listeners of both events that no companion is active now.
            EventManager<Companion.ChangedEvent>.Invoke(new(null));
            EventManager<Animal.ActiveChangedEvent>.Invoke(new(null));
        }

        Windows.CloseAllWindows();
    }
}
