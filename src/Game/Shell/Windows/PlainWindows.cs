namespace Bramblemane.Game;

/// <summary>Tells that the game cannot start without its server; its opener tries again when it closes.</summary>
public sealed class InternetRequirementWindow : Window
{
    public override void Initialize()
    {
    }
}

/// <summary>Shows the terms under which the game is played.</summary>
public sealed class TermsAndConditionsWindow : Window
{
    public override void Initialize() => CanCloseWithBackButton = true;
}
