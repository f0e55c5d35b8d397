namespace Bramblemane.Game;

/// <summary>The names of the months.</summary>
public sealed class MonthLocalizationKeyMap : DataAsset
{
    /// <summary>January first.</summary>
    [Required]
    public LocalizationKey[] LocalizationKeys = [];

    public LocalizationKey GetKeyByMonthNr1Based(int month) => LocalizationKeys[month - 1];

    /// <summary>"March 5"</summary>
    public string GetMonthAndDateStringByTicks(long ticks)
    {
        var date = new DateTime(ticks);
        return $"{GetKeyByMonthNr1Based(date.Month).Text} {date.Day}";
    }

    protected override void Check(ContentCheck check) =>
        check.Require(LocalizationKeys.Length == 12, nameof(LocalizationKeys), "must name twelve months");
}
