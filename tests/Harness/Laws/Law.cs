namespace Bramblemane.Harness;

/// <summary>Something that holds for every player at every moment, whatever they do.</summary>
internal abstract class Law
{
    /// <summary>What a player would complain of.</summary>
    public abstract string Fault { get; }

    /// <summary>Looks at the game after a step.</summary>
    public abstract bool Holds();
}
