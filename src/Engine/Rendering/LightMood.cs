using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The light of one time of day: sun or moon, sky, clouds and haze. Lights are colours that may exceed 1.</summary>
public sealed class LightMood : DataAsset
{
    /// <summary>Towards the sun, or towards the moon at night.</summary>
    public Vector3 Sun = new(0.16f, 0.64f, -0.70f);

    public Vector3 SunLight = new(0.90f, 0.77f, 0.53f);

    /// <summary>What reaches surfaces that look up, even in the shade.</summary>
    public Vector3 SkyLight = new(0.35f, 0.43f, 0.55f);

    /// <summary>What the ground throws back at surfaces that look down.</summary>
    public Vector3 GroundLight = new(0.23f, 0.24f, 0.17f);

    public Rgba Zenith = Rgba.Parse("4F9BDB");

    public Rgba Horizon = Rgba.Parse("D8EDF3");

    /// <summary>Added to the sky around the sun.</summary>
    public Vector3 Glow = new(0.50f, 0.42f, 0.25f);

    public Rgba CloudLight = Rgba.White;

    public Rgba CloudShade = Rgba.Parse("C3D6E6");

    public Rgba Haze = Rgba.Parse("CFE6EE");

    /// <summary>The distance at which haze begins, how fast it thickens, and the most it hides.</summary>
    public Vector3 HazeDepth = new(22, 0.0056f, 0.90f);

    public Rgba Water = Rgba.Parse("3C8A94");

    /// <summary>How dark the shadows of clouds are that run over the land, from 0 to 1.</summary>
    public float CloudShadows;

    /// <summary>From 0 by day to 1 when stars, moon, fireflies and lit windows are out.</summary>
    public float Night;

    internal Vector3 SunDirection => Vector3.Normalize(Sun);

    internal void Mix(LightMood from, LightMood to, float share)
    {
        Sun = Vector3.Lerp(from.SunDirection, to.SunDirection, share);
        SunLight = Vector3.Lerp(from.SunLight, to.SunLight, share);
        SkyLight = Vector3.Lerp(from.SkyLight, to.SkyLight, share);
        GroundLight = Vector3.Lerp(from.GroundLight, to.GroundLight, share);
        Zenith = Rgba.Lerp(from.Zenith, to.Zenith, share);
        Horizon = Rgba.Lerp(from.Horizon, to.Horizon, share);
        Glow = Vector3.Lerp(from.Glow, to.Glow, share);
        CloudLight = Rgba.Lerp(from.CloudLight, to.CloudLight, share);
        CloudShade = Rgba.Lerp(from.CloudShade, to.CloudShade, share);
        Haze = Rgba.Lerp(from.Haze, to.Haze, share);
        HazeDepth = Vector3.Lerp(from.HazeDepth, to.HazeDepth, share);
        Water = Rgba.Lerp(from.Water, to.Water, share);
        CloudShadows = float.Lerp(from.CloudShadows, to.CloudShadows, share);
        Night = from.Night + ((to.Night - from.Night) * share);
    }
}

/// <summary>Which light belongs to which hour; between two hours the light passes from one to the other.</summary>
public sealed class DayCycle : DataAsset
{
    [Required]
    public Dictionary<float, LightMood> Hours = [];

    protected internal override void Check(ContentCheck check) =>
        check.Require(Hours.Count > 0 && Hours.Keys.All(hour => hour is >= 0 and < 24), nameof(Hours), "name at least one hour from 0 to 24");
}
