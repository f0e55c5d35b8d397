namespace Bramblemane.Game;

/// <summary>Lets its object swell again and again to draw the eye. All that moves the object belongs to it meanwhile.</summary>
public sealed class ScalePulser : Component
{
    [Authored]
    private float _endScale;

    /// <summary>Seconds from one end to the other.</summary>
    [Authored]
    private float _pulseTime;

    [Authored]
    private bool _playOnStart;

    [Authored]
    private bool _playOnEnable;

    public void Pulse()
    {
        Stop();
        Transform.TweenScale(_endScale, _pulseTime).Repeated(kind: LoopKind.Yoyo);
    }

    public void Stop()
    {
        Tweens.StopAll(SceneObject);
        Transform.LocalScale = Vector3.One;
    }

    protected override void OnStart()
    {
        if (_playOnStart)
        {
            Pulse();
        }
    }

    protected override void OnEnable()
    {
        if (_playOnEnable)
        {
            Pulse();
        }
    }

    protected override void OnDisable() => Stop();
}
