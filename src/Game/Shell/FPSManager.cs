namespace Bramblemane.Game;

/// <summary>Reports how smoothly an area was drawn.</summary>
public sealed class FPSManager : Component, IInjectable
{
    /// <summary>The first pictures of an area say nothing about the rest.</summary>
    private const float SecondsUntilSmooth = 5;

    [Inject]
    private SceneManager _sceneManager = null!;

    /// <summary>Kept from the start: when the level ends, the player is on the way to another area already.</summary>
    private SceneAsset? _scene;

    private long _firstPicture;
    private double _measuredFrom;

    public void OnBindComplete()
    {
        this.Inject();
        _scene = _sceneManager.CurrentSceneInfo;
        StartRoutine(CoBegin());
    }

    protected override void OnDestroy()
    {
        var pictures = Display.PictureCount - _firstPicture;
        var seconds = Clock.RealTime - _measuredFrom;
        if (_measuredFrom > 0 && pictures > 0 && seconds > 0 && _scene is not null)
        {
            AnalyticsHelper.Event(
                AnalyticsConstants.Events.SceneManager.SceneAverageFps,
                (AnalyticsConstants.Keys.Id, _scene.AnalyticsName),
                (AnalyticsConstants.Keys.Value, pictures / seconds));
        }
    }

    private IEnumerator<Wait?> CoBegin()
    {
        yield return Wait.Seconds(SecondsUntilSmooth);
        (_firstPicture, _measuredFrom) = (Display.PictureCount, Clock.RealTime);
    }
}
