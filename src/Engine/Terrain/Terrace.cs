using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A step in a hillside: the land north of it lies higher. Ways climb it by ramps.</summary>
public sealed class Terrace
{
    /// <summary>Its edge, from west to east.</summary>
    [Required]
    public List<Vector2> Along = [];

    public float Height = 1.8f;

    /// <summary>The model that holds it up between the ways, one piece after another.</summary>
    public string Wall = "";

    /// <summary>The model that stands where the wall stops for a way.</summary>
    public string Pier = "";
}
