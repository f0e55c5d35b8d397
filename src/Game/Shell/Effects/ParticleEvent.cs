namespace Bramblemane.Game;

/// <summary>Stands for an effect, whatever that is at the moment; see <see cref="ParticlesLookup"/>.</summary>
public sealed class ParticleEvent : DataAsset
{
    /// <summary>The effect goes along with the point where it is played.</summary>
    public bool AttachToPoint;

    /// <summary>How many of a frequent effect can be seen at once; 0 makes a new one each time.</summary>
    public int PoolInstanceCount;
}
