using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>One mesh that went into a frame, or into its shadows: for measuring what the frame's time is spent on.</summary>
public readonly record struct DrawnMesh(MeshData Mesh, Matrix4x4 World, bool IsShadow)
{
    internal static List<DrawnMesh>? Notes { get; private set; }

    /// <summary>Draws and shows one frame, and answers all models, plants and land in it.</summary>
    public static IReadOnlyList<DrawnMesh> OfNextPicture()
    {
        var notes = Notes = [];
        Display.Draw(1);
        Display.Show();
        Notes = null;
        return notes;
    }
}
