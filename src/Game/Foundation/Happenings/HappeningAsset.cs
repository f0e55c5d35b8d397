namespace Bramblemane.Game;

/// <summary>An event of the calendar. It comes back for ever, at dates that follow from the date alone.</summary>
public sealed class HappeningAsset : DataAsset
{
    private readonly Injected<TimeManager> _clock = new();

    /// <summary>As saves know it.</summary>
    [Required, Identity, Authored]
    private string _id = "";

    [Required, Authored]
    private LocalizationKey? _humanName;

    [Authored]
    private Sprite? _hudSprite;

    [Required]
    public RepeatingPeriod? Dates;

    public CommunityQuest? CommunityQuest;

    public HappeningInfoAsset? HappeningInfo;

    public string Id => _id;

    public string HumanName => _humanName?.Text ?? "";

    public Sprite? SpriteForHud => _hudSprite;

    /// <summary>When it began, or will begin next if it is not running.</summary>
    public long TicksStart => Dates?.At(Now).Start.Ticks ?? 0;

    public long TicksEnd => Dates?.At(Now).End.Ticks ?? 0;

    private DateTime Now => _clock.Get?.UtcNow() ?? Clock.LocalNow;
}
