namespace Bramblemane.Modelling;

/// <summary>From where a piece is seen: the coarsest level of detail is the one from afar.</summary>
public enum PieceReach
{
    Everywhere,
    Near,
    Afar,
}

/// <summary>One piece of something built, or a row of equal ones.</summary>
public sealed class Piece
{
    public Solid? Solid;

    /// <summary>A named set of pieces to put there instead of a single solid.</summary>
    public Assembly? Uses;

    /// <summary>Where the set stands and how it is turned.</summary>
    public Vector3 At;

    public Quaternion Turn = Quaternion.Identity;

    public Rgba Colour = new(0.6f, 0.45f, 0.3f);

    /// <summary>Within a set: takes the colour of the piece that uses the set.</summary>
    public bool Painted;

    /// <summary>Another colour that takes over towards the top.</summary>
    public Rgba? Top;

    /// <summary>How strongly it shines by night: 1 for windows and lamps.</summary>
    public float Lamp;

    /// <summary>A simpler piece may stand in from afar, where there are many of one model.</summary>
    public PieceReach Seen;

    /// <summary>How many stand in a row, and how far apart.</summary>
    public int Times = 1;

    public Vector3 Step;

    /// <summary>How each is turned from the one before, about its own <see cref="At"/>.</summary>
    public Quaternion Around = Quaternion.Identity;

    /// <summary>The bone that carries it, for things that are worn or move.</summary>
    public string Bone = "";

    /// <summary>For soft shapes: the size of their details and how many points they have.</summary>
    public float Cell = 0.03f;

    public int Points = 200;

    private readonly Facets?[] _cut = new Facets?[3];

    public IEnumerable<PlacedPiece> Place()
    {
        var (at, turn) = (At, Turn);
        for (var time = 0; time < Times; time++)
        {
            if (Uses is not null)
            {
                foreach (var piece in Uses.Of.SelectMany(part => part.Place()))
                {
                    yield return piece.Within(this, at, turn);
                }
            }

            if (Solid is not null)
            {
                yield return new PlacedPiece(this, at, turn, 1);
            }

            if (Solid?.Pair == true)
            {
                yield return new PlacedPiece(this, at with { X = -at.X }, turn, -1);
            }

            turn = Around * turn;
            at += Step;
        }
    }

    public Facets Cut(int level)
    {
        if (_cut[level] is { } known)
        {
            return known;
        }

        var cut = Solid!.Cut(isFine: level == 0);
        if (cut is null)
        {
            var single = Solid.Pair ? new Group { Of = [Solid, new Side { Facing = -Vector3.UnitX, Does = Joining.Keep }] } : Solid;
            var surface = EdgeCollapse.Reduce(SurfaceNet.Extract(single, Cell), Points >> level);
            SurfaceNet.PullOnto(single, surface.Points, 2);
            cut = Facets.Of(surface, Solid, Cell / 3);
        }

        return _cut[level] = cut;
    }
}

/// <summary>Pieces that are used together in many places: a window, a barrel, a length of fence.</summary>
public sealed class Assembly : DataAsset
{
    [Required]
    public List<Piece> Of = [];
}

/// <summary>A piece in its place.</summary>
public sealed record PlacedPiece(Piece Piece, Vector3 At, Quaternion Turn, int Side)
{
    /// <summary>What it is painted with.</summary>
    public Piece Painter { get; private init; } = Piece;


    public Extent Extent { get; } = Piece.Solid!.Extent.Placed(At, Turn, 1);

    public float Distance(Vector3 point) => Piece.Solid!.Distance(ToPiece(point));

    public Vector3 ToPiece(Vector3 point) => Vector3.Transform(point - At, Quaternion.Conjugate(Turn));

    public PlacedPiece Within(Piece user, Vector3 at, Quaternion turn) =>
        new(Piece, at + Vector3.Transform(At, turn), turn * Turn, Side) { Painter = Painter.Painted ? user : Painter };

    public Vector3 ColourAt(Vector3 point)
    {
        var colour = Painter.Top is not { } top ? Painter.Colour : Rgba.Lerp(
            Painter.Colour, top, Soft.Step(Piece.Solid!.Extent.Low.Y, Piece.Solid.Extent.High.Y, ToPiece(point).Y));
        return new Vector3(colour.R, colour.G, colour.B);
    }

    public Facets Cut(int level) => Side < 0
        ? Piece.Cut(level).Placed(Vector3.Zero, Quaternion.Identity, new Vector3(-1, 1, 1)).Placed(At, Turn, Vector3.One)
        : Piece.Cut(level).Placed(At, Turn, Vector3.One);
}
