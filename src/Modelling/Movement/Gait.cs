namespace Bramblemane.Modelling;

/// <summary>
/// How feet take turns. While a foot stands it moves back evenly, as the ground does under a moving body; then it
/// swings forward in an arc.
/// </summary>
public sealed class Gait
{
    /// <summary>When in the round each foot touches down.</summary>
    public Dictionary<string, float> Down = [];

    /// <summary>The share of a round that a foot stands.</summary>
    public float Stance = 0.6f;

    /// <summary>How far before and behind its place a foot stands, by limb.</summary>
    public Dictionary<string, float> Reach = [];

    /// <summary>How high it swings.</summary>
    public Dictionary<string, float> Lift = [];

    /// <summary>How much the foot folds back while it swings.</summary>
    public float Fold = 1;

    /// <summary>How far it tips over its toe before it leaves the ground, in degrees.</summary>
    public float Roll = 31;

    /// <summary>How high the heel is when it has tipped over: the foot's length behind its tip, in metres a radian.</summary>
    public float Heel = 0.045f;

    /// <summary>How high the toe is when a foot touches down heel first, in degrees.</summary>
    public float Toe;

    /// <summary>The length of the sole behind the tip, which a raised toe would press into the ground.</summary>
    public float Sole;

    /// <summary>Degrees that the body turns to the right in one round; the feet step around its middle.</summary>
    public float Turn;

    /// <summary>
    /// Announces every foot that touches down, so that it can be heard and raise dust. Feet are numbered from the left front
    /// one to the right hind one.
    /// </summary>
    public IEnumerable<ClipEvent> TouchDowns(float seconds) => Down
        .OrderBy(foot => foot.Key, StringComparer.Ordinal)
        .Select((foot, number) => new ClipEvent(
            foot.Value * seconds, foot.Key.StartsWith("Foot", StringComparison.Ordinal) ? "FootDown" : "HoofDown", $"{number}"));

    /// <summary>Metres a second that the standing feet cover.</summary>
    public float PaceOver(float seconds) => Reach.Count == 0 ? 0 : 2 * Reach.Values.Average() / (Stance * seconds);

    /// <param name="tip">Where the foot rests.</param>
    public Sample At(string limb, string foot, Vector3 tip, float share)
    {
        var past = share - Down[foot];
        past -= MathF.Floor(past);
        var reach = Reach[limb];
        if (past < Stance)
        {
            var stood = past / Stance;
            var tipped = -Roll * Soft.Step(0.72f, 1, stood);
            var heelFirst = Toe * Soft.Step(0.16f, 0, stood);
            return new Sample(
                new Vector3(0, Engine.Turn.ToRadians * ((heelFirst * Sole) - (tipped * Heel)), 0) + Along(reach, tip, 1 - (2 * stood)),
                tipped + heelFirst,
                YawAt(1 - (2 * stood)));
        }

        var swung = (past - Stance) / (1 - Stance);

        // It leaves and meets the ground as fast as that passes below, as far as a leg can reach out for it.
        var pass = -2 * MathF.Min((1 - Stance) / Stance, 0.9f);
        var back = 1 - swung;
        var forward = (swung * swung * (3 - (2 * swung))) - (back * back * (3 - (2 * back)))
            + (pass * ((swung * back * back) - (swung * swung * back)));
        var height = (Engine.Turn.ToRadians * Soft.Mix(Roll * Heel, Toe * Sole, swung))
            + (Lift[limb] * MathF.Pow(MathF.Sin(MathF.PI * MathF.Pow(swung, 0.8f)), 1.15f));
        var pitch = Soft.Mix(-Roll, 6, Soft.Step(0.35f, 0.92f, swung))
            - (Fold * 49 * MathF.Sin(MathF.PI * Soft.Clamp01(swung * 1.35f)));
        pitch = Soft.Mix(pitch, Toe, Soft.Step(0.86f, 1, swung));
        return new Sample(new Vector3(0, height, 0) + Along(reach, tip, forward), pitch, YawAt(forward));
    }

    /// <summary>From 1, where a foot is set down, to -1, where it leaves the ground.</summary>
    private Vector3 Along(float reach, Vector3 tip, float place)
    {
        var turned = Vector3.Transform(tip, Engine.Turn.Yaw(YawAt(place))) - tip;
        return new Vector3(turned.X, 0, turned.Z + (reach * place));
    }

    private float YawAt(float place) => Turn * Stance / 2 * place;
}
