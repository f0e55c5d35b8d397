namespace Bramblemane.Game;

/// <summary>
/// Opens the windows and HUDs of a scene and keeps them in two stacks. What a new one covers is hidden, and shown again
/// when it closes; hides and shows are counted, so that a window, a map and a cut-scene may cover the same thing at once.
/// </summary>
public sealed class UIManager : Component, IInjectable
{
    private const int LowestWindowOrder = 2;
    private const float SecondsForLastClick = 0.5f;

    private readonly Injected<LevelMapManager> _levelMapManager = new();
    private readonly Injected<CutsceneManager> _cutsceneManager = new();
    private readonly Injected<SceneManager> _sceneManager = new();
    private readonly Injected<InputManager> _inputManager = new();
    private readonly List<WindowInfo> _windowStack = [];
    private readonly List<HUDInfo> _hudStack = [];
    private double _freeSince = double.NegativeInfinity;

    /// <summary>True while no window, map or cut-scene is open.</summary>
    public bool IsScreenFree { get; private set; } = true;

    /// <summary>For a moment after that, in which a click was still meant for the last line or button.</summary>
    public bool HasJustBeenFreed => IsScreenFree && Clock.UnscaledTime - _freeSince < SecondsForLastClick;

    public int NumWindowsOpen => _windowStack.Count;

    /// <summary>The open windows from the bottom, as reports of errors tell them.</summary>
    public string DebugVisibleWindows { get; private set; } = "";

    public string DebugVisibleHUDs { get; private set; } = "";

    public void OnBindComplete()
    {
        this.Listen<Scenes.ChangedEvent>(OnScenesChangedEvent);
        this.Listen<Scenes.OverworldMapChangedEvent>(OnOverworldMapChangedEvent);
        this.Listen<Cutscenes.CutsceneChangedEvent>(OnCutsceneChangedEvent);
        this.Listen<UI.WindowChangedEvent>(OnWindowChangedEvent);
        this.Listen<LevelMap.LevelMapEvent>(OnLevelMapEvent);
    }

    /// <summary>
    /// Opens a new window; <paramref name="setup"/> tells it what to show. None comes of a handle whose template is no window.
    /// </summary>
    public Window? OpenWindow(WindowHandle windowHandle, Action<Window>? setup = null)
    {
        if (windowHandle.Template?.Pattern.Get<Window>() is null)
        {
            Log.E("[UIManager] There is no window to open for", windowHandle.Name);
            return null;
        }

        HideForWindow(windowHandle);
        var window = Make(windowHandle.Template).Require<Window>();
        Push(window, windowHandle, setup);
        AnalyticsHelper.Event(AnalyticsConstants.Events.Window.Open, (AnalyticsConstants.Keys.Id, windowHandle.Name));
        AnnounceOpened(window, windowHandle);
        return window;
    }

    /// <summary>Throws when the handle names another kind of window; mark its field with <see cref="OpensAttribute{T}"/> to learn that earlier.</summary>
    public T OpenWindow<T>(WindowHandle windowHandle, Action<T>? setup = null)
        where T : Window => windowHandle.Template?.Pattern.Get<Window>() is T
        ? (T)OpenWindow(windowHandle, window => setup?.Invoke((T)window))!
        : throw new InvalidOperationException($"{windowHandle.Name} is no {typeof(T).Name}.");

    /// <summary>A routine that yields the answer goes on when the window has closed.</summary>
    public YieldWindow<T> OpenWindowAsync<T>(WindowHandle windowHandle, Action<T>? setup = null)
        where T : Window => new(OpenWindow(windowHandle, setup));

    /// <summary>Adds a window to the stack again that has raised its close event but was not destroyed.</summary>
    public void OpenInstantiatedWindow(Window window, WindowHandle windowHandle, Action<Window>? setup = null)
    {
        HideForWindow(windowHandle);
        Push(window, windowHandle, setup);
        AnnounceOpened(window, windowHandle);
    }

    public void OpenInstantiatedWindow(WindowHandle windowHandle, Action<Window>? setup = null)
    {
        if (GetWindow(windowHandle) is { } window)
        {
            OpenInstantiatedWindow(window, windowHandle, setup);
        }
    }

    public bool IsWindowOpen(WindowHandle windowHandle) => GetWindow(windowHandle) is not null;

    public bool IsOnTop(Window window) => _windowStack is [.., var top] && top.Window == window;

    /// <summary>The lowest open window of that kind.</summary>
    public Window? GetWindow(WindowHandle windowHandle) => _windowStack.Find(info => info.WindowHandle == windowHandle)?.Window;

    /// <summary>Closes them from the bottom up, also those that refuse.</summary>
    public void CloseAllWindows()
    {
        foreach (var info in _windowStack.ToArray())
        {
            info.Window.Close();
        }

        foreach (var info in _windowStack.ToArray())
        {
            info.Window.CloseForGood();
        }
    }

    public void HideAllWindows() => _windowStack.ForEach(info => info.Hide());

    public void ShowAllWindows() => _windowStack.ForEach(info => info.Show());

    public void OpenHUD(HUDHandle hudHandle, HUD.State state)
    {
        if (hudHandle.Template?.Pattern.Get<HUD>() is null)
        {
            Log.E("[UIManager] There is no HUD to open for", hudHandle.Name);
            return;
        }

        if (!hudHandle.KeepHUDSVisible)
        {
            HideAllHUDs(instantTransition: true);
        }

        var info = new HUDInfo(hudHandle, Make(hudHandle.Template).Require<HUD>());
        _hudStack.Add(info);
        ReportHUDs();
        info.HUD.Initialize();
        info.HUD.SetState(state, forceState: true);
        info.Show();
    }

    public void CloseHUD(HUDHandle hudHandle)
    {
        var index = _hudStack.FindIndex(info => info.HUDHandle == hudHandle);
        if (index < 0)
        {
            return;
        }

        _hudStack[index].HUD.OrNone()?.SceneObject.Destroy();
        _hudStack.RemoveAt(index);
        ReportHUDs();
        if (!hudHandle.KeepHUDSVisible)
        {
            _hudStack[..index].ForEach(info => info.Show());
        }
    }

    public void CloseAllHUDs()
    {
        while (_hudStack.Count > 0)
        {
            CloseHUD(_hudStack[0].HUDHandle);
        }
    }

    public void HideAllHUDs(bool instantTransition) => _hudStack.ForEach(info => info.Hide(instantTransition));

    public void ShowAllHUDs() => _hudStack.ForEach(info => info.Show());

    public bool IsHudOpen(HUDHandle hudHandle) => GetHUD(hudHandle) is not null;

    /// <summary>The lowest open HUD of that kind.</summary>
    public HUD? GetHUD(HUDHandle hudHandle) => _hudStack.Find(info => info.HUDHandle == hudHandle)?.HUD;

    public bool IsAnyHudShowing() => _hudStack.Exists(info => info.IsShown);

    public void EvaluateScreenFree()
    {
        var isFree = _windowStack.Count == 0
            && _sceneManager.Get is not { IsOverWorldMapOpen: true }
            && _cutsceneManager.Get is not { IsInCutscene: true }
            && _levelMapManager.Get is not { IsShowing: true };
        if (isFree != IsScreenFree)
        {
            IsScreenFree = isFree;
            _freeSince = Clock.UnscaledTime;
            EventManager<UI.ScreenFreeEvent>.Invoke(new(isFree));
        }
    }

    protected override void OnStep()
    {
        if (_inputManager.Get is not { IsAndroidBackButtonDown: true } || _windowStack.FindLast(info => info.IsShown)?.Window is not { } top)
        {
            return;
        }

        if (top.CanCloseWithBackButtonAction is { } action)
        {
            action();
        }
        else if (top.CanCloseWithBackButton)
        {
            top.Close();
        }
    }

    /// <summary>It belongs to this manager's scene, whatever lies on top of that at the moment.</summary>
    private SceneObject Make(Template template)
    {
        var made = template.Instantiate();
        made.Name = template.Name;
        made.MoveTo(SceneObject.Scene);
        return made;
    }

    private void HideForWindow(WindowHandle windowHandle)
    {
        // Enter presses what was clicked last, and must not reach below the new window.
        EventSystem.Current?.Select(null);
        if (!windowHandle.KeepWindowsVisible)
        {
            HideAllWindows();
        }

        if (!windowHandle.KeepHUDSVisible)
        {
            HideAllHUDs(instantTransition: true);
        }
    }

    private void Push(Window window, WindowHandle windowHandle, Action<Window>? setup)
    {
        var info = new WindowInfo(windowHandle, window);
        _windowStack.Add(info);
        SortAndReportWindows();

        // A window that fails here still has to close, or the world would stay hidden behind it.
        Guard.Run(window, () => setup?.Invoke(window));
        Guard.Run(window, window.Initialize);
        window.OnWindowClosed += OnWindowClosed;
        info.Show();
    }

    private void AnnounceOpened(Window window, WindowHandle windowHandle)
    {
        Announce(UI.WindowChangedEvent.EventType.Opened, windowHandle);
        if (window.HasClosed)
        {
            // It closed while it was set up, before this manager listened to it.
            OnWindowClosed(window);
        }
    }

    private void OnWindowClosed(Window window)
    {
        var index = _windowStack.FindLastIndex(info => info.Window == window);
        if (index < 0)
        {
            return;
        }

        var windowHandle = _windowStack[index].WindowHandle;
        _windowStack.RemoveAt(index);
        SortAndReportWindows();
        if (!windowHandle.KeepWindowsVisible)
        {
            _windowStack[..index].ForEach(info => info.Show());
        }

        if (!windowHandle.KeepHUDSVisible)
        {
            ShowAllHUDs();
        }

        AnalyticsHelper.Event(AnalyticsConstants.Events.Window.Close, (AnalyticsConstants.Keys.Id, windowHandle.Name));
        Announce(UI.WindowChangedEvent.EventType.Closed, windowHandle);
    }

    private void SortAndReportWindows()
    {
        for (var index = 0; index < _windowStack.Count; index++)
        {
            _windowStack[index].Window.Get<Canvas>()?.SortingOrder = index + LowestWindowOrder;
        }

        DebugVisibleWindows = string.Concat(_windowStack.Select(info => info.WindowHandle.Name + ","));
        CrashReportHelper.SetCustomKey("windows", DebugVisibleWindows);
    }

    private void ReportHUDs()
    {
        DebugVisibleHUDs = string.Concat(_hudStack.Select(info => info.HUDHandle.Name + ","));
        CrashReportHelper.SetCustomKey("huds", DebugVisibleHUDs);
    }

    private void Announce(UI.WindowChangedEvent.EventType type, WindowHandle windowHandle) =>
        EventManager<UI.WindowChangedEvent>.Invoke(new(type, windowHandle, _windowStack.Count));

    private void OnScenesChangedEvent(Scenes.ChangedEvent changed)
    {
        if (changed.Type == Scenes.ChangedEvent.EventType.WillChange)
        {
            CloseAllHUDs();
            CloseAllWindows();
        }
    }

    private void OnOverworldMapChangedEvent(Scenes.OverworldMapChangedEvent changed) => Cover(changed.Opened);

    private void OnCutsceneChangedEvent(Cutscenes.CutsceneChangedEvent changed) => Cover(changed.Entered);

    private void OnWindowChangedEvent(UI.WindowChangedEvent changed) => EvaluateScreenFree();

    private void OnLevelMapEvent(LevelMap.LevelMapEvent changed) => EvaluateScreenFree();

    private void Cover(bool isCovered)
    {
        if (isCovered)
        {
            HideAllHUDs(instantTransition: true);
            HideAllWindows();
        }
        else
        {
            ShowAllHUDs();
            ShowAllWindows();
        }

        EvaluateScreenFree();
    }

    /// <summary>Keeps a routine waiting until the window has closed; one that never opened counts as closed.</summary>
    public sealed class YieldWindow<T> : Wait
        where T : Window
    {
        private bool _isDone;

        internal YieldWindow(T? window)
        {
            Window = window;
            _isDone = window is null or { HasClosed: true };
            if (window is not null)
            {
                window.OnWindowClosed += _ => _isDone = true;
            }
        }

        public T? Window { get; }

        protected override bool IsOver() => _isDone;
    }

    private sealed class WindowInfo(WindowHandle windowHandle, Window window)
    {
        private int _showHideCounter;

        public WindowHandle WindowHandle { get; } = windowHandle;

        public Window Window { get; } = window;

        public bool IsShown => _showHideCounter > 0;

        public void Show() => Count(1);

        public void Hide() => Count(-1);

        private void Count(int change)
        {
            _showHideCounter += change;
            Window.SceneObject.ActiveSelf = IsShown;
        }
    }

    private sealed class HUDInfo(HUDHandle hudHandle, HUD hud)
    {
        private int _showHideCounter;

        public HUDHandle HUDHandle { get; } = hudHandle;

        public HUD HUD { get; } = hud;

        public bool IsShown => _showHideCounter > 0;

        public void Show()
        {
            if (++_showHideCounter == 1)
            {
                HUD.Show();
            }
        }

        public void Hide(bool instantTransition)
        {
            if (--_showHideCounter == 0)
            {
                HUD.Hide(instantTransition);
            }
        }
    }
}
