namespace Bramblemane.Game;

/// <summary>Says that the season ends soon, and on which day.</summary>
public sealed class AdventurePassExpirationInfoWindow : Window
{
    [Authored]
    [Required]
    private Image _image = null!;

    [Authored]
    [Required]
    private Label _expirationText = null!;

    /// <summary>Takes the number of levels and the last day.</summary>
    [Authored]
    [Required]
    private LocalizationKey _locaExpiration = null!;

    [Authored]
    [Required]
    private MonthLocalizationKeyMap _monthLocalizationKeyMap = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        var pass = _adventurePassManager.Pass;
        _expirationText.Text = _locaExpiration.Format(pass.NumLevels, _monthLocalizationKeyMap.GetMonthAndDateStringByTicks(pass.EndDateTicks));
        _image.LoadImage(pass.Thumbnail);
    }
}
