using System.Globalization;

namespace Bramblemane.Game;

/// <summary>A whole number that the server publishes, such as that of the running season.</summary>
public sealed class BackendTitleIntNode : FlowBaseNode
{
    private readonly Injected<BackendManager> _backendManager = new();

    [Required]
    public string Key = "";

    /// <summary>Counts without a login, and when the server has no whole number under the key.</summary>
    public Input<int> DefaultValue;

    [Output]
    public int Value =>
        _backendManager.Required is { IsConnected: true } backend
        && int.TryParse(backend.TitleData.GetValueOrDefault(GetKey()), CultureInfo.InvariantCulture, out var number)
            ? number
            : DefaultValue.Read();

    private string GetKey() => Key.Length > 0 ? Key : throw NodeError("Key is not set in node");
}
