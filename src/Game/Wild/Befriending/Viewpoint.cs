namespace Bramblemane.Game;

/// <summary>Where a camera could stand instead of its usual place behind somebody who faces what is to be seen.</summary>
/// <param name="Side">1 to the right, -1 to the left.</param>
/// <param name="Round">Degrees that it goes round the middle of the picture, by its side.</param>
/// <param name="Closeness">Its share of the usual distance to that middle.</param>
/// <param name="Lift">Metres above its usual height.</param>
internal readonly record struct Viewpoint(float Side, float Round, float Closeness, float Lift)
{
    /// <summary>From the usual one to those that change the picture most.</summary>
    public static readonly Viewpoint[] ByPreference =
    [
        .. from round in (float[])[0, 25, 50, 80, 115]
           from closeness in (float[])[1, 0.6f]
           from lift in (float[])[0, 1.8f]
           from side in (float[])[1, -1]
           select new Viewpoint(side, round, closeness, lift),
    ];

    /// <param name="usual">The usual place on the right.</param>
    /// <param name="middle">The middle of the picture, both as seen from whoever faces it.</param>
    public Vector3 OffsetFrom(Vector3 usual, Vector3 middle)
    {
        var back = (usual * new Vector3(Side, 1, 1)) - middle;
        return middle + (Vector3.Transform(back, Turn.Yaw(-Side * Round)) * Closeness) + new Vector3(0, Lift, 0);
    }
}
