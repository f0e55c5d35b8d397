namespace Bramblemane.Game;

/// <summary>Lets the player choose a language; everything on the screen follows at once.</summary>
public sealed class LanguageWindow : Window
{
    /// <summary>By the language's code, what marks it as chosen.</summary>
    [Authored]
    [Required]
    private Dictionary<string, SceneObject> _marks = [];

    [Inject]
    private LocalizationManager _localizationManager = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        MarkChosen();
    }

    public void OnButtonLanguage(string languageCode)
    {
        _localizationManager.ChangeLanguage(languageCode);
        MarkChosen();
    }

    private void MarkChosen()
    {
        foreach (var (languageCode, mark) in _marks)
        {
            mark.ActiveSelf = languageCode == _localizationManager.LanguageCode;
        }
    }
}
