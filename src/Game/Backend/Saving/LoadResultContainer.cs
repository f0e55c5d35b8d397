namespace Bramblemane.Game;

/// <summary>Hands the result of a load from its routine to the caller.</summary>
public sealed class LoadResultContainer
{
    public bool Success { get; set; }
}
