namespace Bramblemane.Game;

/// <summary>Takes a picture now, so that the window that needs it later opens without delay.</summary>
public sealed class PreloadScreenShotNode : FlowRunnerNode
{
    private readonly Injected<ObjectScreenshotterManager> _objectScreenshotterManager = new();

    public Input<BaseScreenshotterAsset> ScreenShotObject;

    [RunnerInput]
    public void PreLoadScreenShot()
    {
        if (ScreenShotObject.Read() is { } descriptor)
        {
            _objectScreenshotterManager.Required.GetSprite(descriptor);
        }
    }
}
