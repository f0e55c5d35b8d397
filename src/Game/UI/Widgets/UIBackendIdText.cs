namespace Bramblemane.Game;

/// <summary>Shows the id by which support finds the player's account.</summary>
[OnRectangle]
public sealed class UIBackendIdText : Component
{
    private readonly Injected<BackendManager> _backendManager = new();

    protected override void OnStart() => Get<Label>()?.ShowText(_backendManager.Get is { IsConnected: true } backend ? $"PID: {backend.BackendId}" : "");
}
