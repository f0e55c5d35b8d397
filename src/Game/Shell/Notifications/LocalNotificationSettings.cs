namespace Bramblemane.Game;

/// <summary>What the game writes to players who are away, and how they can stop it.</summary>
public sealed class LocalNotificationSettings : DataAsset
{
    /// <summary>Off, no letter is written, and the menus show no way to them.</summary>
    public bool IsLocalEnabled = true;

    /// <summary>Number 0 is for whatever belongs to no other.</summary>
    [Required]
    public Channel[] Channels = [];

    /// <summary>The switch of the channel that calls the player back.</summary>
    [Required]
    public StorageParameterBool? ChannelReminder;

    [Required]
    public LocalizationKey? ComeBackTitle;

    [Required]
    public LocalizationKey[] ComeBackTexts = [];

    public int ComeBackMessageInDays = 7;

    public int ComeBackMessageAtHour = 12;

    /// <summary>The switch of the channel that tells of the daily gems.</summary>
    [Required]
    public StorageParameterBool? ChannelFreeGems;

    [Required]
    public LocalizationKey? FreeGemsTitle;

    [Required]
    public LocalizationKey? FreeGemsText;

    /// <summary>Asks the player to allow that channel.</summary>
    [Required]
    public WindowHandle? WindowAskFreeGems;

    public Channel GetDefaultChannel => GetChannel(0)!;

    public Channel? GetChannel(int channelId) => Array.Find(Channels, channel => channel.ChannelId == channelId);

    public Channel? GetChannel(StorageParameterBool? enabled) => Array.Find(Channels, channel => channel.Enabled == enabled);

    protected override void Check(ContentCheck check)
    {
        check.Require(Channels.DistinctBy(channel => channel.ChannelId).Count() == Channels.Length, nameof(Channels), "must have different numbers");
        check.Require(GetChannel(0) is not null, nameof(Channels), "must have one with the number 0");
        check.Require(GetChannel(ChannelReminder) is not null, nameof(ChannelReminder), "is the switch of no channel");
        check.Require(GetChannel(ChannelFreeGems) is not null, nameof(ChannelFreeGems), "is the switch of no channel");
    }

    /// <summary>Letters of one kind, which the player can switch off together.</summary>
    public sealed class Channel
    {
        [Required]
        public int ChannelId;

        [Required]
        public StorageParameterBool? Enabled;

        [Required]
        public LocalizationKey? Description;
    }
}
