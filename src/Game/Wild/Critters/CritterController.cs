namespace Bramblemane.Game;

/// <summary>Decides what a small wild animal does.</summary>
public sealed partial class CritterController : Component
{
    public enum CritterAIStates
    {
        None,
        Idle,
        Fleeing,
        Interacting,
        Following,
        Alerted,
        Interested,
        Suspicious,
        Panic,
        Docile,
    }
}
