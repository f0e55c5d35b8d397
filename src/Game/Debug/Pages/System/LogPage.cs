/*
 * Turns the log into coloured rows that can be filtered by kind and unfolded to their call stacks.
 * While enabled it listens for log changes, which mark the rows stale so that Setup builds them
 * again. Filters and unfolded messages are kept in fields, because the rows themselves do not
 * outlast a rebuild. On opening, a routine scrolls down to the newest line.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Shows the newest lines of the log as they come; a click on one shows its call stack.</summary>
public sealed class LogPage : Page
{
    /// <summary>
    /// Compared by reference, so two messages with the same text unfold separately.
    /// </summary>
    private readonly HashSet<LogMessage> _unfolded = new(ReferenceEqualityComparer.Instance);

    [Authored]
    private Rgba _normalLogMessageColor = Rgba.Black;

    [Authored]
    private Rgba _warningMessageColor = Rgba.Black;

    [Authored]
    private Rgba _errorMessageColor = Rgba.Black;

    private bool _showsMessages = true;
    private bool _showsWarnings = true;
    private bool _showsErrors = true;

    public override string Title => "Log";

    protected override bool NeedsArea => false;

    protected override void OnEnable()
    {
        // Must be paired with the removal in OnDisable, or a disabled page would go on marking its
        // rows.
        DebugManager.LogChanged += Rows.MarkStale;
        StartRoutine(CoScrollToNewest());
    }

    /// <summary>
    /// The manager may be gone by now, for instance at shutdown; then there is nothing to
    /// unsubscribe from.
    /// </summary>
    protected override void OnDisable() => Core.Get<DebugManager>()?.LogChanged -= Rows.MarkStale;

    protected override void Setup()
    {
        // The copy keeps the loop valid if a message is logged while the rows are being built.
        foreach (var message in DebugManager.LogMessages.ToArray())
        {
            AddMessage(message);
        }

        // Added after the messages, so the filters sit at the end that the page scrolls to.
        Rows.Add("Show")
            .Toggle("Messages", _showsMessages, isOn => _showsMessages = isOn)
            .Toggle("Warnings", _showsWarnings, isOn => _showsWarnings = isOn)
            .Toggle("Errors", _showsErrors, isOn => _showsErrors = isOn);
    }

    private void AddMessage(LogMessage message)
    {
        // Every level other than Information and Warning is treated as an error, in colour and
        // filter.
        var (isShown, color) = message.LogType switch
        {
            LogLevel.Information => (_showsMessages, _normalLogMessageColor),
            LogLevel.Warning => (_showsWarnings, _warningMessageColor),
            _ => (_showsErrors, _errorMessageColor),
        };
        if (!isShown)
        {
            return;
        }

        var line = Rows.AddText(_unfolded.Contains(message) ? $"{message.Message}\n{message.CallStack}" : message.Message);
        line.Color = color;
        line.IsTarget = true;
        var button = line.SceneObject.Add<Button>();
        button.GivesWay = false;
        button.Clicked.Add(_ => Rows.Work(() => ToggleCallStack(message)));
    }

    private void ToggleCallStack(LogMessage message)
    {
        // Remove reports whether the message was unfolded; if it was not, it is added, so each
        // click flips the state.
        if (!_unfolded.Remove(message))
        {
            _unfolded.Add(message);
        }
    }

    private IEnumerator<Wait?> CoScrollToNewest()
    {
        // The list has its height only after it was laid out.
        yield return null;
        yield return null;
        Rows.ScrollToBottom();
    }
}
