namespace Bramblemane.Game;

/// <summary>A word that classifies content; it stands below a wider one or is a root.</summary>
public sealed class Tag : DataAsset
{
    [Acyclic]
    public Tag? Parent;

    /// <summary>Names from the root down: "Clothes/Hat".</summary>
    public string FullPath => Parent is null ? Name : $"{Parent.FullPath}/{Name}";

    /// <summary>True for the tag itself and everything above it: a hat is clothes, clothes are no hat.</summary>
    public bool Is(Tag? other)
    {
        for (var current = this; current is not null; current = current.Parent)
        {
            if (current == other)
            {
                return true;
            }
        }

        return false;
    }
}
