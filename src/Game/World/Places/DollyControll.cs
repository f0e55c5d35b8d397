namespace Bramblemane.Game;

/// <summary>Shows a place through a camera of its own from when the player walks in until the player does so again.</summary>
public sealed class DollyControll : Component, ITriggerListener
{
    [Authored]
    [Required]
    private SceneObject _dollyCamera = null!;

    [Authored]
    private SceneObject? _exitCamera;

    public void ToggleDollyCamera()
    {
        _dollyCamera.ActiveSelf = !_dollyCamera.ActiveSelf;
        _exitCamera?.ActiveSelf = !_dollyCamera.ActiveSelf;
    }

    void ITriggerListener.OnTriggerEnter(Collider other)
    {
        if (other.Get<Player>() is not null)
        {
            ToggleDollyCamera();
        }
    }
}
