namespace Bramblemane.Game;

/// <summary>Names one sound for the content that plays it.</summary>
public sealed class SoundEventHandle : DataAsset
{
    /// <summary>The sound's path: "event:/Character/Boot/Grass".</summary>
    [Required]
    public string EventName = "";

    protected override void Check(ContentCheck check) =>
        check.Require(Sounds.Find(EventName) is not null, nameof(EventName), $"there is no sound \"{EventName}\"");
}
