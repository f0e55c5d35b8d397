namespace Bramblemane.Game;

/// <summary>Keeps a trail from being drawn to where its object was put when it was switched on.</summary>
public sealed class DelayTrailRendererWhenEnabled : Component
{
    private TrailRenderer? _trailRenderer;

    [Authored]
    private int _numberOfFramesDelay;

    protected override void OnEnable()
    {
        _trailRenderer = Get<TrailRenderer>();
        _trailRenderer?.Enabled = false;
        StartRoutine(DelayTrailRenderStart());
    }

    protected override void OnDisable() => _trailRenderer?.Enabled = true;

    private IEnumerator<Wait?> DelayTrailRenderStart()
    {
        for (var waited = 0; waited < _numberOfFramesDelay; waited++)
        {
            yield return null;
        }

        _trailRenderer?.Clear();
        _trailRenderer?.Enabled = true;
    }
}
