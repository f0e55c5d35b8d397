namespace Bramblemane.Game;

/// <summary>Hides other objects while its own is there, for things that take the place of others.</summary>
public sealed class DisableObjectsOnEnable : Component
{
    [Authored]
    private SceneObject?[] _objectsToToggle = [];

    /// <summary>They come back when it goes.</summary>
    [Authored]
    private bool _enableOnDisable;

    protected override void OnEnable() => Toggle(isActive: false);

    protected override void OnDisable()
    {
        if (_enableOnDisable)
        {
            Toggle(isActive: true);
        }
    }

    private void Toggle(bool isActive)
    {
        foreach (var toggled in _objectsToToggle)
        {
            toggled.OrNone()?.ActiveSelf = isActive;
        }
    }
}
