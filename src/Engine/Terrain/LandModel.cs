using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>Everything worked out from a landscape. The last two are kept, so that going back is quick.</summary>
internal sealed class LandModel
{
    private const int MostKept = 2;

    /// <summary>Two threads may ask at once: the second one waits for the first.</summary>
    private static readonly ConditionalWeakTable<Landscape, Lazy<LandModel>> Known = [];

    private static readonly List<LandModel> Entered = [];

    private readonly Lazy<GroundMesh> _ground;

    static LandModel() => RunStatics.Register(Entered.Clear);

    private LandModel(Landscape land)
    {
        Land = land;
        Shape = new LandShape(land);
        var whole = land.Size + new Vector2(land.Border * 2);
        var cells = new Vector2(MathF.Ceiling(whole.X / land.CellSize), MathF.Ceiling(whole.Y / land.CellSize));
        Heights = SampleHeights(-cells * land.CellSize / 2, land.CellSize, (int)cells.X + 1, (int)cells.Y + 1);
        Paint = new GroundPaint(Shape, Heights);
        land.Converter.Divide(whole);
        _ground = new(() => new GroundMesh(Heights, Paint, land.Converter.Settings));
        Water = new WaterMesh(Shape, Heights);
        Sea = land.Sea is null ? null : new SeaMesh(land.Sea, Shape.Shore!, Heights);
        Roof = land.Cave is null ? [] : new CaveRoof(land.Cave, land).Build();
        if (Display.HasWindow)
        {
            // With a window, the pictures are worked out here as well, while another thread does the work.
            Paint.WorkAhead();
            _ = Ground;
            GroundDetail.WorkAhead();
        }
    }

    public Landscape Land { get; }

    public LandShape Shape { get; }

    public HeightField Heights { get; }

    public GroundPaint Paint { get; }

    public GroundMesh Ground => _ground.Value;

    public WaterMesh Water { get; }

    public SeaMesh? Sea { get; }

    public MeshData[] Roof { get; }

    /// <summary>Made when first asked for: unlike the rest it needs models, which only the game's own thread may load.</summary>
    public Plants Plants => field ??= new Plants(Shape, Heights, Paint);

    public static LandModel Of(Landscape land) => Known.GetValue(land, static land => new(() => new LandModel(land))).Value;

    /// <summary>As <see cref="Of"/>, and drops the land that was entered longest ago. Only for the game's own thread.</summary>
    public static LandModel Enter(Landscape land)
    {
        var model = Of(land);
        Entered.Remove(model);
        Entered.Add(model);
        if (Entered.Count > MostKept)
        {
            Entered[0].Forget();
            Entered.RemoveAt(0);
        }

        return model;
    }

    private void Forget()
    {
        Known.Remove(Land);
        Paint.Release();
        Water.Release();
        Sea?.Release();
        if (_ground.IsValueCreated)
        {
            Ground.Release();
        }
    }

    private HeightField SampleHeights(Vector2 origin, float cellSize, int columns, int rows)
    {
        var heights = new float[columns * rows];
        Parallel.For(0, rows, row =>
        {
            for (var column = 0; column < columns; column++)
            {
                heights[(row * columns) + column] = Shape.HeightAt(origin.X + (column * cellSize), origin.Y + (row * cellSize));
            }
        });
        return new HeightField(origin, cellSize, columns, heights);
    }
}
