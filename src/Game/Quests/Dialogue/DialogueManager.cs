namespace Bramblemane.Game;

/// <summary>Lets people speak and the player answer, and asks the game's own questions.</summary>
public sealed partial class DialogueManager : Component
{
    /// <summary>Seconds for which taps are ignored after something new to read has appeared.</summary>
    [Authored]
    public float ClickCooldown { get; private set; } = 0.25f;

    [Required]
    [Authored]
    [Opens<QuestionWindow>]
    private WindowHandle? _question;

    [Required]
    [Authored]
    [Opens<LoadingSpinnerWindow>]
    private WindowHandle? _loadingSpinner;

    [Required]
    [Authored]
    private NpcInteractionIconAssetMap? _interactionIconAssetMap;

    [Required]
    [Authored]
    [Opens<IAPBuyWindowCurrency>]
    private WindowHandle _buyCurrencyWindow = null!;

    /// <summary>In the world a question stands at the foot of the screen; over a window it stands in the middle.</summary>
    [Authored]
    [Opens<QuestionWindow>]
    private WindowHandle? _questionOverWindow;

    /// <summary>Where friends are met.</summary>
    [Authored]
    [Opens<GameMenuWindow>]
    private WindowHandle? _openMultiplayerWindow;

    [Inject]
    private UIManager _uiManager = null!;

    private WindowHandle QuestionHandle => (_uiManager.NumWindowsOpen > 0 ? _questionOverWindow : null) ?? _question!;

    /// <summary>Shows something to read with one button; <paramref name="onClose"/> runs however it is closed.</summary>
    public void ShowInformation(string title, string content, string button, Action? onClose, bool showBackground)
    {
        var window = _uiManager.OpenWindow<QuestionWindow>(QuestionHandle, window =>
        {
            window.CanCloseWithBackButton = true;
            window.ShowBackground = showBackground;
            window.Setup(title, content, redButton: null, greenButton: null, button);
        });
        window?.OnWindowClosed += _ => onClose?.Invoke();
    }

    /// <summary>Closed with the back key, the question stays without an answer.</summary>
    public void AskQuestion(
        string title,
        string content,
        string redButton,
        string greenButton,
        Action? onRedButton,
        Action? onGreenButton,
        bool closeOnBackButton)
    {
        var window = _uiManager.OpenWindow<QuestionWindow>(QuestionHandle, window =>
        {
            window.CanCloseWithBackButton = closeOnBackButton;
            window.Setup(title, content, redButton, greenButton, normalButton: null);
            window.IgnoreClicksFor(ClickCooldown);
        });
        window?.OnWindowClosed += _ =>
        {
            if (window.SelectedRed)
            {
                onRedButton?.Invoke();
            }
            else if (window.SelectedGreen)
            {
                onGreenButton?.Invoke();
            }
        };
    }

    /// <summary>The caller closes it when the wait is over.</summary>
    public LoadingSpinnerWindow? ShowLoadingSpinner() => _uiManager.OpenWindow<LoadingSpinnerWindow>(_loadingSpinner!);

    /// <summary>Offers the smallest pack that makes up what the player lacks of a price; none when nothing is lacking or sold.</summary>
    public IAPBuyWindowCurrency? OpenCheapestCurrencyPackageWindow(CurrencyType type, int price)
    {
        if (Core.Get<IAPManager>() is not { IsAvailable: true } store)
        {
            return null;
        }

        if (type == CurrencyType.None)
        {
            Log.E("Invalid type", type);
        }

        var balances = Core.Require<UserManager>().LocalUser.Currency;
        var lacking = price - (type == CurrencyType.Hard ? balances.Hard : type == CurrencyType.Soft ? balances.Soft : balances.Event);
        return lacking > 0 && (store.GetSmallestCurrencyPackage(type, lacking) ?? store.GetBiggestCurrencyPackage(type)) is { } pack
            ? _uiManager.OpenWindow<IAPBuyWindowCurrency>(_buyCurrencyWindow, window => window.Setup(pack))
            : null;
    }

    public void OpenMultiplayerWindow()
    {
        if (_openMultiplayerWindow is not null)
        {
            _uiManager.OpenWindow<GameMenuWindow>(_openMultiplayerWindow, menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Multiplayer);
        }
    }

    public Sprite? GetNPCInteractionIcon(NPCInteractionType type) => _interactionIconAssetMap!.GetByType(type);
}
