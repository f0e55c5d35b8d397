/*
 * Builds the whole area in the constructor, in an order that matters. Shape fills the heights,
 * bridges and houses then level parts of them and set up their boxes, and only after that is the
 * height field made and given to the ground's collider. Props are scattered last, since AddProp
 * reads heights from Ground and keeps clear of the circles that bridges and houses left in _kept.
 */
namespace Bramblemane.Bench;

/// <summary>
/// A made-up area for measuring: hills, a mesa nobody can climb, a dry river under two bridges, houses with a ramp to an
/// upper floor, and trees, boulders and fences by the hundred. The same numbers make the same area.
/// </summary>
internal sealed class Countryside
{
    /// <summary>
    /// The fixed seed repeats the same sequence, so a draw added or moved in AddProp changes the
    /// props that follow.
    /// </summary>
    private readonly Random _random = new(1);
    private readonly int _size;
    /// <summary>
    /// Stored row by row, with one more corner than cells on each side: for a size of 100, x 3 and
    /// z 2 are at 2 * 101 + 3 = 205.
    /// </summary>
    private readonly float[] _heights;
    private readonly List<(float X, float Z, float Radius)> _kept = [];

    public Countryside(int size, int props)
    {
        _size = size;
        _heights = new float[(size + 1) * (size + 1)];
        Shape();
        foreach (var z in new[] { size * 0.3f, size * 0.72f })
        {
            AddBridge(z);
        }

        for (var house = 0; house < 6; house++)
        {
            var x = size * (0.12f + (0.14f * house));
            var z = size * (house % 2 == 0 ? 0.55f : 0.9f);
            // A house too near the river moves 26 along x. For a size of 200, house 2 would stand
            // at x 80 and z 110, where the river is at about 70.7, so it goes to 106.
            AddHouse(MathF.Abs(x - RiverAt(z)) < 16 ? x + 26 : x, z);
        }

        Ground = new HeightField(Vector2.Zero, 1, size + 1, _heights);
        var ground = SceneObject.Create("ground");
        ground.Add<GroundCollider>().Ground = Ground;
        // Bridges and houses have already counted 2 * 3 + 6 * 6 = 42 boxes, so a smaller number
        // asked for adds nothing. A place that AddProp turns down leaves the count as it was, and
        // the loop tries another.
        while (Props < props)
        {
            AddProp();
        }
    }

    public HeightField Ground { get; }

    public int Props { get; private set; }

    /// <summary>
    /// Draws from the caller's source, which leaves the sequence that places the props untouched.
    /// </summary>
    public Vector3 PointOnGround(Random random)
    {
        var (x, z) = (random.NextSingle() * _size, random.NextSingle() * _size);
        return new Vector3(x, Ground.HeightAt(x, z), z);
    }

    private float RiverAt(float z) => (_size * 0.42f) + (14 * MathF.Sin(z * 0.04f));

    private void Shape()
    {
        for (var z = 0; z <= _size; z++)
        {
            for (var x = 0; x <= _size; x++)
            {
                var height = (3 * MathF.Sin((x * 0.045f) + 1) * MathF.Cos(z * 0.038f)) + (1.2f * MathF.Sin((x * 0.13f) + (z * 0.09f)));
                var toMesa = Vector2.Distance(new Vector2(x, z), new Vector2(_size * 0.78f, _size * 0.28f));
                // A steep S-curve makes the mesa: nearly 16 high in the middle, 8 at a distance of
                // 22 and about 0.3 at 30.
                height += 16 / (1 + MathF.Exp((toMesa - 22) * 0.5f));
                var toRiver = MathF.Abs(x - RiverAt(z));
                // Hills fade out towards the river, from full height at a distance of 18 to none
                // at 4. The next line then cuts the bed, 4 deep up to a distance of 4 and back to
                // nothing at 6.
                height *= Math.Clamp((toRiver - 4) / 14, 0, 1);
                _heights[(z * (_size + 1)) + x] = height - (4 * (1 - Math.Clamp((toRiver - 4) / 2, 0, 1)));
            }
        }
    }

    private void Level(float fromX, float toX, float fromZ, float toZ, float height, Func<int, bool>? isLevelled = null)
    {
        for (var z = Math.Max(0, (int)fromZ); z <= Math.Min(_size, toZ); z++)
        {
            for (var x = Math.Max(0, (int)fromX); x <= Math.Min(_size, toX); x++)
            {
                // Without a condition the call gives null, which is not false, so the whole
                // rectangle is levelled.
                if (isLevelled?.Invoke(x) != false)
                {
                    _heights[(z * (_size + 1)) + x] = height;
                }
            }
        }
    }

    private void AddBridge(float z)
    {
        var x = RiverAt(z);
        // Columns within 7 of the river's middle keep their depth, so the bed stays open under the
        // deck, which reaches 10 to each side and rests on the levelled banks.
        Level(x - 17, x + 18, z - 4, z + 5, 0.1f, column => MathF.Abs(column - x) > 7);
        AddBox("deck", new Vector3(x, 0.05f, z), new Vector3(20, 0.3f, 4)).Get<BoxCollider>()!.IsFloor = true;
        AddBox("railing", new Vector3(x, 0.7f, z - 2), new Vector3(18, 1, 0.16f));
        AddBox("railing", new Vector3(x, 0.7f, z + 2), new Vector3(18, 1, 0.16f));
        _kept.Add((x, z, 12));
    }

    private void AddHouse(float x, float z)
    {
        // Read before levelling, so the house takes the height of the ground at its middle. The
        // levelled part reaches further on the side of the ramp.
        var y = _heights[((int)z * (_size + 1)) + (int)x];
        Level(x - 14, x + 9, z - 9, z + 9, y);
        AddBox("upper floor", new Vector3(x, y + 2.9f, z), new Vector3(10, 0.2f, 10)).Get<BoxCollider>()!.IsFloor = true;
        AddBox("wall", new Vector3(x, y + 1.5f, z - 4.9f), new Vector3(10, 2.6f, 0.2f));
        AddBox("wall", new Vector3(x, y + 1.5f, z + 4.9f), new Vector3(10, 2.6f, 0.2f));
        AddBox("wall", new Vector3(x + 4.9f, y + 1.5f, z - 3), new Vector3(0.2f, 2.6f, 4));
        AddBox("wall", new Vector3(x + 4.9f, y + 1.5f, z + 3), new Vector3(0.2f, 2.6f, 4));
        // A slope 7 long that rises 3, about 25 degrees. Its middle lies half its length back from
        // the floor's edge at x - 5, so its upper end meets that floor.
        var pitch = MathF.Asin(3 / 7f);
        var ramp = AddBox("ramp", new Vector3(x - 5 - (3.5f * MathF.Cos(pitch)), y + 1.4f, z), new Vector3(7.2f, 0.2f, 2.4f));
        ramp.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, pitch);
        ramp.Get<BoxCollider>()!.IsFloor = true;
        _kept.Add((x, z, 17));
    }

    private void AddProp()
    {
        var x = 6 + (_random.NextSingle() * (_size - 12));
        var z = 6 + (_random.NextSingle() * (_size - 12));
        if (MathF.Abs(x - RiverAt(z)) < 7 || _kept.Exists(kept => Vector2.Distance(new(kept.X, kept.Z), new(x, z)) < kept.Radius))
        {
            return;
        }

        var y = Ground.HeightAt(x, z);
        switch (_random.NextSingle())
        {
            case < 0.6f:
                var trunk = SceneObject.Create("tree");
                trunk.Transform.Position = new Vector3(x, y + 1.5f, z);
                var bark = trunk.Add<CapsuleCollider>();
                bark.Radius = 0.25f + (0.35f * _random.NextSingle());
                bark.Height = 4;
                // Trees do not go through AddBox, which counts boulders and fences itself.
                Props++;
                break;
            case < 0.85f:
                AddBox("boulder", new Vector3(x, y + 0.7f, z), new Vector3(1 + (3 * _random.NextSingle()), 2.4f, 1 + (3 * _random.NextSingle())))
                    .Transform.Rotation = Turn.Yaw(_random.NextSingle() * 360);
                break;
            default:
                AddBox("fence", new Vector3(x, y + 0.6f, z), new Vector3(6 + (10 * _random.NextSingle()), 3.2f, 0.24f))
                    .Transform.Rotation = Turn.Yaw(_random.NextSingle() * 360);
                break;
        }
    }

    private SceneObject AddBox(string name, Vector3 position, Vector3 size)
    {
        var box = SceneObject.Create(name);
        box.Transform.Position = position;
        box.Add<BoxCollider>().Size = size;
        Props++;
        return box;
    }
}
