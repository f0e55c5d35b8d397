namespace Bramblemane.Game;

/// <summary>Glides the decorating camera onto whatever is taken into the hand, the nearer the smaller that is.</summary>
public sealed class DecoratorCameraAutoZoom : Component
{
    private Tween? _zoom;

    [Inject]
    private InputManager _inputManager = null!;

    [Sibling]
    private DecoratorCamera _decoratorCamera = null!;

    /// <summary>The field of view for a footprint whose diagonal is of the reference size, in cells.</summary>
    [Authored]
    private float _referenceZoomFoV = 40;

    [Authored]
    private float _referenceZoomSize = 3;

    [Authored]
    private float _duration = 0.25f;

    [Authored]
    private Ease _curve = Ease.OutCubic;

    protected override void OnEnable() => _decoratorCamera.Decorator.OnSelectedObject += StartAutoZoom;

    protected override void OnDisable()
    {
        _decoratorCamera.Decorator.OnSelectedObject -= StartAutoZoom;
        EndZoom();
    }

    private void StartAutoZoom()
    {
        EndZoom();
        var target = _decoratorCamera.Decorator.SelectedObject!;
        var (startFoV, start, end) = (_decoratorCamera.FieldOfView, _decoratorCamera.Position, target.Transform.Position);
        var diagonal = new Vector2(target.FootprintSize.X, target.FootprintSize.Y).Length();
        var targetFoV = MathF.Min(startFoV, _referenceZoomFoV * diagonal / _referenceZoomSize);
        _zoom = Tweens.Count(this, 0, 1, _duration, Show).Eased(_curve).OnComplete(EndZoom);

        // A finger that stayed down would drag the object along with the gliding view.
        _inputManager.DisableInputModule();

        void Show(float share) =>
            (_decoratorCamera.FieldOfView, _decoratorCamera.Position) = (float.Lerp(startFoV, targetFoV, share), Vector3.Lerp(start, end, share));
    }

    private void EndZoom()
    {
        if (_zoom is not null)
        {
            _zoom.Stop();
            _zoom = null;
            _inputManager.OrNone()?.EnableInputModule();
        }
    }
}
