namespace Bramblemane.Game;

/// <summary>Lets its object grow and shrink as if it breathed.</summary>
public sealed class ScaleAnimator : Component
{
    private Vector3 _startScale;

    /// <summary>Breaths a second.</summary>
    [Authored]
    private float _frequency;

    /// <summary>The share of its size by which it grows.</summary>
    [Authored]
    private float _amplitude;

    protected override void OnStart() => _startScale = Transform.LocalScale;

    protected override void OnStep() =>
        Transform.LocalScale = _startScale * (1 + (_amplitude * (float)Math.Sin(Clock.Time * Math.Tau * _frequency)));
}
