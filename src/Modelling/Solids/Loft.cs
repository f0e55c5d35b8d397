namespace Bramblemane.Modelling;

/// <summary>A limb: rounded cross sections along a soft curve.</summary>
public sealed class Loft : Solid
{
    /// <summary>How many straight pieces follow the curve between two rings.</summary>
    private const int PiecesPerRing = 4;

    /// <summary>
    /// Each ring is [x, y, z, half width, height above the centre, depth below it, squareness]. "Above" is at a right
    /// angle to the limb: the crest of a neck, the front of a leg. Squareness 2 is an ellipse and may be left out.
    /// </summary>
    [Required]
    public float[][] Rings = [];

    /// <summary>The direction that widths are measured in.</summary>
    public Vector3 Across = Vector3.UnitX;

    /// <summary>The ring, or place between two rings, where each bone after the first takes over.</summary>
    public float[] Joints = [];

    /// <summary>How many rings a bone needs to hand over to the next.</summary>
    public float Handover = 0.5f;

    private Piece[]? _pieces;

    private Piece[] Pieces => _pieces ??= Divide();

    public override void Bind(Vector3 point, float height, float scale, List<BoneHold> holds)
    {
        if (Bones.Length == 0 || Does != Joining.Add)
        {
            return;
        }

        if (Pair)
        {
            point.X = MathF.Abs(point.X);
        }

        var distance = Measure(point, out var ring) * scale;
        var strength = Hold.At(height);
        for (var bone = 0; bone < Bones.Length; bone++)
        {
            var taken = bone == 0 ? 1 : Soft.Step(Joints[bone - 1] - Handover, Joints[bone - 1] + Handover, ring);
            var left = bone == Bones.Length - 1 ? 1 : 1 - Soft.Step(Joints[bone] - Handover, Joints[bone] + Handover, ring);
            if (taken * left > 0)
            {
                holds.Add(new BoneHold(Bones[bone], distance, Grip, strength * taken * left));
            }
        }
    }

    protected override Extent FindExtent()
    {
        var around = Extent.Nothing;
        foreach (var piece in Pieces)
        {
            around = around.With(Extent.Around(piece.From, piece.Thickest)).With(Extent.Around(piece.From + piece.Way, piece.Thickest));
        }

        return around;
    }

    protected override float Measure(Vector3 point) => Measure(point, out _);

    private float Measure(Vector3 point, out float ring)
    {
        ring = 0;
        var nearest = float.PositiveInfinity;
        foreach (ref readonly var piece in Pieces.AsSpan())
        {
            if (nearest < float.PositiveInfinity)
            {
                var least = nearest + piece.Reach;
                if (least < 0 || Vector3.DistanceSquared(point, piece.Middle) > least * least)
                {
                    continue;
                }
            }

            var distance = piece.Measure(point, out var share);
            if (distance < nearest)
            {
                nearest = distance;
                ring = piece.Ring + (share / PiecesPerRing);
            }
        }

        return nearest;
    }

    private Piece[] Divide()
    {
        var count = (Rings.Length - 1) * PiecesPerRing;
        var rings = new Ring[count + 1];
        for (var index = 0; index <= count; index++)
        {
            rings[index] = At(index / (float)PiecesPerRing);
        }

        Vector3 Direction(int index) =>
            Vector3.Normalize(rings[Math.Min(index + 1, count)].Centre - rings[Math.Max(index - 1, 0)].Centre);

        var pieces = new Piece[count];
        for (var index = 0; index < count; index++)
        {
            pieces[index] = new Piece(
                rings[index], rings[index + 1], Direction(index), Direction(index + 1), Across, index / (float)PiecesPerRing);
        }

        return pieces;
    }

    private Ring At(float position)
    {
        var index = Math.Min((int)position, Rings.Length - 2);
        var share = position - index;
        Span<float> values = stackalloc float[7];
        for (var value = 0; value < 7; value++)
        {
            var from = Read(index, value);
            var to = Read(index + 1, value);

            // Beyond the ends the curve goes straight on and the thickness stays.
            var goesOn = value < 3;
            var before = index > 0 ? Read(index - 1, value) : goesOn ? (2 * from) - to : from;
            var after = index + 2 < Rings.Length ? Read(index + 2, value) : goesOn ? (2 * to) - from : to;
            values[value] = value == 6 ? Soft.Mix(from, to, share) : Soft.Spline(before, from, to, after, share);
        }

        return new Ring(new Vector3(values[0], values[1], values[2]), values[3], values[4], values[5], values[6]);
    }

    private float Read(int ring, int value)
    {
        var written = Rings[ring];
        return value < written.Length ? written[value] : value switch
        {
            // A ring that names only its width is round.
            4 or 5 => written[Math.Min(3, written.Length - 1)],
            _ => 2,
        };
    }

    private readonly record struct Ring(Vector3 Centre, float Width, float Above, float Below, float Squareness);

    /// <summary>A straight piece between two rings.</summary>
    private readonly struct Piece
    {
        private readonly Ring _from;
        private readonly Ring _to;
        private readonly Vector3 _fromDirection;
        private readonly Vector3 _toDirection;
        private readonly Vector3 _across;
        private readonly float _perLengthSquared;

        public Piece(Ring from, Ring to, Vector3 fromDirection, Vector3 toDirection, Vector3 across, float ring)
        {
            _from = from;
            _to = to;
            _fromDirection = fromDirection;
            _toDirection = toDirection;
            Ring = ring;
            Way = to.Centre - from.Centre;
            _perLengthSquared = 1 / Way.LengthSquared();
            var along = Vector3.Normalize(Way);
            _across = Vector3.Normalize(across - (along * Vector3.Dot(across, along)));
            Middle = from.Centre + (Way / 2);

            // Sections squarer than an ellipse reach further than their half axes.
            var corner = MathF.Pow(2, 0.5f - (1 / MathF.Max(2, MathF.Max(from.Squareness, to.Squareness))));
            Thickest = corner * MathF.Max(
                MathF.Max(from.Width, MathF.Max(from.Above, from.Below)),
                MathF.Max(to.Width, MathF.Max(to.Above, to.Below)));
            Reach = (Way.Length() / 2) + Thickest;
        }

        public float Ring { get; }

        public Vector3 Way { get; }

        public Vector3 Middle { get; }

        public Vector3 From => _from.Centre;

        public float Thickest { get; }

        public float Reach { get; }

        public float Measure(Vector3 point, out float share)
        {
            var offset = point - _from.Centre;
            share = Soft.Clamp01(Vector3.Dot(offset, Way) * _perLengthSquared);
            offset -= Way * share;

            // The section's plane turns evenly from ring to ring; a fixed one would leave ridges at bends.
            var along = Vector3.Normalize(Vector3.Lerp(_fromDirection, _toDirection, share));
            var across = Vector3.Normalize(_across - (along * Vector3.Dot(_across, along)));
            var up = Vector3.Dot(offset, Vector3.Cross(along, across));
            var width = Soft.Mix(_from.Width, _to.Width, share);
            var height = up > 0 ? Soft.Mix(_from.Above, _to.Above, share) : Soft.Mix(_from.Below, _to.Below, share);
            var squareness = Soft.Mix(_from.Squareness, _to.Squareness, share);
            var thinner = MathF.Min(width, height);
            var x = MathF.Abs(Vector3.Dot(offset, across)) / width;
            var y = MathF.Abs(up) / height;
            var z = MathF.Abs(Vector3.Dot(offset, along)) / thinner;
            var norm = squareness == 2
                ? MathF.Sqrt((x * x) + (y * y) + (z * z))
                : MathF.Pow(MathF.Pow(x, squareness) + MathF.Pow(y, squareness) + MathF.Pow(z, squareness), 1 / squareness);
            return norm < 1e-4f ? -thinner : norm < 1 ? (norm - 1) * thinner : offset.Length() * (1 - (1 / norm));
        }
    }
}
