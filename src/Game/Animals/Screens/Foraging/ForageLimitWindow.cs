namespace Bramblemane.Game;

/// <summary>Says that too many horses are away.</summary>
public sealed class ForageLimitWindow : Window
{
    public override void Initialize() => CanCloseWithBackButton = true;
}
