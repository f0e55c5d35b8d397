namespace Bramblemane.Game;

/// <summary>Holds the databases of content that belongs to no manager of its own.</summary>
public sealed class DatabaseManager : Component
{
    [Required]
    public TagDBAsset Tags = null!;
}
