namespace Bramblemane.Game;

/// <summary>What the player can do with a horse, from which level of friendship on, and how it looks.</summary>
public sealed class EmotePlayerHorseAssetMap : IconAssetMap<EmotePlayerHorseType, EmotePlayerHorseAssetMap.EmoteAssetEntry>
{
    public Sprite[] GetIcons(PlayerEmote.MountedState state) => GetIconsWithFriendship(state, int.MaxValue);

    public Sprite[] GetIconsWithFriendship(PlayerEmote.MountedState state, int level) =>
        [.. EntriesFor(state).Where(entry => entry.FriendshipLevelAvailable <= level).Select(entry => entry.Sprite)];

    /// <summary>In the order of the icons.</summary>
    public int[] GetLevelRequirements(PlayerEmote.MountedState state) => [.. EntriesFor(state).Select(entry => entry.FriendshipLevelAvailable)];

    public IEnumerable<EmoteAssetEntry> EntriesFor(PlayerEmote.MountedState state) => Objects.Where(entry => entry.ForState == state);

    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        check.Require(Entries.Keys.SequenceEqual(Enum.GetValues<EmotePlayerHorseType>()), nameof(Entries), "must stand in the order of the wheel");
    }

    public sealed class EmoteAssetEntry : IconAssetEntry
    {
        public int FriendshipLevelAvailable;
        public AnimatorAnimationAsset? PlayerAnimation;
        public AnimatorAnimationAsset? HorseAnimation;
        public bool UseOffsetFromHorse;

        /// <summary>Where the player walks to first, as the horse sees it.</summary>
        public Vector3 OffsetFromHorse;

        /// <summary>From where the scene is seen, as the horse sees it.</summary>
        public Vector3 CameraOffset;

        public CareGesture? Gesture;
        public PlayerEmote.MountedState ForState;
        public GenericEvent? OnStopEvent;
    }
}
