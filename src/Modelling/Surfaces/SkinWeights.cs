/*
 * Works out how strongly each bone moves each point of a skin. A point inside an anchor belongs to
 * that bone alone; elsewhere the flesh reports its bones' distances, and nearer bones get larger
 * shares. For a whole surface these rows are then averaged with their neighbours in three rounds,
 * and Strongest packs a row into bytes. Points with negative x count as left.
 */
namespace Bramblemane.Modelling;

/// <summary>Which bones move a point of the skin, and how much.</summary>
public sealed class SkinWeights(Rig rig, Solid flesh, IReadOnlyList<Anchor> anchors)
{
    /// <summary>One row of shares per point, evened out over the surface so that joints bend softly.</summary>
    public float[][] Of(Surface surface)
    {
        var shares = new float[surface.Points.Length][];
        // Each worker has its own list of holds, reused from point to point, and writes only the
        // row of its index, so no lock is needed.
        Parallel.For(0, shares.Length, () => new List<BoneHold>(), (index, _, holds) =>
        {
            shares[index] = At(surface.Points[index], holds);
            return holds;
        }, static _ => { });

        var neighbours = Neighbours(surface);
        for (var round = 0; round < 3; round++)
        {
            // Every round reads the old rows and writes new ones, so the order of the points has
            // no influence.
            var smooth = new float[shares.Length][];
            Parallel.For(0, shares.Length, index =>
            {
                var row = smooth[index] = new float[rig.BoneCount];
                foreach (var neighbour in neighbours[index])
                {
                    // Half of a row comes from the neighbours in equal parts: with five of them,
                    // each gives a tenth. Anchored points are averaged too, so at the rim of an
                    // anchor other bones gain some share.
                    Add(row, shares[neighbour], 0.5f / neighbours[index].Count);
                }

                Add(row, shares[index], 0.5f);
            });
            shares = smooth;
        }

        return shares;
    }

    public float[] At(Vector3 point) => At(point, []);

    /// <summary>The four strongest bones with shares that add up to exactly one.</summary>
    public static (Byte4 Bones, Byte4 Weights) Strongest(float[] shares)
    {
        Span<int> bones = stackalloc int[4];
        Span<float> best = stackalloc float[4];
        bones.Clear();
        best.Clear();
        for (var bone = 0; bone < shares.Length; bone++)
        {
            for (var rank = 0; rank < 4; rank++)
            {
                // Equal shares go on to the next rank, so the lower bone index stays ahead, and a
                // share of zero is not entered.
                if (shares[bone] <= best[rank])
                {
                    continue;
                }

                // Moves the weaker ones down a rank to make room; the fourth falls out.
                best[rank..3].CopyTo(best[(rank + 1)..]);
                bones[rank..3].CopyTo(bones[(rank + 1)..]);
                best[rank] = shares[bone];
                bones[rank] = bone;
                break;
            }
        }

        var sum = best[0] + best[1] + best[2] + best[3];
        if (sum <= 0)
        {
            return (default, new Byte4(255, 0, 0, 0));
        }

        var second = (byte)MathF.Round(best[1] / sum * 255);
        var third = (byte)MathF.Round(best[2] / sum * 255);
        var fourth = (byte)MathF.Round(best[3] / sum * 255);
        // The strongest takes what is left of 255, which absorbs the rounding: four equal shares
        // give 64 to each of the others and 63 to it. Bone indices must fit into a byte.
        return (
            new Byte4((byte)bones[0], (byte)bones[1], (byte)bones[2], (byte)bones[3]),
            new Byte4((byte)(255 - second - third - fourth), second, third, fourth));
    }

    private static void Add(float[] row, float[] other, float share)
    {
        for (var bone = 0; bone < row.Length; bone++)
        {
            row[bone] += other[bone] * share;
        }
    }

    /// <summary>
    /// Sets, because two triangles beside an edge would otherwise count the same neighbour twice.
    /// </summary>
    private static HashSet<int>[] Neighbours(Surface surface)
    {
        var neighbours = new HashSet<int>[surface.Points.Length];
        for (var point = 0; point < neighbours.Length; point++)
        {
            neighbours[point] = [];
        }

        for (var corner = 0; corner < surface.Corners.Length; corner += 3)
        {
            var (first, second, third) = (surface.Corners[corner], surface.Corners[corner + 1], surface.Corners[corner + 2]);
            neighbours[first].UnionWith([second, third]);
            neighbours[second].UnionWith([first, third]);
            neighbours[third].UnionWith([first, second]);
        }

        return neighbours;
    }

    private float[] At(Vector3 point, List<BoneHold> holds)
    {
        var shares = new float[rig.BoneCount];
        var isLeft = point.X < 0;
        // The first anchor that contains the point wins, so their order matters where they
        // overlap.
        foreach (var anchor in anchors)
        {
            if (anchor.In!.Distance(point) < 0)
            {
                shares[rig.IndexOf(anchor.Bone, isLeft)] = 1;
                return shares;
            }
        }

        holds.Clear();
        flesh.Bind(point, point.Y, 1, holds);
        var nearest = float.PositiveInfinity;
        foreach (var hold in holds)
        {
            nearest = MathF.Min(nearest, hold.Distance);
        }

        var sum = 0f;
        foreach (var hold in holds)
        {
            // The nearest bone has the exponent zero and keeps its full strength. With a grip of
            // 0.03, a bone 0.03 further away has about 0.37 of its own.
            var share = MathF.Exp((nearest - hold.Distance) / hold.Grip) * hold.Strength;
            shares[rig.IndexOf(hold.Bone, isLeft)] += share;
            sum += share;
        }

        // Nothing claimed the point, so the bone at index 0 carries it instead of a division by
        // zero.
        if (sum <= 0)
        {
            shares[0] = 1;
            return shares;
        }

        for (var bone = 0; bone < shares.Length; bone++)
        {
            shares[bone] /= sum;
        }

        return shares;
    }
}

/// <summary>A region that one bone moves alone, such as a hoof.</summary>
public sealed class Anchor
{
    [Required]
    public string Bone = "";

    /// <summary>
    /// Must be set before weights are asked for, since At measures its distance for points that no
    /// earlier anchor has claimed.
    /// </summary>
    [Required]
    public Solid? In;
}
