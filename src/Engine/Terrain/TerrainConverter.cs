using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Says into how many chunks the ground of a land is divided when it is made into meshes.</summary>
public sealed class TerrainConverter
{
    private const float DividePerUnits = 50;

    /// <summary>Keeps the chunks as they are written, whatever the size of the land.</summary>
    public bool DisableAutoDivide;

    public ConversionSettings Settings = new();

    internal void Divide(Vector2 size)
    {
        if (!DisableAutoDivide)
        {
            (Settings.HorizontalChunks, Settings.VerticalChunks) = (CountChunks(size.X), CountChunks(size.Y));
        }
    }

    private static int CountChunks(float length) => Math.Max(2, (int)MathF.Round(length / DividePerUnits));

    public sealed class ConversionSettings
    {
        public int HorizontalChunks = 2;

        public int VerticalChunks = 2;
    }
}
