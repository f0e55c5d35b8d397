using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Open water to the south of a shore, as far as one can see.</summary>
public sealed class Sea
{
    /// <summary>The water's edge, from west to east.</summary>
    [Required]
    public List<Vector2> Shore = [];

    public float Level;

    /// <summary>How far inland the sand reaches.</summary>
    public float Beach = 25;

    /// <summary>How much the beach rises in a metre, and the bed falls.</summary>
    public float Slope = 0.04f;
}
