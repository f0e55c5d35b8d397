namespace Bramblemane.Game;

/// <summary>Says where on an animal's model hands go. The places hang on bones, so they fit a foal as they fit its mother.</summary>
public sealed class CareSpots : Component
{
    [Sibling]
    private SkeletonPose _pose = null!;

    [Authored]
    private Dictionary<EmotePlayerHorseType, CareSpot.Shape> _spots = [];

    public CareSpot? Find(EmotePlayerHorseType type) => _spots.TryGetValue(type, out var shape)
        ? new CareSpot(Transform, _pose.PointOf(shape.Bone) ?? throw new InvalidOperationException($"{this} has no bone {shape.Bone}."), shape)
        : null;
}
