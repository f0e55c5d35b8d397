/*
 * Fills an animal's window with its texts, badges and a model for the render view, and wires the
 * buttons and the renaming. A subclass stores its own data first and then calls Setup, because
 * Setup calls back into GenerateDisplayTemplate, which reads that data. Afterwards the subclass
 * asks for the buttons it wants through the helpers that end in Offer. Renaming and deleting open
 * a further window, and its result is read when that window closes.
 */
namespace Bramblemane.Game;

/// <summary>Shows one of the player's animals from all sides, and offers what can be done with it.</summary>
public abstract class CollectionInfoWindowBase : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Authored]
    [Required]
    private Label _windowHeader = null!;

    [Authored]
    [Required]
    private Label _windowTitle = null!;

    [Authored]
    [Required]
    private Label _windowBody = null!;

    [Authored]
    [Required]
    private Label _personalityText = null!;

    [Authored]
    [Required]
    private Label _skillText = null!;

    [Authored]
    [Required]
    private AnimalBadges _badges = null!;

    [Authored]
    [Required]
    private Button _rightButton = null!;

    [Authored]
    [Required]
    private Button _leftButton = null!;

    [Authored]
    [Required]
    private Button _deleteButton = null!;

    [Authored]
    [Required]
    private Button _renameButton = null!;

    [Authored]
    [Required]
    private RTRawImageRenderer _rtRenderer = null!;

    [Authored]
    private float _displayYaw = 125;

    [Authored]
    [Required]
    private Dictionary<PersonalityType, LocalizationKey> _personalities = [];

    /// <summary>Has a place for the personality.</summary>
    [Authored]
    [Required]
    private LocalizationKey _personalityKey = null!;

    [Authored]
    [Required]
    [Opens<DeleteAnimalWindow>]
    private WindowHandle _deleteWindowHandle = null!;

    [Authored]
    [Required]
    [Opens<NamingWindow>]
    private WindowHandle _handleNamingWindow = null!;

    /// <summary>
    /// Null until the first Setup. The window owns the model: a later Setup destroys the old one
    /// before it builds the next, so that two do not pile up in the scene.
    /// </summary>
    private SceneObject? _displayInstance;

    protected User User => _userManager.LocalUser;

    protected UIManager Windows => _uiManager;

    protected GameLevel Level => _gameLevel;

    public override void Initialize() => CanCloseWithBackButton = true;

    public void SetRendererVisible(bool isVisible) => _displayInstance?.ActiveSelf = isVisible;

    protected abstract SceneObject GenerateDisplayTemplate();

    /// <summary>
    /// The name is read when the naming window closes, not when it opens. The assignment inside the
    /// call puts the same string into the header and into setName, so this window shows the new
    /// name without another Setup.
    /// </summary>
    protected void Rename(Action<string> setName)
    {
        var naming = Windows.OpenWindow<NamingWindow>(_handleNamingWindow, window => window.CloseButtonVisibility(true));
        naming.OnWindowClosed += _ =>
        {
            // A change of area closes every window from the bottom up, and that is no choice of a name.
            if (!naming.DidPressBack && !HasClosed)
            {
                setName(_windowHeader.Text = naming.FullNameWithoutSpace);
            }
        };
    }

    protected void Setup(AnimalSummary animal, PersonalityType personality)
    {
        _windowHeader.Text = animal.Name;
        _windowTitle.Text = animal.Breed.HumanName;
        _windowBody.Text = animal.Breed.HumanDescription;
        // At friendship 0 the personality stays hidden, and the dictionary is not read. From 1
        // upwards it must hold an entry for the personality, or the lookup throws.
        _personalityText.ShowText(animal.FriendshipLevel > 0 ? _personalityKey.Format(_personalities[personality].Text) : "");
        // A skill without an icon counts as no skill here, and its name is left out.
        _skillText.ShowText(animal.Skill.Icon is null ? "" : animal.Skill.LocalizedName);
        _badges.Show(animal);
        _renameButton.Interactable = animal.Breed.IsRenamable;

        _displayInstance?.Destroy();
        _displayInstance = GenerateDisplayTemplate();
        _displayInstance.Transform.Rotation = Turn.Yaw(_displayYaw);
        _rtRenderer.SetDisplayObject(_displayInstance);
    }

    protected void SetupRightButton(string text, Action onClick, bool isAllowed = true) => Offer(_rightButton, text, onClick, isAllowed);

    protected void SetupLeftButton(string text, Action onClick) => Offer(_leftButton, text, onClick, isAllowed: true);

    protected void SetupDeleteButton(Action<DeleteAnimalWindow> setup, bool isAllowed) => Offer(_deleteButton, null, () => Delete(setup), isAllowed);

    /// <summary>
    /// Shows the button even when it is not allowed, but then it cannot be pressed. Clearing
    /// Clicked first keeps a second Setup from leaving the old action in place beside the new one.
    /// A null text leaves the button's label as it is.
    /// </summary>
    private static void Offer(Button button, string? text, Action onClick, bool isAllowed)
    {
        button.SceneObject.ActiveSelf = true;
        button.Interactable = isAllowed;
        button.Clicked.Clear();
        button.Clicked.Add(_ => onClick());
        if (text is not null)
        {
            button.SceneObject.RequireInChildren<Label>().Text = text;
        }
    }

    private void Delete(Action<DeleteAnimalWindow> setup)
    {
        var question = Windows.OpenWindow(_deleteWindowHandle, setup);
        // This window has nothing left to show once the animal is gone, so it closes as well; if
        // the question is closed without a release, it stays open.
        question.OnWindowClosed += _ =>
        {
            if (question.HasReleased)
            {
                Close();
            }
        };
    }
}
