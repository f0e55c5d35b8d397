namespace Bramblemane.Game;

/// <summary>Shows once how an accessory is dragged onto a horse, and at a later visit once how it is dragged off.</summary>
[OnRectangle]
public sealed class TackLesson : Component
{
    private const int OntoHorse = 0;
    private const int OffHorse = 1;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Authored]
    [Required]
    private DragAccessoryHelper _preview = null!;

    [Authored]
    [Required]
    private Template _draggingTutorialTemplate = null!;

    [Authored]
    [Required]
    private StorageParameterBool _hasSeenTutorial = null!;

    [Authored]
    [Required]
    private StorageParameterBool _hasSeenSecondTutorial = null!;

    /// <summary>None while the lesson shows how to put something on.</summary>
    private AssetDBEntryAsset? _toTakeOff;

    /// <summary>The hand, while a lesson runs.</summary>
    public TutorialAnimalCustomization? Hint { get; private set; }

    private StorageParametersManager Storage => _storageParametersManager;

    public void Begin(List<TackCell> cells, Tag[] places, Func<Tag, AssetDBEntryAsset?> wornAt, bool wasEverDressed)
    {
        if (Storage.GetValueOrDefault(_hasSeenSecondTutorial))
        {
            return;
        }

        if (!wasEverDressed)
        {
            if (!Storage.GetValueOrDefault(_hasSeenTutorial)
                && cells.Find(cell => cell.IsFree) is { } unworn
                && _preview.GetClosesAvailableCategory(unworn.Item, Vector2.Zero) is { } free)
            {
                StartRoutine(CoShow(unworn, free, OntoHorse));
            }
        }
        else if (cells.Exists(cell => cell.IsFree)
            && Array.Find(places, place => wornAt(place) is not null) is { } taken
            && cells.Find(cell => cell.Item == wornAt(taken)) is { } worn)
        {
            StartRoutine(CoShow(worn, taken, OffHorse));
        }
    }

    protected override void OnEnable() => this.ListenWhileEnabled<Animal.ChangedCustomizationEvent>(OnTackChanged);

    /// <summary>There are other ways to take tack off than the one that is shown.</summary>
    private void OnTackChanged(Animal.ChangedCustomizationEvent changed)
    {
        if (changed.Type == Animal.ChangedCustomizationEvent.ChangeType.Removed && changed.Item == _toTakeOff)
        {
            Finish();
        }
    }

    private IEnumerator<Wait?> CoShow(TackCell cell, Tag place, int phase)
    {
        _preview.Require<CustomizationHorseRotator>().SetRotationByTag(place, smoothing: false);

        // The preview's camera finds its frame in the step after the page is laid out.
        yield return null;
        yield return null;
        _preview.Require<PlayerFrameRotator>().Enabled = false;
        _toTakeOff = phase == OffHorse ? cell.Item : null;
        Hint = _draggingTutorialTemplate.Instantiate(Transform).Require<TutorialAnimalCustomization>();
        Hint.Setup(_preview.Transform, cell.Item, _preview.ViewportPointOf(place), cell.Transform, _preview.TouchPositionOnHorse, Finish, phase);
    }

    private void Finish()
    {
        _preview.Require<PlayerFrameRotator>().Enabled = true;
        Storage.SetValue(_toTakeOff is null ? _hasSeenTutorial : _hasSeenSecondTutorial, true);
        Hint?.SceneObject.Destroy();
        (Hint, _toTakeOff) = (null, null);
    }
}
