namespace Bramblemane.Game;

/// <summary>Explains what buying a quest means; its template says it all.</summary>
public sealed class IAPQuestInfoWindow : Window
{
    public override void Initialize() => CanCloseWithBackButton = true;
}
