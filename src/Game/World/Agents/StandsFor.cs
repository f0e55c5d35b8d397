namespace Bramblemane.Game;

/// <summary>Makes a click on this object mean another, as on the arrow over somebody's head.</summary>
public sealed class StandsFor : Component
{
    [Sibling]
    private Collider _collider = null!;

    /// <summary>Clicks go past this object while there is nothing to turn to.</summary>
    public SceneObject? Meant
    {
        get;
        set
        {
            field = value;
            _collider.Enabled = value?.Get<NPCAgent>() is not null;
        }
    }
}
