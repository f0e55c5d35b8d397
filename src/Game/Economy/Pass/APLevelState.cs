namespace Bramblemane.Game;

/// <summary>How far the player is with one level of a season. A completed level also names the rewards that wait.</summary>
[Flags]
public enum APLevelState
{
    Locked = 0,
    InProgress = 1,
    CollectFree = 2,
    CollectPremium = 4,
    Completed = 8,
}
