namespace Bramblemane.Game;

/// <summary>The book of everything that is the player's own, one tab for each screen. It opens where it was left.</summary>
public sealed class GameMenuWindow : Window
{
    /// <summary>Holds the content of the tab that is shown.</summary>
    [Required]
    [Authored]
    private Transform _container = null!;

    [Required]
    [Authored]
    private StorageParameterInt _defaultStateStorageParameter = null!;

    [Required]
    [Authored]
    private MenuState[] _states = [];

    [Inject]
    private StorageParametersManager? _storageParametersManager;

    [Inject]
    private UserManager? _userManager;

    private MenuState? _currentState;

    public enum MenuStates
    {
        Undefined,
        Settings,
        Harmony,
        Collections,
        Inventory,
        HorseCustomization,
        Clothes,
        Quests,
        Multiplayer,
    }

    /// <summary>The tab with which the opener wants the menu to begin.</summary>
    public MenuStates OverrideStartingState { get; set; }

    /// <summary>What the current tab shows.</summary>
    public SceneObject? Content { get; private set; }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _states = [.. _states.OrderBy(state => state.Place)];
        foreach (var state in _states)
        {
            state.Toggle.Transform.SiblingIndex = _states.Length - 1;
            state.Toggle.OnValueChanged += OnToggleChanged;
        }

        SetState(ChooseStartingState());
        OverrideStartingState = MenuStates.Undefined;
    }

    public void SetState(MenuStates state)
    {
        if (_currentState?.State == state)
        {
            return;
        }

        CloseContent();
        _currentState = Array.Find(_states, candidate => candidate.State == state);
        if (_currentState is not { Handle.Template: { } template })
        {
            return;
        }

        foreach (var tab in _states)
        {
            tab.Toggle.IsOn = tab == _currentState;
        }

        Content = template.Instantiate(_container);
        Content.Name = template.Name;
        Content.Get<Window>()?.Initialize();
        _storageParametersManager?.SetValue(_defaultStateStorageParameter, (int)state);
    }

    public void OnToggleChanged(UIToggleButton toggle)
    {
        if (Array.Find(_states, state => state.Toggle == toggle) is { } chosen)
        {
            SetState(chosen.State);
        }
    }

    protected override IEnumerator<Wait?> OnClose()
    {
        CloseContent();
        yield break;
    }

    /// <summary>What is a window elsewhere, such as the settings, finishes its work here as well.</summary>
    private void CloseContent()
    {
        Content?.Get<Window>()?.CloseSilently();
        Content?.Destroy();
        Content = null;
    }

    /// <summary>When the menu does not have the tab that is asked for, the next choice counts.</summary>
    private MenuStates ChooseStartingState()
    {
        var news = _userManager?.LocalUser is { IsLoaded: true, Quests2.HasUnseenRecentlyChanged: true } ? MenuStates.Quests : MenuStates.Undefined;
        var last = (MenuStates)(_storageParametersManager?.GetValueOrDefault(_defaultStateStorageParameter) ?? 0);
        MenuStates[] wishes = [OverrideStartingState, news, last];
        return wishes.FirstOrDefault(wish => Array.Exists(_states, tab => tab.State == wish), _states[0].State);
    }

    /// <summary>One tab.</summary>
    public sealed class MenuState
    {
        public MenuStates State;

        /// <summary>Tabs stand in the row by this number, whichever file added them.</summary>
        public int Place;

        [Required]
        public HUDHandle Handle = null!;

        [Required]
        public UIToggleButton Toggle = null!;
    }
}
