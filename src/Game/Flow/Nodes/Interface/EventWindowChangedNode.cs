/*
 * Runs OnOpened or OnClosed when the event is about the chosen window, or about any window if Any
 * is set.
 */
namespace Bramblemane.Game;

/// <summary>A window opens or closes.</summary>
public sealed class EventWindowChangedNode : FlowBaseEventManagerNode<UI.WindowChangedEvent>
{
    public Input<WindowHandle> Window;

    /// <summary>Every window counts.</summary>
    public Input<bool> Any;

    public RunnerOutput OnOpened;
    public RunnerOutput OnClosed;

    protected override void HandleEvent(UI.WindowChangedEvent ev)
    {
        // With Any off and no window set, null is compared with the event's window, so an event
        // that names one is dropped.
        if (!Any.Read() && Window.Read() != ev.Window)
        {
            return;
        }

        switch (ev.Type)
        {
            case UI.WindowChangedEvent.EventType.Opened:
                ExecutePort(OnOpened);
                break;
            case UI.WindowChangedEvent.EventType.Closed:
                ExecutePort(OnClosed);
                break;
        }
    }
}
