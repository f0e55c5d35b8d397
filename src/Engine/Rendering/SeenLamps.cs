using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The lamps of one picture. Each costs every pixel of a mesh that is told of it, so a mesh is told only of those that reach it:
/// a choice of lamps has one bit for each.
/// </summary>
internal sealed class SeenLamps(Lamp[] lamps)
{
    public const int All = -1;

    private readonly Vector4[] _places = Array.ConvertAll(lamps, lamp => lamp.Place);

    public bool IsEmpty => lamps.Length == 0;

    public int Reaching(Bounds bounds)
    {
        var choice = 0;
        for (var index = 0; index < lamps.Length; index++)
        {
            var place = _places[index].AsVector3();
            if (Vector3.Distance(place, bounds.Nearest(place)) < lamps[index].Reach)
            {
                choice |= 1 << index;
            }
        }

        return choice;
    }

    public void Apply(ShaderProgram program, int choice)
    {
        Span<Vector4> places = stackalloc Vector4[lamps.Length];
        Span<Vector4> lights = stackalloc Vector4[lamps.Length];
        var count = 0;
        for (var index = 0; index < lamps.Length; index++)
        {
            if ((choice & (1 << index)) != 0)
            {
                (places[count], lights[count]) = (_places[index], new Vector4(lamps[index].Light, 0));
                count++;
            }
        }

        program.Set("lamps", places[..count]);
        program.Set("lampLights", lights[..count]);
        program.Set("lampCount", count);
    }
}
