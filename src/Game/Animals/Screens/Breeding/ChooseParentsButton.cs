/*
 * Opens a list window and, once that window closes, takes over the horse picked there. The horse's
 * entry is turned into data and a display model, and the model is handed to the renderer that
 * draws it on the button. SelectedHorse is read from SelectedHorseData, so both are null until a
 * first horse has been chosen.
 */
namespace Bramblemane.Game;

/// <summary>Lets the player choose a parent, and shows the chosen horse.</summary>
public sealed class ChooseParentsButton : BreedingButton
{
    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    [Opens<BreedingHorseListWindow>]
    private WindowHandle _windowHandle = null!;

    [Authored]
    [Required]
    private LocalizationKey _windowHeader = null!;

    [Authored]
    [Required]
    private RTRawImageRenderer _rtHorse = null!;

    [Authored]
    [Required]
    private Label _nameText = null!;

    [Authored]
    private float _displayYaw = 125;

    private SceneObject? _selectedHorseObject;

    public HorseEntry? SelectedHorse => SelectedHorseData?.Entry;

    public HorseDataInstance? SelectedHorseData { get; private set; }

    public void Select()
    {
        var breeding = SceneObject.RequireInParents<BreedingParentsWindow>();
        var list = _uiManager.OpenWindow<BreedingHorseListWindow>(_windowHandle, window => window.Setup(_windowHeader.Text, breeding));
        list.OnWindowClosed += _ => Choose(list.HorseParent);
    }

    private void Choose(HorseEntry? horse)
    {
        // Closing the list with no horse keeps the earlier choice, and picking the same horse
        // again builds no second model.
        if (horse is null || horse == SelectedHorse)
        {
            return;
        }

        HideDefaultIcon();
        _nameText.Text = horse.Name;
        SelectedHorseData = _horseManager.GenerateHorseDataInstance(horse);
        // The old model has to go before the field is overwritten, because afterwards nothing here
        // refers to it. On the first choice there is none.
        _selectedHorseObject?.Destroy();
        _selectedHorseObject = _horseFactoryManager.CreateDisplayHorse(SelectedHorseData, Vector3.Zero, Turn.Yaw(_displayYaw), null);
        _rtHorse.SceneObject.ActiveSelf = true;
        _rtHorse.SetDisplayObject(_selectedHorseObject);
    }
}
