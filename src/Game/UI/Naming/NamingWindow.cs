namespace Bramblemane.Game;

/// <summary>
/// Lets the player put a name together on drums. Names are never typed, so none can offend. Its opener reads the name
/// when it closes.
/// </summary>
public sealed class NamingWindow : Window
{
    [Required]
    [Authored]
    private TextSpinArea _rollFirstName = null!;

    [Required]
    [Authored]
    private TextSpinArea _rollLastName = null!;

    [Required]
    [Authored]
    private TextSpinArea _rollLastName2 = null!;

    [Required]
    [Authored]
    private SceneObject _background = null!;

    [Required]
    [Authored]
    private SceneObject _closeButton = null!;

    [Required]
    [Authored]
    [Opens<NamingWindowConfirmation>]
    private WindowHandle _confirmationWindow = null!;

    [Authored]
    private WindowState _initWindowState;

    [Authored]
    private bool _showCloseButton;

    [Inject]
    private UIManager _uiManager = null!;

    private bool _hasChoice;

    public enum WindowState
    {
        PersonName,
        HorseName,
    }

    public string FirstName => _rollFirstName.Current;

    public string LastName1 => _rollLastName.Current;

    public string LastName2 => _rollLastName2.Current;

    /// <summary>People have two parts to their surname, animals one.</summary>
    public string LastName => _initWindowState == WindowState.PersonName ? LastName1 + LastName2 : LastName1;

    public string FullName => $"{FirstName} {LastName}";

    public string FullNameWithoutSpace => FirstName + LastName;

    public bool DidPressBack { get; private set; }

    /// <summary>What each drum stands on. Set before the opening it spares the player another name by chance.</summary>
    public IReadOnlyList<int> Choice
    {
        get => [.. Rolls.Select(roll => roll.ByIndex)];
        set
        {
            _hasChoice = true;
            foreach (var (roll, index) in Rolls.Zip(value))
            {
                roll.ByIndex = index;
            }
        }
    }

    private IEnumerable<TextSpinArea> Rolls => _initWindowState == WindowState.PersonName
        ? [_rollFirstName, _rollLastName, _rollLastName2!]
        : [_rollFirstName, _rollLastName!];

    public override void Initialize()
    {
        CloseButtonVisibility(_showCloseButton);
        _background.Transform.BounceIn();
        if (_initWindowState == WindowState.PersonName)
        {
            var names = PlayerNames.Get();
            _rollFirstName.Texts = names.SortedFirstNames;
            _rollLastName.Texts = names.LastNames1;
            _rollLastName2.Texts = names.LastNames2;
        }
        else
        {
            var names = HorseNames.Get();
            _rollFirstName.Texts = names.Horse1;
            _rollLastName.Texts = names.Horse2;
        }

        _rollLastName2.SceneObject.ActiveSelf = _initWindowState == WindowState.PersonName;
        if (!_hasChoice)
        {
            Roll(animate: false);
        }
    }

    /// <summary>Says whether the player may leave without choosing; it counts whether it is said before or after the opening.</summary>
    public void CloseButtonVisibility(bool value)
    {
        _showCloseButton = value;
        CanCloseWithBackButtonAction = value ? Back : null;
        _closeButton.ActiveSelf = value;
    }

    public void RandomizeName() => Roll(animate: true);

    public void OnSelectName() => _uiManager.OpenWindow<NamingWindowConfirmation>(_confirmationWindow, confirmation =>
    {
        confirmation.Setup(FullName);
        confirmation.OnWindowClosed += _ =>
        {
            if (confirmation.Confirmed)
            {
                Close();
            }
        };
    });

    public void Back()
    {
        DidPressBack = true;
        Close();
    }

    private void Roll(bool animate)
    {
        foreach (var roll in Rolls)
        {
            roll.ByRandomIndex(animate);
        }
    }
}
