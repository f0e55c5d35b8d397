namespace Bramblemane.Game;

/// <summary>Says how friends come to ride together.</summary>
public sealed class MultiplayerTutorialWindow : Window
{
    public override void Initialize() => CanCloseWithBackButton = true;
}
