using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>The player's date of birth, which stays on this device, and what follows from it.</summary>
public static class LegalAge
{
    private const string YearPreference = "user_bd_year";
    private const string MonthPreference = "user_bd_month";
    private const string DayPreference = "user_bd_day";

    public static int DateOfBirthYear
    {
        get => Preferences.GetInt(YearPreference);
        set => Preferences.Set(YearPreference, value);
    }

    public static int DateOfBirthMonth
    {
        get => Preferences.GetInt(MonthPreference);
        set => Preferences.Set(MonthPreference, value);
    }

    public static int DateOfBirthDay
    {
        get => Preferences.GetInt(DayPreference);
        set => Preferences.Set(DayPreference, value);
    }

    public static bool IsDateOfBirthSet => DateOfBirthYear != 0;

    public static DateTime DateOfBirth => new(DateOfBirthYear, DateOfBirthMonth, DateOfBirthDay);

    /// <summary>False, and nothing is stored, unless all three are above 0.</summary>
    public static bool SetDateOfBirth(int year, int month, int day)
    {
        if (year <= 0 || month <= 0 || day <= 0)
        {
            return false;
        }

        (DateOfBirthYear, DateOfBirthMonth, DateOfBirthDay) = (year, month, day);
        Preferences.Flush();
        AnalyticsHelper.Event(
            Events.Misc.AgeSet,
            (Keys.Value, year),
            (Keys.Type, IsUserAboveLegalAge() ? Values.Major : Values.Minor));
        return true;
    }

    public static void ClearDateOfBirth()
    {
        Preferences.Delete(YearPreference);
        Preferences.Delete(MonthPreference);
        Preferences.Delete(DayPreference);
        Preferences.Flush();
    }

    /// <summary>False as well for a date that is missing or impossible. Someone born on 29 February comes of age on the 28th.</summary>
    public static bool IsUserAboveLegalAge()
    {
        var (year, month, day) = (DateOfBirthYear, DateOfBirthMonth, DateOfBirthDay);
        if (year is < 1 or > 9999 || month is < 1 or > 12 || day < 1 || day > DateTime.DaysInMonth(year, month))
        {
            return false;
        }

        var age = Assets.Get<LegalAgeAsset>("Legal Ages").CountrySpecificLegalAge(NativeLocale.GetCountryCode());
        var now = Core.Get<TimeManager>()?.UtcNow() ?? Clock.LocalNow;
        return year + age <= 9999 && DateOfBirth.AddYears(age) <= now;
    }
}
