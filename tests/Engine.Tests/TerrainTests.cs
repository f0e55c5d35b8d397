/*
 * Checks that a terrain built from a Landscape has the heights, water, collision ground and
 * walkable ways it describes. Each test gives Terrain.Create a small description with a flat rim,
 * then asks the Terrain, Physics or Navigation about chosen places. Heights follow from simple
 * sums, and steps are needed just for the moving waves.
 */
namespace Bramblemane.Engine.Tests;

public class TerrainTests
{
    [Fact]
    public void Land_follows_its_description()
    {
        using var run = GameRun.OfEmptyScene();
        // A brook's points are x, z and water level, so this one falls from 2.5 to 1.5 along z and
        // stands at 2 in the middle.
        var terrain = Terrain.Create(new Landscape
        {
            Size = new Vector2(80, 60),
            Border = 20,
            BaseHeight = 3,
            Rim = new Rim { Height = 0 },
            Hills = [new Hill { At = new Vector2(20, 10), Height = 5, Reach = new Vector2(10, 10) }],
            Ponds = [new Pond { At = new Vector2(-20, 0), Reach = new Vector2(6, 6), Level = 2, Depth = 1 }],
            Brooks = [new Brook { Along = [new Vector3(0, -30, 2.5f), new Vector3(0, 30, 1.5f)], Width = 4, Depth = 0.5f }],
        }).Get<Terrain>()!;

        Assert.Equal(3, terrain.HeightAt(35, -25), 0.01f);
        // Hilltop: base 3 plus 5. The pond's floor below is level 2 less depth 1, and the brook's
        // bed is 2 less 0.5.
        Assert.Equal(8, terrain.HeightAt(20, 10), 0.1f);
        Assert.Equal(1, terrain.HeightAt(-20, 0), 0.1f);
        Assert.Equal(2, terrain.WaterAt(-20, 0));
        Assert.Equal(2, terrain.WaterAt(0, 0)!.Value, 0.05f);
        Assert.Equal(1.5f, terrain.HeightAt(0, 0), 0.1f);
        Assert.Null(terrain.WaterAt(20, 10));

        // The same ground is there for rays.
        Assert.True(Physics.Cast(new Ray(new Vector3(20, 50, 10), -Vector3.UnitY), out var hit));
        Assert.Equal(terrain.HeightAt(20, 10), hit.Point.Y, 0.01f);

        // Who walks goes round deep water.
        var way = new List<Vector3>();
        Assert.Equal(PathKind.Complete, Navigation.FindPath(new Vector3(-30, 3, 0), new Vector3(-10, 3, 0), way));
        // The pond lies midway on the straight line between the two places, so a way of just start
        // and end would lead through it.
        Assert.True(way.Count > 2);
    }

    [Theory]
    [InlineData(false, 60, 2)]
    [InlineData(false, 225, 4)]
    [InlineData(false, 235, 5)]
    [InlineData(true, 235, 3)]
    public void The_ground_has_a_chunk_for_every_fifty_metres_unless_its_land_says_otherwise(bool isGiven, float width, int chunks)
    {
        using var run = GameRun.OfEmptyScene();
        var land = new Landscape { Size = new Vector2(width, 60), Border = 0, Converter = { DisableAutoDivide = isGiven, Settings = { HorizontalChunks = 3 } } };
        Terrain.Create(land);
        // Create writes the counts it chose back into the settings. Widths of 60, 225 and 235 are
        // 1.2, 4.5 and 4.7 times fifty and give 2, 4 and 5, so two is the least here; with
        // automatic dividing off, the given 3 stays.
        Assert.Equal((chunks, 2), (land.Converter.Settings.HorizontalChunks, land.Converter.Settings.VerticalChunks));
    }

    [Fact]
    public void Waves_run_up_the_sand_and_back()
    {
        using var run = GameRun.OfEmptyScene();
        var terrain = Terrain.Create(new Landscape
        {
            Size = new Vector2(60, 60),
            Border = 10,
            CellSize = 1,
            Rim = new Rim { Height = 0 },
            Sea = new Sea { Shore = [new(-40, -5), new(40, -5)], Beach = 5 },
        }).Get<Terrain>()!;

        // Looks once a second for twelve seconds at a place two metres up the beach from the shore
        // line at z = -5. ToArray makes the steps run here, once.
        var isWet = Enumerable.Range(0, 12).Select(_ => IsWetAfterASecond()).ToArray();
        // Sorted, so it does not matter whether the place begins wet or dry, provided both occur.
        Assert.Equal([false, true], isWet.Distinct().Order());
        Assert.Null(terrain.WaterAt(0, 10));
        Assert.NotNull(terrain.WaterAt(0, -8));

        bool IsWetAfterASecond()
        {
            run.Step(Clock.StepsPerSecond);
            return terrain.WaterAt(0, -3) is not null;
        }
    }

    [Theory]
    [InlineData("sea", 0, -8, true)]
    [InlineData("sea", 0, -25, false)]
    [InlineData("terrace", 20, 20, true)]
    [InlineData("terrace without a way", 20, 20, false)]
    [InlineData("cave", 12, 0, true)]
    [InlineData("cave", 0, 20, false)]
    public void Sea_terraces_and_rock_let_a_walker_only_where_there_is_a_way(string kind, float x, float z, bool isReached)
    {
        using var run = GameRun.OfEmptyScene();
        // Both terrace cases get the ledge 2.2 high along z = 10, but just "terrace" gets a way
        // across it. The cave's rooms are x, z and radius: the first two overlap, 12 apart with
        // radii 8 and 7, while the third is 22 away and stays cut off.
        var terrain = Terrain.Create(new Landscape
        {
            Size = new Vector2(60, 60),
            Border = 10,
            CellSize = 1,
            Rim = new Rim { Height = 0 },
            Sea = kind == "sea" ? new Sea { Shore = [new(-40, -5), new(40, -5)], Beach = 5 } : null,
            Terraces = kind.StartsWith("terrace", StringComparison.Ordinal) ? [new Terrace { Along = [new(-40, 10), new(40, 10)], Height = 2.2f }] : [],
            Ways = kind == "terrace" ? [new Way { Along = [new(-10, -20), new(-10, 30)] }] : [],
            Cave = kind == "cave" ? new Cave { Rooms = [new(0, 0, 8), new(12, 0, 7), new(0, 22, 6)] } : null,
        }).Get<Terrain>()!;

        var (goal, way) = (new Vector3(x, terrain.HeightAt(x, z), z), new List<Vector3>());
        Navigation.FindPath(new Vector3(0, terrain.HeightAt(0, 0), 0), goal, way);
        // FindPath's answer is not used: a way may stop short of its goal, so what counts is
        // whether its last point is within a metre. The count is checked first because an empty
        // way has no last point.
        Assert.Equal(isReached, way.Count > 0 && Vector3.Distance(way[^1], goal) < 1);
    }
}
