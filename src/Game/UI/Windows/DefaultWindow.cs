namespace Bramblemane.Game;

/// <summary>A window that needs no code of its own: its buttons close it, or call others.</summary>
public sealed class DefaultWindow : Window
{
    public bool CloseWindowOnBackButton;

    public override void Initialize() => CanCloseWithBackButton = CloseWindowOnBackButton;
}
