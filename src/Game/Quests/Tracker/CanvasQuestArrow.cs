namespace Bramblemane.Game;

/// <summary>Points from an oval around the middle of the screen to the current quest's mark over the nearest goal, or the way there, while that is out of view.</summary>
[OnRectangle]
public sealed class CanvasQuestArrow : Component
{
    private static readonly Vector2 Screen = new(Display.Width, Display.Height);

    /// <summary>With the tracker folded there is no arrow.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _questListOpenParameter = null!;

    [Authored]
    [Required]
    private Transform _goToPointer = null!;

    /// <summary>Points down while it is not turned.</summary>
    [Authored]
    [Required]
    private Transform _arrowGraphic = null!;

    /// <summary>Grows to its whole size between these two distances on the screen.</summary>
    [Authored]
    private float _unscaledArrowMaxRangeInPx = 1000;

    [Authored]
    private float _unscaledArrowMinRangeInPx = 500;

    [Authored]
    private float _farScale = 0.75f;

    [Authored]
    private float _tweenTimeIn = 0.1f;

    [Authored]
    private float _tweenTimeOut = 0.3f;

    /// <summary>A mark nearer than this to the screen's edge counts as out of view.</summary>
    [Authored]
    private Vector2 _arrowScreenPointBufferSize = new(60);

    [Authored]
    private Vector2 _circleBounds = new(300, 200);

    [Sibling]
    private QuestGoals _goals = null!;

    [Sibling]
    private QuestGoalMark _mark = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    private Tween? _arrowTween;

    public bool IsShown { get; private set; }

    protected override void OnWake() => _goToPointer.LocalScale = Vector3.Zero;

    protected override void OnLateStep()
    {
        var camera = _cameraManager.RenderingCamera?.Camera;
        _goToPointer.SceneObject.ActiveSelf = camera is not null && _uiManager.IsScreenFree;
        if (!_goToPointer.SceneObject.ActiveSelf)
        {
            return;
        }

        var hasGoal = _storageParametersManager.GetValueOrDefault(_questListOpenParameter) && _goals.FindNearest() is not null;
        if (hasGoal && camera!.WorldToScreen(_mark.Place) is var seen && !IsInView(seen))
        {
            PointAt(seen);
            Toggle(true);
            return;
        }

        Toggle(false);
    }

    /// <summary>What a panel hides is not in view either.</summary>
    private bool IsInView(Vector3 seen)
    {
        var way = Vector2.Abs(new Vector2(seen.X, seen.Y) - (Screen / 2));
        var inView = (Screen / 2) - _arrowScreenPointBufferSize;
        return seen.Z >= 0 && way.X <= inView.X && way.Y <= inView.Y && !UIRaycastUtils.IsBlockedByUI(seen);
    }

    private void PointAt(Vector3 seen)
    {
        var middle = Screen / 2;
        var isBehind = seen.Z < 0;
        var way = (new Vector2(seen.X, seen.Y) - middle) * (isBehind ? -1 : 1);

        // What lies behind is at the foot of the screen, though a camera that looks down has it above its own middle.
        way.Y = isBehind ? -MathF.Abs(way.Y) - middle.Y : way.Y;
        var place = Vector2.Normalize(way) * _circleBounds;
        var rest = way - place;
        var blend = Math.Clamp((_unscaledArrowMaxRangeInPx - rest.Length()) / (_unscaledArrowMaxRangeInPx - _unscaledArrowMinRangeInPx), 0, 1);
        _goToPointer.Position = new Vector3(middle + place, 0);
        _arrowGraphic.LocalRotation = Turn.FromDegrees(new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(rest.Y, rest.X)) + 90));
        _arrowGraphic.LocalScale = new Vector3(float.Lerp(_farScale, 1, blend));
    }

    private void Toggle(bool isShown)
    {
        if (isShown == IsShown)
        {
            return;
        }

        IsShown = isShown;
        _arrowTween?.Stop();
        _arrowTween = isShown ? _goToPointer.TweenScale(1, _tweenTimeIn).Eased(Ease.InCubic) : _goToPointer.TweenScale(0, _tweenTimeOut).Eased(Ease.OutCubic);
    }
}
