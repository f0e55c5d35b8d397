namespace Bramblemane.Game;

/// <summary>Decides what a horse does, wild or tame.</summary>
public sealed partial class HorseFSM : Component
{
    public enum AIStates
    {
        None,
        Gracing,
        Panic,
        Alerted,
        Interested,
        Suspicious,
        Sick,
        Docile,
        Tame,
        TameGracing,
        TameWalking,
        TameWhistle,
        NoToFood,
        TameWhistleClose,
    }
}
