namespace Bramblemane.Engine;

/// <summary>What a single particle looks like; its colour comes from the effect.</summary>
public enum ParticleShape
{
    /// <summary>A round spot that fades outwards.</summary>
    Glow,

    /// <summary>A small cloud, as of dust.</summary>
    Puff,
    Heart,
    Leaf,
    Petal,

    /// <summary>Four fine rays.</summary>
    Sparkle,
    Star,
    Drop,
    Coin,

    /// <summary>As on water.</summary>
    Ring,
    Blade,
    Feather,
    Note,
    Crumb,
    Snowflake,
    Bubble,
}
