namespace Bramblemane.Game;

/// <summary>Where an offer stands in its life. It has one state; the combinations are for asking.</summary>
[Flags]
public enum IAPSpecialOfferState
{
    Pending = 1,
    Active = 2,
    TimeLocked = 4,
    LevelLocked = 8,
    Purchased = 16,
    Expired = 32,
    Available = Pending | Active,
    Locked = TimeLocked | LevelLocked,
    Unavailable = ~Available,
}
