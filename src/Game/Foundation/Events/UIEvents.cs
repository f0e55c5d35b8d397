namespace Bramblemane.Game;

/// <summary>Windows and the view they leave free.</summary>
public static class UI
{
    public record struct WindowChangedEvent(WindowChangedEvent.EventType Type, WindowHandle Window, int NumWindowsOpen)
    {
        public enum EventType
        {
            None,
            Opened,
            Closed,
        }
    }

    /// <summary>Raised when the world comes into full view or is covered again.</summary>
    public record struct ScreenFreeEvent(bool IsFree);

    public static class Breeding
    {
        public record struct ParentSelectedEvent(HorseEntry HorseEntry);
    }
}
