namespace Bramblemane.Game;

/// <summary>Shows that the player has to wait; its opener closes it when the wait is over.</summary>
public sealed class LoadingSpinnerWindow : Window
{
    public override void Initialize() => CanCloseWithBackButton = false;
}
