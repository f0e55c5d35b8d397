/*
 * Turns holding the light into steps across a grid. Input callbacks only set flags when a ray from
 * the camera strikes the light; OnLateStep then moves a transition value up or down and clears the
 * flag. When that value leaves the range from 0 to 1, Hop changes the column, picks a row and
 * tweens the light there, with progress paused until OnHopped. Reaching the last column reports
 * success to the scene, while the back button leaves without it.
 */
namespace Bramblemane.Game;

/// <summary>
/// Leads a small light along a sick horse. Held, it hops a column on; let go, it drifts back; in the last column the horse is well.
/// The grid lies upright along the z axis of this object.
/// </summary>
public sealed class LightWhisperingGame : Component, IInputReceiver, IChecksContent
{
    private const float RayLength = 20;
    /// <summary>
    /// The middle of the range from 0 to 1, so that a hop either way starts equally far off.
    /// </summary>
    private const float Undecided = 0.5f;

    private bool _started;
    private bool _hitThisFrame;
    /// <summary>
    /// True during a hop, and for good once the last column is reached.
    /// </summary>
    private bool _paused;
    private int _row;
    private float _transitionValue = Undecided;

    [Inject]
    private InputManager _inputManager = null!;

    /// <summary>Names of the layers that the light's collider may be on.</summary>
    [Authored]
    [Required]
    private string[] _interactableLayer = [];

    [Authored]
    [Required]
    private LightWhisperingObject _lightWhisperingObject = null!;

    [Authored]
    [Required]
    private Camera _camera = null!;

    [Authored]
    [Required]
    private LightWhisperingScene _lightWhisperingScene = null!;

    /// <summary>Shows where to press, until the player has.</summary>
    [Authored]
    [Required]
    private SceneObject _handObject = null!;

    [Authored]
    private float _minZ = -1;

    [Authored]
    private float _maxZ = 1;

    [Authored]
    private float _minY = 1;

    [Authored]
    private float _maxY = 1.5f;

    [Authored]
    private int _horizontalSteps = 6;

    [Authored]
    private int _verticalSteps = 3;

    /// <summary>A hop comes after half a second divided by this.</summary>
    [Authored]
    private float _transitionSpeed = 0.5f;

    /// <summary>Of a hop, in seconds.</summary>
    [Authored]
    private float _duration = 0.5f;

    [Authored]
    private Ease _ease = Ease.InOutSine;

    [Authored]
    private SoundEvent? _hopSound;

    public int Column { get; private set; }

    /// <summary>
    /// Dividing by one less than the count puts the first and last steps exactly on the limits:
    /// with 6 columns from -1 to 1, column 1 lies at -0.6. A count of 1 would divide by zero. The
    /// float literal also prevents integer division.
    /// </summary>
    private Vector3 Place => new(0, float.Lerp(_minY, _maxY, _row / (_verticalSteps - 1f)), float.Lerp(_minZ, _maxZ, Column / (_horizontalSteps - 1f)));

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (Hits(data))
        {
            _handObject.ActiveSelf = false;
        }
    }

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (Hits(data))
        {
            // The first hold starts the game; until then the light does not drift.
            _started = _hitThisFrame = _lightWhisperingObject.HitThisFrame = true;
            _handObject.ActiveSelf = false;
        }
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (_horizontalSteps < 2 || _verticalSteps < 2)
        {
            report("horizontalSteps", "the grid needs at least two columns and two rows");
        }
    }

    protected override void OnEnable()
    {
        _inputManager.Register(this);
        (Column, _row) = (0, _verticalSteps / 2);
        _lightWhisperingObject.Transform.LocalPosition = Place;
    }

    protected override void OnDisable() => _inputManager.Unregister(this);

    protected override void OnStep()
    {
        if (_inputManager.IsInCharge(this) && _inputManager.IsAndroidBackButtonDown)
        {
            _lightWhisperingScene.Leave();
        }
    }

    protected override void OnLateStep()
    {
        if (_started && !_paused)
        {
            Progress();
        }

        // Cleared during a pause too, or a hold in mid-hop would still count after it.
        _hitThisFrame = false;
    }

    private bool Hits(InputManager.IInputData data) =>
        _camera.RayThrough(new Vector2(data.Position.X, data.Position.Y)) is var ray
        && Physics.Cast(ray, out var hit, RayLength, Layers.Mask(_interactableLayer), triggersToo: true)
        && hit.SceneObject == _lightWhisperingObject.SceneObject;

    private void Progress()
    {
        // At a speed of 0.5, going from 0.5 to 1 takes about one second of holding.
        _transitionValue += (_hitThisFrame ? 1 : -1) * _transitionSpeed * Clock.Delta;
        if (_transitionValue > 1)
        {
            Hop(1);
        }
        else if (Column == 0)
        {
            // There is no column further back, so the value stops at the middle instead of causing
            // a hop.
            _transitionValue = Math.Max(_transitionValue, Undecided);
        }
        else if (_transitionValue < 0)
        {
            Hop(-1);
        }
    }

    private void Hop(int columns)
    {
        (_paused, _transitionValue) = (true, Undecided);
        Column += columns;
        // The upper bound is exclusive, so the row changes by one at most and stays in the grid:
        // of 3 rows, row 0 leads to 0 or 1, row 2 to 1 or 2.
        _row = Chance.Source.Next(Math.Max(0, _row - 1), Math.Min(_verticalSteps, _row + 2));
        _lightWhisperingObject.Transform.TweenLocalPosition(Place, _duration).Eased(_ease).OnComplete(OnHopped);
        if (columns > 0 && _hopSound is not null)
        {
            Sounds.PlayOnce(_hopSound.Path);
        }
    }

    private void OnHopped()
    {
        // Staying paused at the end keeps Progress from hopping beyond the grid.
        _paused = Column == _horizontalSteps - 1;
        if (_paused)
        {
            _lightWhisperingScene.Return(success: true);
        }
    }
}
