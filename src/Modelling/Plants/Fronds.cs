/*
 * Draws each frond as pairs of single triangles along an arched rib that is computed but never
 * drawn itself; coarser levels keep every frond and halve its leaflets.
 */
namespace Bramblemane.Modelling;

/// <summary>The arching fronds of a fern, each a rib with pairs of leaflets that grow shorter towards its tip.</summary>
public sealed class Fronds : PlantPiece
{
    public int Count = 9;
    public int Leaflets = 7;
    public float Length = 0.85f;
    public Rgba Dark = Rgba.Parse("2F6A3A");
    public Rgba Light = Rgba.Parse("9ACB58");

    public override void Grow(Growing plant)
    {
        // Near by, light falls between the leaflets.
        var (leaflets, root) = plant.Level == 0 ? (Leaflets, 0.44f) : (Leaflets / 2, 0.55f);
        for (var frond = 0; frond < Count; frond++)
        {
            var (sine, cosine) = MathF.SinCos((frond * 2.4f) + plant.Random(-0.3f, 0.3f));
            var (way, side, reach) = (new Vector3(cosine, 0, sine), new Vector3(-sine, 0, cosine), plant.Random(0.55f, 1.1f));
            // A frond that reaches further out arches lower: the height factor is 0.915 at reach
            // 0.55 and 0.53 at 1.1. The rib is highest at about three quarters of its length and
            // droops from there.
            Vector3 Rib(float share) => ((way * (share * reach)) + (Vector3.UnitY * (MathF.Sin(share * 2.1f) * (1.3f - (0.7f * reach))))) * Length;
            for (var leaflet = 0; leaflet < leaflets; leaflet++)
            {
                var share = (leaflet + 0.5f) / leaflets;
                var colour = Vector3.Lerp(Growing.ToVector(Dark), Growing.ToVector(Light), share);
                // The root is half a leaflet's foot, in spacings: 0.44 leaves gaps of 0.12, while
                // 0.55 makes neighbours overlap and closes the frond.
                var (from, to) = (Rib(share - (root / leaflets)), Rib(share + (root / leaflets)));
                // The two signs put one leaflet on either side of the rib.
                foreach (var wide in (ReadOnlySpan<float>)[Length * 0.3f * (1.08f - share), Length * -0.3f * (1.08f - share)])
                {
                    var first = plant.Add(from, Vector3.UnitY + way, colour * 0.85f, 0.85f, share, 1);
                    plant.Add(to, Vector3.UnitY + way, colour, 0.95f, share, 1);
                    plant.Add(Rib(share + (0.9f / leaflets)) + (side * wide) - (Vector3.UnitY * MathF.Abs(wide * 0.2f)), Vector3.UnitY, colour * 1.12f, 1, share, 1);
                    plant.Corners.AddRange([first, first + 1, first + 2]);
                }
            }
        }
    }
}
