using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Shows parts of a model that bend with the bones of the nearest <see cref="SkeletonPose"/> above this object. Bones are
/// found by name, so a mane, a saddle or a coat made for the same skeleton can be hung on and taken off at any time.
/// </summary>
public sealed class SkinnedRenderer : Renderer
{
    private static readonly Vector4[] Unposed = [.. Enumerable.Range(0, BonePalette.MostBones)
        .SelectMany(_ => new[] { Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ })];

    private string _model = "";
    private string[] _parts = [];
    private (ModelMesh Mesh, string Material)[]? _pieces;
    private Transform? _boundUnder;
    private SkeletonPose? _pose;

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

    /// <summary>The bones it follows; null leaves it at rest.</summary>
    public SkeletonPose? Pose
    {
        get
        {
            if (_boundUnder != Transform.Parent || !_pose.IsAlive())
            {
                _boundUnder = Transform.Parent;
                _pose = SceneObject.GetInParents<SkeletonPose>();
            }

            return _pose;
        }
    }

    public override Bounds Bounds
    {
        get
        {
            if (Pieces.Length == 0)
            {
                return Bounds.Around(Transform.Position, Vector3.Zero);
            }

            var palette = Palette;
            var box = BoxOf(Pieces[0].Mesh, palette);
            for (var slot = 1; slot < Pieces.Length; slot++)
            {
                box = box.Join(BoxOf(Pieces[slot].Mesh, palette));
            }

            return ToWorld(box, Place.World);
        }
    }

    internal override bool Moves => true;

    protected override Transform Place => Pose?.Transform ?? Transform;

    private BonePalette? Palette => Pose is { Skeleton: not null } pose && Models.Find(Model)?.Skeleton is { } skeleton
        ? BonePalette.Of(pose, skeleton)
        : null;

    private (ModelMesh Mesh, string Material)[] Pieces =>
        _pieces ??= MeshRenderer.PiecesOf(Model.Length > 0 ? Models.Find(Model) : null, Parts);

    internal override void Paint(PaintPass pass)
    {
        var world = WorldAt(pass.Blend);
        var bones = BonesAt(pass.Blend);
        var lamps = pass.LampsOn(this);
        var radius = Pose?.Skeleton is { } skeleton ? BonePalette.RadiusOf(skeleton) : Bounds.HalfSize.Length();
        for (var slot = 0; slot < Pieces.Length; slot++)
        {
            if (MaterialAt(slot) is { } material)
            {
                pass.PaintSkinned(pass.Choose(Pieces[slot].Mesh, radius, world.Translation, isBody: true), material, world, bones, lamps);
            }
        }
    }

    protected override Material? UsualMaterial(int slot) =>
        slot < Pieces.Length ? Assets.Find<Material>(Pieces[slot].Material) : null;

    private static Bounds BoxOf(ModelMesh mesh, BonePalette? palette) =>
        palette is null || mesh.Balls.Length == 0 ? mesh.Box : palette.BoxOf(mesh.Balls);

    private ReadOnlySpan<Vector4> BonesAt(float blend) => Palette is { } palette ? palette.RowsAt(blend) : Unposed;
}
