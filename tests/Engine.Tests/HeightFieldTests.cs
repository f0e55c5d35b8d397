/*
 * Checks heights and normals on a single cell that is split into a flat and a steep triangle.
 */
namespace Bramblemane.Engine.Tests;

public class HeightFieldTests
{
    /// <summary>One cell of 2 units with its right far corner raised, so that its two triangles differ.</summary>
    private static readonly HeightField Ground = new(new Vector2(10, 20), 2, 2, [0, 0, 0, 4]);

    [Theory]
    [InlineData(10.5f, 20.5f, 0, "the flat triangle")]
    [InlineData(11, 21, 0, "the shared edge")]
    [InlineData(11.5f, 21.5f, 2, "the steep triangle")]
    [InlineData(12, 22, 4, "the raised corner")]
    [InlineData(50, 50, 4, "beyond the border")]
    public void Height_follows_the_two_triangles_of_a_cell(float x, float z, float expected, string place)
    {
        // At 11.5, 21.5 the point is three quarters along both sides: 4 * (0.75 + 0.75 - 1) = 2.
        // Points outside take the height of the nearest border.
        Assert.True(MathF.Abs(Ground.HeightAt(x, z) - expected) < 1e-5f, place);
    }

    [Fact]
    public void Normals_lean_away_from_the_rise()
    {
        Assert.Equal(Vector3.UnitY, Ground.NormalAt(10.2f, 20.2f));
        // The steep triangle rises 2 per unit along x and z, hence -2 for both.
        Assert.Equal(Vector3.Normalize(new Vector3(-2, 1, -2)), Ground.NormalAt(11.9f, 21.9f));
    }
}
