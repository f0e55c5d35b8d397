namespace Bramblemane.Game;

/// <summary>Sets a gate going by a tap on its own collider.</summary>
public sealed class ClickChallengeActivator : ChallengeActivator, IInputReceiver
{
    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    /// <summary>Names of the layers that a tap can meet: its own, and those of what may hide it.</summary>
    [Authored]
    [Required]
    private string[] _clickLayer = [];

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
    }

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (Active && !data.Canceled && data.TimeSinceDown <= _inputManager.StandardClickDuration && IsSeenAt(data.Position))
        {
            // The player has taken the same tap for a place to walk to.
            _gameLevel.Player?.Controller.Stop();
            Challenge.TryToActivateChallenge();
        }
    }

    protected override void OnEnable()
    {
        _inputManager.Register(this, additiveReceiver: true);
    }

    protected override void OnDisable() => _inputManager.Unregister(this);

    private bool IsSeenAt(Vector3 position) =>
        !UIRaycastUtils.IsBlockedByUI(position)
        && _cameraManager.RenderingCamera?.Camera is { } camera
        && Physics.Cast(camera.RayThrough(new Vector2(position.X, position.Y)), out var hit, camera.Far, Layers.Mask(_clickLayer), triggersToo: true)
        && hit.SceneObject == SceneObject;
}
