/*
 * Builds a date from the row numbers of three drums and closes once LegalAge accepts it. Each turn
 * runs DateChanged, which first fits the number of days to the month and year, then lets
 * CanSelectDate decide on the continue button and the warning. SetDate asks CanSelectDate again
 * before it hands the date over, and the window stays open if LegalAge returns false.
 */
using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Asks for the player's date of birth on three drums. The first row of each is its caption and stands for no choice.</summary>
public sealed class AgeGateNewWindow : Window
{
    private const int YearsShown = 100;
    private const int DaysWithoutMonth = 30;

    /// <summary>Nobody younger can have turned the drums.</summary>
    private const int YoungestDays = 730;

    [Required]
    [Authored]
    private TextSpinArea _rollDay = null!;

    [Required]
    [Authored]
    private TextSpinArea _rollMonth = null!;

    [Required]
    [Authored]
    private TextSpinArea _rollYear = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaDay = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaMonth = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaYear = null!;

    [Required]
    [Authored]
    private MonthLocalizationKeyMap _monthsLocalization = null!;

    /// <summary>Shown from the first turn on while the date cannot be right.</summary>
    [Required]
    [Authored]
    private SceneObject _wrongDateText = null!;

    [Required]
    [Authored]
    private Button _continueButton = null!;

    [Required]
    [Authored]
    private WindowHandle _privacyPolicyHandle = null!;

    [Inject]
    private UIManager _uiManager = null!;

    private int Day => _rollDay.ByIndex;

    private int Month => _rollMonth.ByIndex;

    /// <summary>
    /// Row 1 is the current year, so in 2024 row 100 gives 1925. The caption, row 0, gives next
    /// year, which FillDays uses until a year is chosen.
    /// </summary>
    private int Year => Clock.LocalNow.Year - _rollYear.ByIndex + 1;

    public override void Initialize()
    {
        foreach (var roll in (ReadOnlySpan<TextSpinArea>)[_rollDay, _rollMonth, _rollYear!])
        {
            roll.OnSelected += DateChanged;
        }

        var thisYear = Clock.LocalNow.Year;
        _rollYear.Texts = [_locaYear.Text, .. Enumerable.Range(0, YearsShown).Select(back => NumberText(thisYear - back))];
        _rollMonth.Texts = [_locaMonth.Text, .. Enumerable.Range(0, 12).Select(month => _monthsLocalization.LocalizationKeys[month].Text)];
        // Comes after the year and month rows are set, because it works out the days from those
        // two drums.
        FillDays();
        _continueButton.Interactable = false;
        _wrongDateText.ActiveSelf = false;
    }

    public void SetDate()
    {
        if (!HasClosed && CanSelectDate() && LegalAge.SetDateOfBirth(Year, Month, Day))
        {
            Close();
        }
    }

    public void OpenPrivacyPolicy() => _uiManager.OpenWindow(_privacyPolicyHandle);

    private static string NumberText(int number) => number.ToString(CultureInfo.InvariantCulture);

    private void DateChanged()
    {
        FillDays();
        var isAcceptable = CanSelectDate();
        _continueButton.Interactable = isAcceptable;
        // Needs at least one drum off its caption, so an untouched window shows no warning.
        _wrongDateText.ActiveSelf = !isAcceptable && (Day > 0 || Month > 0 || _rollYear.ByIndex > 0);
    }

    private void FillDays()
    {
        var days = Month == 0 ? DaysWithoutMonth : DateTime.DaysInMonth(Year, Month);
        // The extra one is the caption. When the length already fits, the drum is left alone.
        if (_rollDay.Texts.Count == days + 1)
        {
            return;
        }

        // Read before the rows are replaced, then set again: day 31 becomes 28 when the month
        // turns to February 2023, and the caption, 0, stays 0.
        var chosen = Math.Min(Day, days);
        _rollDay.Texts = [_locaDay.Text, .. Enumerable.Range(1, days).Select(NumberText)];
        _rollDay.ByIndex = chosen;
    }

    /// <summary>While the month still rolls, the day may be one that it doesn't have.</summary>
    private bool CanSelectDate() =>
        Day > 0 && Month > 0 && _rollYear.ByIndex > 0
        && Day <= DateTime.DaysInMonth(Year, Month)
        && Clock.LocalNow - new DateTime(Year, Month, Day) > TimeSpan.FromDays(YoungestDays);
}
