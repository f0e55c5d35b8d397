namespace Bramblemane.Modelling;

/// <summary>Paint laid on wherever the surface lies inside a solid; later dabs cover earlier ones.</summary>
public sealed class Dab
{
    /// <summary>Where; without it the whole surface.</summary>
    public Solid? In;

    /// <summary>The width of its soft edge; below 6 mm the surface is cut clean along it.</summary>
    public float Edge = 0.01f;

    /// <summary>How many equal ones there are, and how far apart: stripes.</summary>
    public int Times = 1;

    public Vector3 Step;

    public bool IsClean => In is not null && Edge < 0.006f;

    /// <summary>1 covers what is there, less lets it show through.</summary>
    public float Strength = 1;

    /// <summary>The new shade: 0 is the darkest of the material's colours, 1 the lightest.</summary>
    public float? Shade;

    /// <summary>Makes what is there lighter, or darker below 0.</summary>
    public float Lighten;

    /// <summary>How much of the material's second kind of surface shows here: hoof on coats, trimming on cloth.</summary>
    public float? Second;

    /// <summary>How much of its third kind: bare skin on coats, metal on cloth.</summary>
    public float? Third;

    public IEnumerable<Dab> Each()
    {
        for (var time = 0; time < Times; time++)
        {
            var dab = (Dab)MemberwiseClone();
            dab.In = time == 0 ? In : new Group { Of = [In!], At = Step * time };
            yield return dab;
        }
    }

    /// <summary>Lays this over <paramref name="paint"/>: shade, second, third.</summary>
    /// <param name="isInside">Whether the point lies on the inner side of a clean cut; null where there is none.</param>
    public Vector3 Over(Vector3 paint, Vector3 point, bool? isInside)
    {
        var covered = isInside is { } known ? (known ? 1 : 0)
            : In is null ? 1
            : Soft.Step(Edge / 2, -Edge / 2, In.Distance(point));
        var share = Strength * covered;
        paint.X = Soft.Mix(paint.X, Shade ?? paint.X, share) + (Lighten * share);
        paint.Y = Soft.Mix(paint.Y, Second ?? paint.Y, share);
        paint.Z = Soft.Mix(paint.Z, Third ?? paint.Z, share);
        return paint;
    }
}
