namespace Bramblemane.Game;

/// <summary>Shows how to walk. Any press ends it, and that same press already walks.</summary>
public sealed class TutorialDPad : TutorialWindow, IPointerDown
{
    [Authored]
    [Required]
    private Image _image = null!;

    /// <summary>Shown in turn.</summary>
    [Authored]
    private Sprite[] _sprites = [];

    /// <summary>Seconds for each sprite.</summary>
    [Authored]
    private float _spriteUpdateFrequency = 0.3f;

    private double _begun;

    public void OnPointerDown(PointerEvent pointer) => HandOver(pointer);

    protected override void Begin() => _begun = Clock.UnscaledTime;

    protected override void OnStep()
    {
        if (_sprites.Length > 0)
        {
            _image.Sprite = _sprites[(int)((Clock.UnscaledTime - _begun) / _spriteUpdateFrequency) % _sprites.Length];
        }
    }
}
