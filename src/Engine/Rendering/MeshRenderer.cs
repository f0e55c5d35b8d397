using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows a model that does not bend. Any number of equal ones cost little more than one.</summary>
public sealed class MeshRenderer : Renderer
{
    private string _model = "";
    private string[] _parts = [];
    private MeshData? _mesh;
    private (ModelMesh Mesh, string Material)[]? _pieces;

    /// <summary>The model's name as <see cref="Models.Find"/> knows it.</summary>
    [Authored]
    [ModelName]
    public string Model
    {
        get => _model;
        set
        {
            _model = value;
            _pieces = null;
        }
    }

    /// <summary>Which parts of the model to show; empty shows all.</summary>
    [Authored]
    [PartsOf(nameof(Model))]
    public string[] Parts
    {
        get => _parts;
        set
        {
            _parts = value;
            _pieces = null;
        }
    }

    /// <summary>A mesh made at run time, shown instead of a model. It may do without indices: then every three vertices are a triangle.</summary>
    public MeshData? Mesh
    {
        get => _mesh;
        set
        {
            if (_mesh is not null && _pieces is [var own])
            {
                own.Mesh.Levels[0].Release();
                PaintPass.Forget();
            }

            _mesh = value;
            _pieces = null;
        }
    }

    public override Bounds Bounds => ToWorld(LocalBounds, Transform.World);

    public Bounds LocalBounds
    {
        get
        {
            var box = Pieces.Length == 0 ? default : Pieces[0].Mesh.Box;
            foreach (var (mesh, _) in Pieces)
            {
                box = box.Join(mesh.Box);
            }

            return box;
        }
    }

    internal IEnumerable<ModelMesh> Meshes => Pieces.Select(piece => piece.Mesh);

    private (ModelMesh Mesh, string Material)[] Pieces => _pieces ??= FindPieces();

    internal static (ModelMesh Mesh, string Material)[] PiecesOf(ModelFile? model, string[] parts) => model is null
        ? []
        : [.. model.Parts
            .Where(part => parts.Length == 0 || parts.Contains(part.Name))
            .Select(part => (ModelMesh.Of(part), part.Material))];

    internal override void Paint(PaintPass pass)
    {
        var world = WorldAt(pass.Blend);
        var bounds = Bounds;
        for (var slot = 0; slot < Pieces.Length; slot++)
        {
            if (MaterialAt(slot) is { } material)
            {
                pass.Add(pass.Choose(Pieces[slot].Mesh, bounds.HalfSize.Length(), bounds.Center), material, world, bounds);
            }
        }
    }

    /// <summary>A mesh of its own would stay in video memory.</summary>
    protected internal override void OnDestroy() => Mesh = null;

    protected override Material? UsualMaterial(int slot) =>
        slot < Pieces.Length ? Assets.Find<Material>(Pieces[slot].Material) : null;

    private (ModelMesh Mesh, string Material)[] FindPieces() => _mesh is not null
        ? [(new ModelMesh(_mesh), "painted")]
        : PiecesOf(Model.Length > 0 ? Models.Find(Model) : null, Parts);
}
