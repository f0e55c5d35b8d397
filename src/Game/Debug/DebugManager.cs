using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Opens the testers' menu in a run that was started for testing, and keeps the newest lines of the log for it.</summary>
public sealed class DebugManager : Component
{
    public const int MostLogMessages = 1000;

    private const Key FullMenuKey = Key.F1;
    private const Key ShortMenuKey = Key.F2;

    private readonly Queue<DebugMenu.LogMessage> _logMessages = new();

    [Authored]
    [Required]
    private Template _debugMenuTemplate = null!;

    private DebugMenu.Menu? _debugMenuClone;

    public event Action? LogChanged;

    /// <summary>Oldest first.</summary>
    public IReadOnlyCollection<DebugMenu.LogMessage> LogMessages => _logMessages;

    /// <summary>The toggle of the page that was started last: the next menu opens on it.</summary>
    public int CurrentButtonPressed { get; set; }

    public bool IsMenuOpen => _debugMenuClone is { IsDestroyed: false, SceneObject.IsDoomed: false };

    public void OpenDebugMenu(bool limitPages)
    {
        if (IsMenuOpen)
        {
            return;
        }

        _debugMenuClone = _debugMenuTemplate.Instantiate().Require<DebugMenu.Menu>();
        _debugMenuClone.Setup(limitPages);
    }

    public void CloseAndResetDebugMenu() => _debugMenuClone.OrNone()?.Close();

    public void AddLogMessageToList(string logString, string stackTrace, LogLevel type)
    {
        if (_logMessages.Count >= MostLogMessages)
        {
            _logMessages.Dequeue();
        }

        _logMessages.Enqueue(new(logString, stackTrace, type));
        LogChanged?.Invoke();
    }

    protected override void OnEnable()
    {
        EngineLog.Written += OnLogWritten;
        this.ListenWhileEnabled<Game.UserLoaded>(_ => SaveState.CompleteOverride());
    }

    protected override void OnDisable() => EngineLog.Written -= OnLogWritten;

    /// <summary>After all others have seen that the back key is the menu's.</summary>
    protected override void OnLateStep()
    {
        var isKeyDown = Devices.WentDown(FullMenuKey) || Devices.WentDown(ShortMenuKey);
        if (IsMenuOpen && (isKeyDown || Devices.WentDown(Key.Escape)))
        {
            CloseAndResetDebugMenu();
        }
        else if (isKeyDown && GameHost.CurrentOptions.IsDebug)
        {
            OpenDebugMenu(limitPages: Devices.WentDown(ShortMenuKey));
        }
    }

    private void OnLogWritten(LogLine line) => AddLogMessageToList(line.Text, line.StackTrace, line.Level);
}
