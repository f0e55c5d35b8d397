namespace Bramblemane.Game;

/// <summary>Keeps the player waiting; whoever opened it closes it when the wait is over.</summary>
public sealed class LoadingSpinnerWindow : Window
{
    public override void Initialize() => CanCloseWithBackButton = false;
}
