namespace Bramblemane.Game;

/// <summary>What the ground is made of, for footsteps to sound right.</summary>
public static class GroundTag
{
    public const string Generic = "Generic";
    public const string Grass = "Grass";
    public const string Stone = "Stone";
    public const string Wood = "Wood";
    public const string Sand = "Sand";
    public const string Untagged = "Untagged";

    private static readonly string[] ByIndex = [Generic, Grass, Stone, Wood, Sand];

    public static int Length => ByIndex.Length;

    /// <summary>The tag of what a ray has met; a land has another one in every place.</summary>
    public static string At(RayHit hit) => hit.SceneObject.Get<Terrain>()?.SoilAt(hit.Point.X, hit.Point.Z) switch
    {
        null => hit.SceneObject.Tag,
        Soil.Grass => Grass,
        Soil.Stone => Stone,
        Soil.Sand => Sand,
        _ => Generic,
    };

    public static int ToIndex(Component component) => ToIndex(component.SceneObject.Tag);

    public static int ToIndex(string tag) => Math.Max(0, Array.IndexOf(ByIndex, tag));

    public static string FromIndex(int index) => (uint)index < ByIndex.Length ? ByIndex[index] : Generic;
}
