/*
 * Serves as the key by which SetState finds an entry and by which elements list, in ShownIn, where
 * they appear.
 */
namespace Bramblemane.Game;

public abstract partial class HUD
{
    /// <summary>Which of its buttons a HUD shows.</summary>
    public enum State
    {
        Main,
        Empty,
        OnlyRidingbuttons,
        OnlyRidingButtonsHamburger,
        BefriendHorse,
        OnlyHorseDex,
        OnlyMap,
        OnlyMapAndHamburger,
        LevelMap,
        OverworldMap,
        OnlySettings,
        BefriendHorseNoBreed,
    }
}
