namespace Bramblemane.Game;

/// <summary>The catalogue of the game's own store.</summary>
public sealed class IAPManager : Component
{
    public bool CanCollectDailyCurrency => false;

    /// <summary>Part of every start. After it answered false it can be run again.</summary>
    public void Initialize(Action<bool> onComplete) => onComplete(true);
}
