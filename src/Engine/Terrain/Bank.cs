using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A long rise such as a dune or a ridge; below 0 a gully or a sunk lane.</summary>
public sealed class Bank
{
    /// <summary>Each point is x, z and the height there.</summary>
    [Required]
    public List<Vector3> Along = [];

    /// <summary>The width of its level top or bottom.</summary>
    public float Width;

    /// <summary>The width of each of its sides, 20 at most.</summary>
    public float Edge = 6;
}
