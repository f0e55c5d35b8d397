namespace Bramblemane.Game;

/// <summary>A breed that carries riders.</summary>
public abstract class MountBreed : AnimalBreed
{
    [Authored]
    private DNACreator? _dnaCreator;

    /// <summary>The genes of the breed and how often they occur.</summary>
    public virtual DNACreator? DNACreator => _dnaCreator;
}
