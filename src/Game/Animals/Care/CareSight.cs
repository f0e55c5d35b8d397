namespace Bramblemane.Game;

/// <summary>Finds the side from which an act of care is seen. Places are as the horse sees them.</summary>
/// <param name="chest">Of whoever cares for the horse.</param>
internal sealed class CareSight(Transform horse, Vector3 chest)
{
    /// <summary>Afterwards the view goes back so far on the same side.</summary>
    private const float DistanceAfterwards = 6;

    private readonly Surroundings _surroundings = new(horse.ToWorld(chest), DistanceAfterwards, Layers.All);

    /// <summary>
    /// The usual place, which shows hands and faces best, or its mirror image on the player's other side where much less stands in the way.
    /// </summary>
    /// <param name="outward">From the horse to the player, in the world.</param>
    public Vector3 ChooseSide(Vector3 usual, Vector3 outward)
    {
        const int Much = 4;
        var across = horse.DirectionToLocal(Vector3.Cross(Vector3.UnitY, outward)).NormalizedOrZero();
        var mirrored = chest + Vector3.Reflect(usual - chest, across);
        return CountHiddenOnWayBack(usual) - CountHiddenOnWayBack(mirrored) >= Much ? mirrored : usual;
    }

    private int CountHiddenOnWayBack(Vector3 place) =>
        CountHidden(place) + CountHidden(chest + (Vector3.Normalize(place - chest) * DistanceAfterwards));

    /// <summary>Of points all over the picture, as far away as the player.</summary>
    private int CountHidden(Vector3 place)
    {
        const float AboveGround = 0.7f;
        const float Near = 0.8f;
        var (eye, middle) = (Terrain.KeepAbove(horse.ToWorld(place), AboveGround), horse.ToWorld(chest));
        var aside = Vector3.Transform(new Vector3(Vector3.Distance(eye, middle), 0, 0), Turn.Yaw(Turn.YawOf(middle - eye)));
        return (from share in (float[])[-0.6f, -0.3f, -0.1f, 0, 0.1f, 0.3f, 0.6f]
                from up in (float[])[0, 0.6f, 1.2f]
                select middle + (aside * share) + new Vector3(0, up, 0))
            .Count(point => _surroundings.FreeShare(eye, point) < Near);
    }
}
