namespace Bramblemane.Game;

/// <summary>Carries the outcome of a load out of its routine.</summary>
public sealed class LoadResultContainer
{
    public bool Success { get; set; }
}
