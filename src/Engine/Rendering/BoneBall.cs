using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A bounding sphere: holds all points of a mesh that a bone has a share in, so that the bones tell how far a bent body reaches.</summary>
internal readonly record struct BoneBall(int Bone, Vector3 Center, float Radius)
{
    public static BoneBall[] Around(MeshVertex[] vertices)
    {
        var boxes = new Bounds?[byte.MaxValue + 1];
        foreach (var vertex in vertices)
        {
            var (bones, weights) = (vertex.Bones, vertex.Weights);
            Take(bones.X, weights.X, vertex.Position);
            Take(bones.Y, weights.Y, vertex.Position);
            Take(bones.Z, weights.Z, vertex.Position);
            Take(bones.W, weights.W, vertex.Position);
        }

        return [.. boxes.Index().Where(entry => entry.Item is not null)
            .Select(entry => new BoneBall(entry.Index, entry.Item!.Value.Center, entry.Item.Value.HalfSize.Length()))];

        void Take(byte bone, byte weight, Vector3 point)
        {
            if (weight > 0)
            {
                var here = new Bounds(point, point);
                boxes[bone] = boxes[bone]?.Join(here) ?? here;
            }
        }
    }
}
