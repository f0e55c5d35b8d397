namespace Bramblemane.Game;

/// <summary>Whether an event of the calendar is running; without one it is the one that runs now.</summary>
public sealed class HappeningNode : FlowBaseNode
{
    private readonly Injected<HappeningManager> _happeningManager = new();

    public Input<HappeningAsset> Happening;

    [Output]
    public bool IsActive => _happeningManager.Get?.IsHappeningActive(Meant) == true;

    [Output]
    public bool IsExpired => _happeningManager.Get?.HasHappeningExpired(Meant) == true;

    private HappeningAsset? Meant => Happening.Read() ?? _happeningManager.Get?.ActiveHappening;
}

/// <summary>Whether nothing covers the world: no window, map or cutscene.</summary>
public sealed class IsGameModeNode : FlowBaseNode
{
    private readonly Injected<UIManager> _uiManager = new();

    [Output]
    public bool IsTrue => _uiManager.Get?.IsScreenFree == true;

    [Output]
    public bool IsFalse => !IsTrue;
}

/// <summary>Whether the player is befriending an animal at the moment.</summary>
public sealed class IsPlayerBefriendingNode : FlowBaseNode
{
    private readonly Injected<BefriendingManager> _befriendingManager = new();

    [Output]
    public bool IsPlayerBefriending =>
        _befriendingManager.Get?.State == BefriendingManager.BefriendingState.InsideTriggerBefriending;
}

/// <summary>Holds the player in place, in the saddle too, or lets the player go.</summary>
public sealed class TogglePlayerMovementNode : FlowRunnerNode
{
    public Input<bool> MoverEnabled;

    [RunnerInput]
    public void OnRun()
    {
        if (GameLevel.Instance?.Player is { } player)
        {
            player.Controller.MoverEnabled = MoverEnabled.Read();
        }
    }
}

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
        var noise = _cameraManager.Get?.SetCameraShake(CameraShake);
        if (noise is not null && Duration >= 0)
        {
            GetFlowState().StartRoutine(CoShake(GetFlowNeedle(), noise));
        }

        ExecutePort(OnStart);
    }

    private IEnumerator<Wait?> CoShake(FlowNeedle needle, CameraNoise noise)
    {
        yield return Wait.Seconds(Duration);
        _cameraManager.Get?.ResetCameraShake(noise);
        ContinuePort(needle, OnDone);
    }
}
