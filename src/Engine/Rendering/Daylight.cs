namespace Bramblemane.Engine;

/// <summary>The light that the world stands in now. The game's clock drives it by the hour.</summary>
public static class Daylight
{
    /// <summary>The global shader value that is 1 while a camera draws whose picture takes <see cref="Ambient"/>.</summary>
    public const string AmbientSwitch = "MUL_AMBIENT";

    private static readonly LightMood Mixed = new() { Name = "Mixed" };

    static Daylight() => RunStatics.Register(() => Show(new LightMood()));

    public static LightMood Current { get; private set; } = new();

    /// <summary>Colours all light that does not come from the sun; white leaves the mood's own.</summary>
    public static Rgba Ambient { get; set; } = Rgba.White;

    public static void Show(LightMood mood)
    {
        Current = mood;
        Ambient = Rgba.White;
    }

    /// <summary>Shows the light of an hour from 0 to 24, mixed from the two nearest of the cycle.</summary>
    public static void ShowHour(DayCycle cycle, float hour)
    {
        if (cycle.Hours.Count == 0)
        {
            return;
        }

        hour = ((hour % 24) + 24) % 24;
        var hours = cycle.Hours.Keys.Order().ToArray();
        var before = Array.FindLastIndex(hours, known => known <= hour);
        var from = hours[before < 0 ? hours.Length - 1 : before];
        var to = hours[(before + 1) % hours.Length];
        var length = (to - from + 24) % 24;
        var share = length == 0 ? 0 : (hour - from + 24) % 24 / length;
        Mixed.Mix(cycle.Hours[from], cycle.Hours[to], share);
        Current = Mixed;
    }
}
