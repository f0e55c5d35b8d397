namespace Bramblemane.Engine;

/// <summary>Keeps its object's z towards the sun or the moon, as a shaft of light stands.</summary>
public sealed class PointsAtSun : Component
{
    protected internal override void OnStep() => Transform.Rotation = Turn.Look(Daylight.Current.SunDirection);
}
