using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A cloud of small things that are thrown out, drift and vanish: dust, hearts, leaves, splashes.</summary>
public sealed class ParticleEffect : DataAsset
{
    public ParticleShape Shape;

    /// <summary>Seconds during which it throws out particles.</summary>
    public float Duration = 1;

    /// <summary>Begins again when the duration is over, until it is stopped.</summary>
    public bool Loop;

    /// <summary>How many at once, at the start of each round.</summary>
    public int Burst;

    /// <summary>How many a second.</summary>
    public float Rate;

    /// <summary>No more than so many live at the same time.</summary>
    public int Most = 100;

    /// <summary>Seconds that one lives.</summary>
    public FloatRange Life = 1;

    /// <summary>Half the size of the box they begin in, about the object.</summary>
    public Vector3 Area;

    public Vector3 Direction = Vector3.UnitY;

    /// <summary>Degrees by which they miss the direction at most.</summary>
    public float Spread = 25;

    /// <summary>Metres a second.</summary>
    public FloatRange Speed;

    /// <summary>How much faster they fall every second; below 0 they rise.</summary>
    public float Gravity;

    /// <summary>The share of their speed that the air takes in a second.</summary>
    public float Drag;

    /// <summary>Metres that they swing to and fro on their way.</summary>
    public float Sway;

    /// <summary>The share of its speed that one keeps when it hits the ground the object stands on; none falls through if it is set.</summary>
    public float? Bounce;

    /// <summary>Metres across.</summary>
    public FloatRange Size = 0.1f;

    /// <summary>What the size is multiplied by from the first to the last moment.</summary>
    public float[] Growth = [1];

    /// <summary>From the first to the last moment.</summary>
    public Rgba[] Colours = [Rgba.White];

    /// <summary>Each particle takes one of these on top.</summary>
    public Rgba[] Tints = [Rgba.White];

    /// <summary>Degrees a second, in the plane of the picture.</summary>
    public FloatRange Spin;

    /// <summary>Any angle to begin with instead of upright.</summary>
    public bool Turned;

    /// <summary>Turns over about its upright axis, so many times a second.</summary>
    public FloatRange Tumble;

    /// <summary>Lies on the ground instead of facing the camera.</summary>
    public bool Flat;

    /// <summary>How far it shines by itself, whatever the light, from 0 to 1.</summary>
    public float Shine;

    /// <summary>Moves along with the object after it was thrown out.</summary>
    public bool Attached;

    protected internal override void Check(ContentCheck check)
    {
        check.Require(Burst > 0 || Rate > 0, nameof(Rate), "an effect without burst and rate shows nothing");
        check.Require(Life.Least > 0, nameof(Life), "must be above 0");
        check.Require(Growth.Length > 0, nameof(Growth), "needs a number at least");
        check.Require(Colours.Length > 0, nameof(Colours), "needs a colour at least");
        check.Require(Tints.Length > 0, nameof(Tints), "needs a colour at least");
    }
}
