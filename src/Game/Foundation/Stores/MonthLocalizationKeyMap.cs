/*
 * Turns a month number or a tick count into localized text through an authored array of keys,
 * whose length of twelve the content check demands.
 */
namespace Bramblemane.Game;

/// <summary>The names of the months.</summary>
public sealed class MonthLocalizationKeyMap : DataAsset
{
    /// <summary>January first.</summary>
    [Required]
    public LocalizationKey[] LocalizationKeys = [];

    /// <summary>
    /// Months count from 1, so 3 reads index 2; 0 or 13 throws.
    /// </summary>
    public LocalizationKey GetKeyByMonthNr1Based(int month) => LocalizationKeys[month - 1];

    /// <summary>"March 5", in the order of the language.</summary>
    public string GetMonthAndDateStringByTicks(long ticks)
    {
        var date = new DateTime(ticks);
        return new LocalizationKey(LocalizationEnum.DATE_MONTH_AND_DAY).Format(GetKeyByMonthNr1Based(date.Month).Text, date.Day);
    }

    protected override void Check(ContentCheck check) =>
        check.Require(LocalizationKeys.Length == 12, nameof(LocalizationKeys), "must name twelve months");
}
