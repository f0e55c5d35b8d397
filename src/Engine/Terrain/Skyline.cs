using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The far hills that are painted on the sky behind a land.</summary>
public sealed class Skyline
{
    internal const int MostRidges = 5;

    public static Skyline Usual { get; } = new();

    /// <summary>From far to near, each as its foot and its height (1 is straight up), peaks all round, and share of haze.</summary>
    public Vector4[] Ridges = [new(0.07f, 0.075f, 2, 0.88f), new(0.035f, 0.075f, 2, 0.76f)];

    public Rgba Colour = Rgba.Parse("668C66");

    /// <summary>How far the hills sink towards the south, where the sea is.</summary>
    public float SinksSouth;

    internal Crests Crests => field ??= new Crests(Ridges);
}
