namespace Bramblemane.Game;

/// <summary>How each of the player's emotes looks.</summary>
public sealed class EmotePlayerAssetMap : IconAssetMap<EmotePlayerType, EmotePlayerAssetMap.EmoteAssetEntry>
{
    public sealed class EmoteAssetEntry : IconAssetEntry
    {
        [Required]
        public AnimatorAnimationAsset Animation = null!;

        /// <summary>What a horse does that is the player's best friend.</summary>
        [Required]
        public AnimatorAnimationAsset HorseAnimation = null!;

        public GenericEvent? OnStopEvent;
    }
}
