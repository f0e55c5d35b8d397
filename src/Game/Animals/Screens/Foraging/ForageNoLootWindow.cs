namespace Bramblemane.Game;

/// <summary>Says that a horse was called back before it found anything.</summary>
public sealed class ForageNoLootWindow : Window
{
    public override void Initialize() => CanCloseWithBackButton = true;
}
