/*
 * Lets code address HUD buttons by kind through EventManager, without a reference to the button
 * itself.
 */
namespace Bramblemane.Game;

public abstract partial class HUD
{
    /// <summary>Asks the buttons of one kind to flash.</summary>
    public record struct FlashingButtonEvent(FlashingButtonEvent.ButtonType Type)
    {
        public enum ButtonType
        {
            /// <summary>
            /// The zero value, so a default event names no button instead of asking the hamburger
            /// to flash.
            /// </summary>
            Undefined,
            Hamburger,
            CollectionBook,
            Map,
            LevelMap,
            Decorate,
            IAP,
            HUDBefriendingButton,
        }
    }

    public record struct HUDEmoteButtonEvent(HUDEmoteButtonEvent.EmoteType Type)
    {
        public enum EmoteType
        {
            None,
            Emote,
            Emoji,
        }
    }
}
