/*
 * Sweeps a ring of points along each given path and appends the resulting tube to one growing
 * mesh. A kind of growth first scales its number with CountOf, draws its variation from Random,
 * obtains a bone function and then calls Add, which asks that function once per ring. Vertices,
 * corners and the random sequence are shared by the locks of one cutter, so Hair gives each level,
 * built in parallel, a cutter of its own.
 */
namespace Bramblemane.Modelling;

/// <summary>The bones that move a place along a lock, with shares that add up to 255.</summary>
public delegate (Byte4 Bones, Byte4 Weights) LockBones(float along);

/// <summary>Turns drawn lines into lens-shaped locks of one mesh.</summary>
public sealed class LockCutter(Solid body, Rig? rig, Thinning thinning, Random random)
{
    private static readonly LockBones Still = _ => (default, new Byte4(255, 0, 0, 0));

    /// <summary>
    /// Null exactly when there is no rig; every lock is then bound wholly to bone 0 through Still.
    /// </summary>
    private readonly SkinWeights? _weights = rig is null ? null : new SkinWeights(rig, body, []);

    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Corners { get; } = [];

    public Solid Body => body;

    public Thinning Thinning => thinning;

    /// <summary>
    /// Draws from the same sequence as Add, so one extra call changes every later lock.
    /// </summary>
    public float Random(float least, float most) => least + ((most - least) * random.NextSingle());

    /// <summary>
    /// Halves round to even: 25 at a share of 0.5 gives 12. A small count can reach 0, which Bundle
    /// and Comb raise again.
    /// </summary>
    public int CountOf(int fullCount) => (int)MathF.Round(fullCount * thinning.Count);

    /// <summary>The two bones that move the body there move the whole lock.</summary>
    public LockBones BonesAt(Vector3 place)
    {
        if (_weights is null)
        {
            return Still;
        }

        var (bones, weights) = SkinWeights.Strongest(_weights.At(place));
        // Only two bones are kept, so their weights are scaled up to fill 255: 150 and 50 give a
        // share of 0.25, stored as 191 and 64. The lower bound of 1 avoids dividing by zero.
        var held = Between(bones.X, bones.Y, weights.Y / (float)Math.Max(1, weights.X + weights.Y));
        return _ => held;
    }

    /// <summary>The root stays on the body; the rest hangs from the two bones of a row between which the root lies.</summary>
    public LockBones BonesHanging(string[] bones, Vector3 root)
    {
        if (rig is null || _weights is null)
        {
            return Still;
        }

        var indices = Array.ConvertAll(bones, rig.IndexOf);
        var nearest = float.PositiveInfinity;
        var (first, second, share) = (0, 0, 0f);
        for (var next = 1; next < indices.Length; next++)
        {
            var from = rig.PlaceOf(indices[next - 1]);
            var way = rig.PlaceOf(indices[next]) - from;
            // The root is projected onto each stretch between neighbouring bones and held within
            // its ends; the nearest stretch wins, the earlier one on a tie.
            var reached = Soft.Clamp01(Vector3.Dot(root - from, way) / way.LengthSquared());
            var distance = Vector3.Distance(root, from + (way * reached));
            if (distance < nearest)
            {
                (nearest, first, second, share) = (distance, indices[next - 1], indices[next], reached);
            }
        }

        var skin = _weights.At(root);
        return along =>
        {
            var hanging = Soft.Step(0, 0.45f, along);
            // Makes a fresh array for each ring, because the captured skin shares must stay
            // unchanged for the next. What the skin loses, the two hanging bones gain, until they
            // carry everything from 0.45 onwards.
            var shares = Array.ConvertAll(skin, held => held * (1 - hanging));
            shares[first] += (1 - share) * hanging;
            shares[second] += share * hanging;
            return SkinWeights.Strongest(shares);
        };
    }

    /// <summary>Bones that take over from one another along a lock that begins <paramref name="start"/> along the line.</summary>
    public LockBones BonesAlong(string[] bones, float start = 0)
    {
        if (rig is null)
        {
            return Still;
        }

        var indices = Array.ConvertAll(bones, rig.IndexOf);
        return along =>
        {
            // A start above 0 holds the whole lock at one place in the row; otherwise the place
            // follows the lock. The factor 1.1 reaches the last bone early: with three bones, at
            // about 0.91 of the length.
            var position = MathF.Max(start, start > 0 ? start : along) * (indices.Length - 1) * 1.1f;
            var first = Math.Min((int)position, indices.Length - 1);
            var second = Math.Min(first + 1, indices.Length - 1);
            return Between(indices[first], indices[second], first == second ? 0 : Soft.Step(0, 1, position - first));
        };
    }

    /// <summary>
    /// Needs at least two points, with one normal for each.
    /// </summary>
    public void Add(Vector3[] path, Vector3[] normals, Locks kind, LockBones bones)
    {
        var first = Vertices.Count;
        var around = thinning.Around;
        var chance = random.NextSingle();
        for (var step = 0; step < path.Length; step++)
        {
            var along = step / (path.Length - 1f);
            var way = Vector3.Normalize(path[Math.Min(step + 1, path.Length - 1)] - path[Math.Max(step - 1, 0)]);
            // Removes the part of the normal that runs along the lock, so that the ring stands
            // square to the path.
            var normal = Vector3.Normalize(normals[step] - (way * Vector3.Dot(normals[step], way)));
            var across = Vector3.Cross(normal, way);
            var pointed = along < kind.Tip ? 1 : MathF.Pow(1 - Soft.Clamp01((along - kind.Tip) / (1 - kind.Tip)), 0.75f);
            // Half the lock's breadth: 55% at the root, full from 0.3 and narrowing past Tip. The
            // added 2 mm keep the last ring from shrinking to nothing.
            var width = (kind.Width * thinning.Width * (0.55f + (0.45f * Soft.Step(0, 0.3f, along))) * pointed) + 0.002f;
            var thick = kind.Thick * (1 - (0.6f * along));
            var (held, weights) = bones(along);
            for (var corner = 0; corner < around; corner++)
            {
                var (sine, cosine) = MathF.SinCos(corner * MathF.Tau / around);
                var place = path[step] + (across * (width * cosine)) + (normal * (thick * sine));
                Vertices.Add(new MeshVertex
                {
                    Position = place,
                    Rest = place,
                    Normal = Vector3.Normalize((across * (cosine * 0.7f)) + (normal * (sine + 0.15f))),
                    Texture = new Vector2((cosine * 0.5f) + 0.5f + (chance * 7), along),
                    Paint = Byte4.FromShares(new Vector4(
                        0.3f + (0.45f * along) + ((chance - 0.5f) * 0.3f), Soft.Mix(0.62f, 1, Soft.Step(0, 0.5f, along)), 0, 0)),
                    Bones = held,
                    Weights = weights,
                });
            }
        }

        for (var step = 0; step < path.Length - 1; step++)
        {
            for (var corner = 0; corner < around; corner++)
            {
                var here = first + (step * around) + corner;
                var next = first + (step * around) + ((corner + 1) % around);
                // Two triangles join each pair of neighbouring corners to the next ring; the ends
                // stay open. With six around, corner 5 connects back to corner 0.
                Corners.AddRange([here, next, here + around, next, next + around, here + around]);
            }
        }
    }

    private static (Byte4 Bones, Byte4 Weights) Between(int first, int second, float share)
    {
        // The first bone takes the remainder, so rounding never breaks the sum of 255. The share
        // must lie between 0 and 1.
        var weight = (byte)MathF.Round(share * 255);
        return (new Byte4((byte)first, (byte)second, 0, 0), new Byte4((byte)(255 - weight), weight, 0, 0));
    }
}
