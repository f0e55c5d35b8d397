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
        this.Inject();
        _companion = _companionManager.GenerateDataInstance(companionEntry);
        var summary = AnimalSummary.Of(_companion, User.Companions);
        Setup(summary, User.Companions.GetPersonality(companionEntry.Id));
        _rarityText.SetupRarity(_companion.Breed.CustomizationAsset!.Rarity);
        SetupRightButton(
            (summary.IsActive ? _deselect : _select).Text,
            summary.IsActive ? SendHome : TakeAlong,
            Level.SceneInformation is not { PlayerCompanionDisallowed: true });
        SetupDeleteButton(window => window.Setup(companionEntry), !summary.IsActive && !_companion.Breed.IsUndeletable);
    }

    protected override SceneObject GenerateDisplayTemplate() => _companion.Breed.DisplayTemplate!.Instantiate();

    protected override void SetName(string name) => User.Companions.SetName(_companion.Entry!, name);

    private void TakeAlong()
    {
        if (_companionManager.SetActive(_companion.Entry!))
        {
            _companionFactoryManager.SpawnActiveCompanion();
        }

        Windows.CloseAllWindows();
    }

    private void SendHome()
    {
        if (_companionManager.TryDeselectActiveCompanion())
        {
            EventManager<Companion.ChangedEvent>.Invoke(new(null));
            EventManager<Animal.ActiveChangedEvent>.Invoke(new(null));
        }

        Windows.CloseAllWindows();
    }
}
