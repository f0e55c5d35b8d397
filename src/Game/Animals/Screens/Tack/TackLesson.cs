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
        else if (Array.Find(places, place => wornAt(place) is not null) is { } taken && cells.Find(cell => cell.Item == wornAt(taken)) is { } worn)
        {
            StartRoutine(CoShow(worn, taken, OffHorse));
        }
    }

    private IEnumerator<Wait?> CoShow(TackCell cell, Tag place, int phase)
    {
        _preview.Require<CustomizationHorseRotator>().SetRotationByTag(place, smoothing: false);

        // The preview's camera finds its frame in the step after the page is laid out.
        yield return null;
        yield return null;
        var rotator = _preview.Require<PlayerFrameRotator>();
        rotator.Enabled = false;
        Hint = _draggingTutorialTemplate.Instantiate(Transform).Require<TutorialAnimalCustomization>();
        Hint.Setup(_preview.Transform, cell.Item, _preview.ViewportPointOf(place), cell.Transform, _preview.TouchPositionOnHorse, Finish, phase);

        void Finish()
        {
            rotator.Enabled = true;
            Storage.SetValue(phase == OffHorse ? _hasSeenSecondTutorial : _hasSeenTutorial, true);
            Hint?.SceneObject.Destroy();
            Hint = null;
        }
    }
}
