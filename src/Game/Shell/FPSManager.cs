namespace Bramblemane.Game;

/// <summary>Reports how smoothly an area was drawn.</summary>
public sealed class FPSManager : Component, IInjectable
{
    /// <summary>The first frames of an area say nothing about the rest.</summary>
    private const float SecondsUntilSmooth = 5;

    [Inject]
    private SceneManager _sceneManager = null!;

    /// <summary>Stored when the area starts: when the level ends, the current scene is already the next one.</summary>
    private SceneAsset? _scene;

    private double _averageFps;
    private int _frameCount;

    public void OnBindComplete()
    {
        _scene = _sceneManager.CurrentSceneInfo;
        StartRoutine(CoMeasure());
    }

    protected override void OnDestroy()
    {
        if (_frameCount > 0 && _scene is not null)
        {
            AnalyticsHelper.Event(
                AnalyticsConstants.Events.SceneManager.SceneAverageFps,
                (AnalyticsConstants.Keys.Id, _scene.AnalyticsName),
                (AnalyticsConstants.Keys.Value, _averageFps));
        }
    }

    private IEnumerator<Wait?> CoMeasure()
    {
        yield return Wait.Seconds(SecondsUntilSmooth);
        while (true)
        {
            var (frames, time) = (Display.FrameCount, Clock.RealTime);
            while (Display.FrameCount == frames || Clock.RealTime == time)
            {
                yield return null;
            }

            var drawn = (int)(Display.FrameCount - frames);
            _frameCount += drawn;
            _averageFps += ((drawn / (Clock.RealTime - time)) - _averageFps) * drawn / _frameCount;
        }
    }
}
