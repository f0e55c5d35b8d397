namespace Bramblemane.Game;

/// <summary>Plays a sound and an effect where a foot comes down, by the ground under it.</summary>
public sealed class FootstepAnimationEventListener : AnimationEventListener
{
    private const float RaycastLength = 2;

    /// <summary>Feet may have sunk a little into what they stand on.</summary>
    private const float Above = 0.5f;

    /// <summary>A hoof's point is its fetlock, so far above the sole.</summary>
    private const float HoofHeight = 0.2f;

    /// <summary>One for each foot, by its number.</summary>
    [Authored]
    private Transform[] _raycastPoints = [];

    /// <summary>By kind of ground, see <see cref="GroundTag"/>.</summary>
    [Authored]
    private AnimationEvent[] _footstepEvents = new AnimationEvent[GroundTag.Length];

    /// <summary>In water it doesn't matter what lies below.</summary>
    [Authored]
    private AnimationEvent? _wadingEvent = null;

    public void FootDown(int footIndex) => Step(footIndex);

    public void HoofDown(int footIndex) => Step(footIndex);

    private void Step(int footIndex)
    {
        var foot = (footIndex < _raycastPoints.Length ? _raycastPoints[footIndex] : Transform).Position;
        if (Terrain.Current?.WaterAt(foot.X, foot.Z) is { } surface && surface > foot.Y - HoofHeight)
        {
            PlayFootstep(_wadingEvent, foot with { Y = surface });
            return;
        }

        var ray = new Ray(foot + new Vector3(0, Above, 0), -Vector3.UnitY);
        var isGround = Physics.Cast(ray, out var hit, RaycastLength + Above, Layers.Mask("Walkable"));
        PlayFootstep(_footstepEvents[isGround ? GroundTag.ToIndex(GroundTag.At(hit)) : 0], isGround ? hit.Point : foot);
    }

    private void PlayFootstep(AnimationEvent? footstep, Vector3 position)
    {
        PlayAudio(footstep?.AudioEvent, position);
        if (footstep?.ParticleEvent is { } particles)
        {
            ParticlesManager?.TryPlayFootstep(particles, position);
        }
    }
}
