namespace Bramblemane.Game;

/// <summary>Tells how the player gets about, ends a ride, and keeps the player off the horse.</summary>
public sealed class RidingStatusNode : FlowRunnerNode
{
    private readonly Injected<UIManager> _uiManager = new();

    [Output]
    public bool IsRiding => Player?.Controller.MovementType == PlayerMoveType.Riding;

    [Output]
    public bool IsOnFoot => Player?.Controller.MovementType == PlayerMoveType.Foot;

    [Output]
    public bool CanMount => ActiveHorse?.CanMount == true;

    private static Horse? ActiveHorse => Player?.Horse.ActiveHorse.OrNone();

    [RunnerInput]
    public void Stop() => Player?.Controller.Stop();

    [RunnerInput]
    public void Dismount() => Player?.Horse.Dismount();

    [RunnerInput]
    public void EnableMountable() => ChangeMounting(horse => horse.EnableMounting());

    /// <summary>Counted: each call needs an <see cref="EnableMountable"/> of its own.</summary>
    [RunnerInput]
    public void DisableMountable() => ChangeMounting(horse => horse.DisableMounting());

    private void ChangeMounting(Action<Horse> change)
    {
        if (ActiveHorse is not { } horse)
        {
            return;
        }

        change(horse);
        if (Player!.Horse.IsMounted)
        {
            // The riding buttons ask anew whether they may show.
            var handle = GameLevel.Instance!.SceneInformation?.HUD ?? throw NodeError("No Main HUD Handle");
            var hud = _uiManager.Required.GetHUD(handle) ?? throw NodeError("Can't find HUD with handle", handle.Name);
            hud.SetState(HUD.State.Main, forceState: true, overridePrevoiusState: true);
        }
    }
}
