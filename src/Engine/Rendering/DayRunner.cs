namespace Bramblemane.Engine;

/// <summary>Lets the hours pass by themselves, for looking at the light of a place.</summary>
public sealed class DayRunner : Component
{
    [Authored]
    [Required]
    public DayCycle? Cycle { get; set; }

    [Authored]
    public float Hour { get; set; } = 8;

    [Authored]
    public float HoursPerSecond { get; set; } = 0.5f;

    protected internal override void OnStep()
    {
        Hour = (Hour + (HoursPerSecond * Clock.Delta)) % 24;
        if (Cycle is not null)
        {
            Daylight.ShowHour(Cycle, Hour);
        }
    }
}
