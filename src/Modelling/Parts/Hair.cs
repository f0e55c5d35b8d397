namespace Bramblemane.Modelling;

/// <summary>Flat pointed locks, drawn with the hair material, which lets their ends sway.</summary>
public sealed class Hair : Part
{
    /// <summary>How each level of detail thins the hair out: share of the locks, their width, steps along, corners around.</summary>
    private static readonly Thinning[] Levels = [new(1, 1, 9, 6), new(0.5f, 1.75f, 6, 4), new(0.28f, 2.7f, 4, 4)];

    /// <summary>The body that the hair stays outside of and moves with.</summary>
    [Required]
    public Form? On;

    [Required]
    public List<Locks> Of = [];

    public int Seed = 3;

    public override MeshData[] Shape(Rig? rig)
    {
        var levels = new MeshData[Levels.Length];
        Parallel.For(0, levels.Length, level =>
        {
            var cutter = new LockCutter(On!.Solid!, rig, Levels[level], new Random(Seed));
            foreach (var locks in Of)
            {
                locks.Grow(cutter);
            }

            levels[level] = Finish(cutter.Vertices, cutter.Corners);
        });
        return levels;
    }
}

/// <summary>What a level of detail keeps of the hair.</summary>
public readonly record struct Thinning(float Count, float Width, int Steps, int Around);

/// <summary>A kind of growth: many locks that follow the same rule.</summary>
public abstract class Locks
{
    public float Width = 0.05f;
    public float Thick = 0.018f;

    /// <summary>Where along its length a lock begins to run out into its point.</summary>
    public float Tip = 0.45f;

    public abstract void Grow(LockCutter cutter);
}

/// <summary>Locks that stand on a line and fall to the sides, as a mane does.</summary>
public sealed class Fall : Locks
{
    /// <summary>The line of roots.</summary>
    [Required]
    public List<Vector3> Roots = [];

    /// <summary>How many stand on the line for each side.</summary>
    public int Count = 25;

    /// <summary>Length at the ends of the line, and in its middle.</summary>
    public Vector2 Length = new(0.25f, 0.45f);

    /// <summary>How much shorter the hair of the left side is.</summary>
    public float LeftLength = 0.8f;

    /// <summary>How far a lock rises before it falls.</summary>
    public float Stand = 0.6f;

    /// <summary>How far it is combed backwards: least and most.</summary>
    public Vector2 Back = new(0.1f, 0.8f);

    /// <summary>How wavy it falls.</summary>
    public float Wave;

    /// <summary>How closely its ends lie against the body: 0 lets them fall freely.</summary>
    public float Cling;

    /// <summary>Bones along the line of roots, from which the locks hang.</summary>
    [Required]
    public string[] Bones = [];

    public override void Grow(LockCutter cutter)
    {
        var count = cutter.CountOf(Count);
        for (var index = 0; index < count; index++)
        {
            var share = index / (count - 1f);
            var length = Soft.Mix(Length.X, Length.Y, MathF.Sin(share * MathF.PI * 0.8f)) * cutter.Random(0.78f, 1.18f);
            Hang(cutter, Soft.Along(Roots, share) + new Vector3(0.003f, 0, 0), 1, length);
            Hang(cutter, Soft.Along(Roots, share - 0.02f) - new Vector3(0.005f, 0, 0), -1, length * LeftLength);
        }
    }

    private void Hang(LockCutter cutter, Vector3 root, int side, float length)
    {
        var body = cutter.Body;
        for (var step = 0; step < 8; step++)
        {
            root -= body.Slope(root, 0.01f) * (body.Distance(root) * 0.8f);
        }

        var steps = cutter.Thinning.Steps;
        var path = new Vector3[steps];
        var normals = new Vector3[steps];
        var back = cutter.Random(Back.X, Back.Y);
        var clearance = cutter.Random(0.016f, 0.032f);
        var phase = cutter.Random(0, MathF.Tau);
        var place = root;
        var way = Vector3.Normalize(new Vector3(side * 0.55f, Stand, -0.15f));
        for (var step = 0; step < steps; step++)
        {
            var slope = Vector3.Normalize(body.Slope(place, 0.01f));
            var distance = body.Distance(place);
            if (distance < clearance)
            {
                place += slope * ((clearance - distance) * (step == 0 ? 0.2f : 1));
            }

            var share = step / (steps - 1f);
            place -= slope * (MathF.Max(0, distance - clearance) * Cling * share);
            path[step] = place + new Vector3(0, 0, Wave * share * MathF.Sin((share * 9) + phase));
            normals[step] = Vector3.Normalize(slope + new Vector3(side * 0.3f, 0.15f, 0));
            way = Vector3.Normalize(way + new Vector3(side * 0.1f, -0.85f, -back * 0.35f));
            var into = Vector3.Dot(way, slope);
            if (distance < 0.04f && into < 0)
            {
                way = Vector3.Normalize(way - (slope * into));
            }

            place += way * (length / (steps - 1));
        }

        cutter.Add(path, normals, this, cutter.BonesHanging(Bones, root));
    }
}

/// <summary>Locks that follow one drawn line together: a tail, a fringe, a ponytail.</summary>
public sealed class Bundle : Locks
{
    [Required]
    public List<Vector3> Path = [];

    public int Count = 5;

    /// <summary>How far the locks lie beside the line, each way.</summary>
    public Vector3 Spread = new(0.02f, 0, 0.02f);

    /// <summary>How much wider the bundle is in its middle than at the root.</summary>
    public float Swell;

    /// <summary>Least and most of the line that a lock follows.</summary>
    public Vector2 Length = new(0.88f, 1.05f);

    /// <summary>The bones along the line; none means the one nearest to the root.</summary>
    public string[] Bones = [];

    /// <summary>How far outside the body it is kept; 0 lets it cross the surface.</summary>
    public float Above;

    /// <summary>The side the flat locks turn outwards; none means away from the line.</summary>
    public Vector3 Facing;

    /// <summary>A twin on the other side.</summary>
    public bool Pair;

    public override void Grow(LockCutter cutter)
    {
        var count = Math.Max(1, cutter.CountOf(Count));
        for (var index = 0; index < count; index++)
        {
            // Sunflower order fills a round bundle evenly with any number of locks.
            var angle = index * 2.399f;
            var radius = count == 1 ? 0 : MathF.Sqrt((index + 0.5f) / count);
            var offset = new Vector3(MathF.Sin(angle) * radius, 0, MathF.Cos(angle) * radius);
            var length = count == 1 ? 1 : cutter.Random(Length.X, Length.Y) * (1 - (0.12f * radius));
            Draw(cutter, offset, length, index, 1);
            if (Pair)
            {
                Draw(cutter, offset, length, index, -1);
            }
        }
    }

    private void Draw(LockCutter cutter, Vector3 offset, float length, int index, int side)
    {
        var steps = cutter.Thinning.Steps + 2;
        var path = new Vector3[steps];
        var normals = new Vector3[steps];
        var mirror = new Vector3(side, 1, 1);
        for (var step = 0; step < steps; step++)
        {
            var share = step / (steps - 1f) * length;
            var spread = Spread * (1 + (Swell * MathF.Sin(MathF.PI * Soft.Clamp01(share * 0.82f))));
            var place = Soft.Along(Path, share) + (offset * spread)
                + (new Vector3(0.014f * MathF.Sin((share * 5) + (index * 2)), 0, 0.012f * MathF.Sin((share * 6) + index)) * MathF.Min(1, spread.Length() * 12));
            var outward = Facing == default ? new Vector3(offset.X, 0.15f, offset.Z - 0.35f) : Facing + (offset * 0.5f);
            if (Above > 0)
            {
                var slope = Vector3.Normalize(cutter.Body.Slope(place, 0.01f));
                place += slope * MathF.Max(0, Above - cutter.Body.Distance(place));
                outward = slope + (outward * 0.5f);
            }

            path[step] = place * mirror;
            normals[step] = Vector3.Normalize(outward * mirror);
        }

        cutter.Add(path, normals, this, Bones.Length > 0 ? cutter.BonesAlong(Bones) : cutter.BonesAt(path[0]));
    }
}

/// <summary>A plait: links laid left and right along a line.</summary>
public sealed class Plait : Locks
{
    [Required]
    public List<Vector3> Path = [];

    public int Links = 9;

    public string[] Bones = ["Head"];

    public bool Pair;

    public override void Grow(LockCutter cutter)
    {
        foreach (var twin in Pair ? (ReadOnlySpan<int>)[1, -1] : [1])
        {
            for (var link = 0; link < Links; link++)
            {
                var share = link / (Links - 1f);
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                {
                    Lay(cutter, share, side, twin);
                }
            }
        }
    }

    private void Lay(LockCutter cutter, float share, int side, int twin)
    {
        const int Steps = 5;
        var from = Soft.Along(Path, share);
        var way = Vector3.Normalize(Soft.Along(Path, share + 0.05f) - Soft.Along(Path, share - 0.05f));
        var outward = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitX));
        var mirror = new Vector3(twin, 1, 1);
        var path = new Vector3[Steps];
        var normals = new Vector3[Steps];
        for (var step = 0; step < Steps; step++)
        {
            var along = step / (Steps - 1f);
            var aside = side * Width * ((0.9f * (1 - along)) + 0.08f) * (1 - (0.3f * share));
            path[step] = (from + (way * (along * Width * 2.2f)) + (outward * (0.4f * Width * MathF.Sin(along * MathF.PI))) + new Vector3(aside, 0, 0)) * mirror;
            normals[step] = Vector3.Normalize((outward + new Vector3(side * 0.5f, 0.1f, 0)) * mirror);
        }

        cutter.Add(path, normals, this, cutter.BonesAlong(Bones, share));
    }
}

/// <summary>Locks laid side by side over the body: each begins on one line, passes over a second and ends on a third.</summary>
public sealed class Comb : Locks
{
    [Required]
    public List<Vector3> From = [];

    public List<Vector3> Over = [];

    [Required]
    public List<Vector3> To = [];

    public int Count = 12;

    /// <summary>How far outside the body the locks lie.</summary>
    public float Above = 0.016f;

    /// <summary>How much single locks are longer or shorter.</summary>
    public float Uneven = 0.06f;

    /// <summary>The bone that carries them; none means the body's own beneath each root.</summary>
    public string Bone = "";

    public bool Pair;

    public override void Grow(LockCutter cutter)
    {
        var count = Math.Max(2, cutter.CountOf(Count));
        for (var index = 0; index < count; index++)
        {
            var share = index / (count - 1f);
            var end = Soft.Along(To, share);
            List<Vector3> line = Over.Count > 0
                ? [Soft.Along(From, share), Soft.Along(Over, share), end]
                : [Soft.Along(From, share), end];
            Lay(cutter, line, index, 1);
            if (Pair)
            {
                Lay(cutter, line, index, -1);
            }
        }
    }

    private void Lay(LockCutter cutter, List<Vector3> line, int index, int side)
    {
        var steps = cutter.Thinning.Steps;
        var mirror = new Vector3(side, 1, 1);
        var length = 1 + cutter.Random(-Uneven, Uneven);
        var path = new Vector3[steps];
        var normals = new Vector3[steps];
        for (var step = 0; step < steps; step++)
        {
            var share = step / (steps - 1f);
            var place = (share <= 0.999f || length <= 1 ? Soft.Along(line, share * MathF.Min(1, length)) : line[^1]) * mirror;

            // Every other lock lies a little higher, so that they overlap like shingles.
            var above = Above + ((index % 2) * 0.3f * Thick);
            var slope = Vector3.Normalize(cutter.Body.Slope(place, 0.01f));
            place += slope * MathF.Max(0, above - cutter.Body.Distance(place));
            path[step] = place;
            normals[step] = slope;
        }

        cutter.Add(path, normals, this, Bone.Length > 0 ? cutter.BonesAlong([Bone]) : cutter.BonesAt(path[0]));
    }
}

/// <summary>Short stiff spines that stand out of the body wherever its skin lies inside a region.</summary>
public sealed class Spines : Locks
{
    [Required]
    public Solid? In;

    public int Count = 200;

    public float Length = 0.05f;

    public string Bone = "";

    public override void Grow(LockCutter cutter)
    {
        var extent = In!.Extent;
        var middle = (extent.Low + extent.High) / 2;
        var radius = (extent.High - extent.Low).Length();
        var count = cutter.CountOf(Count);
        for (var spine = 0; spine < count; spine++)
        {
            // Evenly spread directions, found on the skin from outside.
            var height = 1 - (((2 * spine) + 1f) / count);
            var (sine, cosine) = MathF.SinCos(spine * 2.39996f);
            var around = MathF.Sqrt(1 - (height * height));
            var place = middle + (new Vector3(around * sine, height, around * cosine) * radius);
            for (var step = 0; step < 40; step++)
            {
                place -= Vector3.Normalize(place - middle) * (cutter.Body.Distance(place) * 0.7f);
            }

            if (In.Distance(place) > 0)
            {
                continue;
            }

            var outward = Vector3.Normalize(cutter.Body.Slope(place, 0.01f) + new Vector3(cutter.Random(-0.25f, 0.25f), 0.1f, cutter.Random(-0.7f, -0.2f)));
            var length = Length * cutter.Random(0.8f, 1.15f);
            Vector3[] path = [place - (outward * 0.006f), place + (outward * (length * 0.5f)), place + (outward * length)];
            Vector3[] normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY];
            cutter.Add(path, normals, this, Bone.Length > 0 ? cutter.BonesAlong([Bone]) : cutter.BonesAt(place));
        }
    }
}
