namespace Bramblemane.Game;

/// <summary>Makes the view tremble; without a <see cref="CameraShake"/> it holds it still.</summary>
public sealed class CameraShakeNode : FlowRunnerNode
{
    private readonly Injected<CameraManager> _cameraManager = new();

    public CameraShakeAsset? CameraShake;

    /// <summary>In seconds; below 0 it never ends by itself.</summary>
    public float Duration = 5;

    public RunnerOutput OnStart;

    [Later]
    public RunnerOutput OnDone;

    [RunnerInput]
    public void OnRun()
    {
        var noise = _cameraManager.Required.SetCameraShake(CameraShake);
        if (noise is not null && Duration >= 0)
        {
            GetFlowState().StartRoutine(CoShake(GetFlowNeedle(), noise));
        }

        ExecutePort(OnStart);
    }

    private IEnumerator<Wait?> CoShake(FlowNeedle needle, CameraNoise noise)
    {
        try
        {
            yield return Wait.Seconds(Duration);
        }
        finally
        {
            _cameraManager.Get?.ResetCameraShake(noise);
        }

        ContinuePort(needle, OnDone);
    }
}
