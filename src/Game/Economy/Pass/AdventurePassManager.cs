namespace Bramblemane.Game;

/// <summary>Runs the season's track of rewards.</summary>
public sealed class AdventurePassManager : Component
{
    /// <summary>Part of every start; answers false when no season can be had.</summary>
    public void LoadAdventurePass(Action<bool> onComplete) => onComplete(false);
}
