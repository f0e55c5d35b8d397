namespace Bramblemane.Game;

/// <summary>Says where on an animal's model hands go. The places hang on bones, so they fit a foal as they fit its mother.</summary>
public sealed class CareSpots : Component
{
    [Sibling]
    private SkeletonPose _pose = null!;

    [Authored]
    private Dictionary<EmotePlayerHorseType, CareSpot.Shape> _spots = [];

    public CareSpot? Find(EmotePlayerHorseType type) =>
        _spots.TryGetValue(type, out var shape) && _pose.PointOf(shape.Bone) is { } bone ? new CareSpot(Transform, bone, shape) : null;
}
