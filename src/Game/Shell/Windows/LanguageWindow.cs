namespace Bramblemane.Game;

/// <summary>Lets the player choose a language; everything on the screen follows at once.</summary>
public sealed class LanguageWindow : Window
{
    [Inject]
    private LocalizationManager _localizationManager = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
    }

    public void OnButtonLanguage(string languageCode) => _localizationManager.ChangeLanguage(languageCode);
}
