using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The occluders around a point: the land, what grows on it, and every rigid model that nobody
/// wears or carries. It goes by what is drawn, so a roof needs no collider to count.
/// </summary>
public sealed class Surroundings
{
    /// <summary>It holds for this many metres and seconds, so that it need not be gathered in every step.</summary>
    private const float Spare = 3;
    private const float Seconds = 0.5f;

    private readonly List<(MeshFaces Faces, Matrix4x4 ToLocal)> _things = [];
    private readonly HeightField? _ground;
    private readonly Vector3 _center;
    private readonly float _reach;
    private readonly double _gatheredAt = Clock.UnscaledTime;

    /// <param name="seesThroughTrees">For a view before which trees and bushes dissolve; see <see cref="Camera.Clearance"/>.</param>
    public Surroundings(Vector3 center, float reach, int mask, bool seesThroughTrees = false)
    {
        (_center, _reach) = (center, reach + Spare);
        foreach (var renderer in Renderer.AllShown)
        {
            if (renderer is MeshRenderer rigid && Layers.Contains(mask, rigid.SceneObject.Layer) && IsNear(rigid.Bounds) && Hides(rigid))
            {
                foreach (var mesh in rigid.Meshes)
                {
                    Add(mesh, rigid.Transform.World);
                }
            }
        }

        if (Terrain.Current is not { } terrain || !Layers.Contains(mask, terrain.SceneObject.Layer))
        {
            return;
        }

        _ground = terrain.Heights;
        foreach (var (mesh, plant) in terrain.Standing(seesThroughTrees))
        {
            if (IsNear(Bounds.Around(plant.Foot, mesh.Box.Size * plant.Size)))
            {
                Add(mesh, plant.World);
            }
        }
    }

    /// <summary>How much of the way between two points one can see: 1 when nothing stands between.</summary>
    public float FreeShare(Vector3 from, Vector3 to)
    {
        var length = Vector3.Distance(from, to);
        var share = _ground is not null && GroundRay.Cast(_ground, from, (to - from) / length, length, out var distance, out _) ? distance / length : 1;
        foreach (var (faces, toLocal) in _things)
        {
            share = faces.FreeShare(Vector3.Transform(from, toLocal), Vector3.TransformNormal(to - from, toLocal), share);
        }

        return share;
    }

    internal bool Covers(Vector3 center, float reach) =>
        Vector3.Distance(center, _center) + reach <= _reach && Clock.UnscaledTime - _gatheredAt < Seconds;

    private static bool Hides(MeshRenderer rigid) =>
        !rigid.IsTransparent && rigid.SceneObject.GetInParents<IMover>() is null && rigid.SceneObject.GetInParents<SkeletonPose>() is null;

    private bool IsNear(Bounds box) => Vector3.DistanceSquared(box.Nearest(_center), _center) < _reach * _reach;

    private void Add(ModelMesh mesh, Matrix4x4 world)
    {
        if (Matrix4x4.Invert(world, out var toLocal))
        {
            _things.Add((mesh.Faces, toLocal));
        }
    }
}
