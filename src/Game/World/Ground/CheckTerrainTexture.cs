namespace Bramblemane.Game;

/// <summary>Knows how much of each soil lies under its object; beyond the land, what lies at its edge.</summary>
public sealed class CheckTerrainTexture : Component
{
    /// <summary>The cell of the ground's picture that it stands on.</summary>
    public int PosX { get; private set; }

    public int PosZ { get; private set; }

    /// <summary>Shares that make 1 together, by the number of the <see cref="Soil"/>.</summary>
    public float[] TextureValues { get; } = new float[4];

    protected override void OnStep()
    {
        if (Terrain.Current is { } terrain)
        {
            (PosX, PosZ) = terrain.CellAt(Transform.Position.X, Transform.Position.Z);
            terrain.SoilsOf(PosX, PosZ).CopyTo(TextureValues);
        }
    }
}
