namespace Bramblemane.Game;

/// <summary>Tests the link with which the game was started.</summary>
public sealed class DeepLinkNode : FlowBaseNode
{
    public Input<string> Text = "";

    [Output]
    public bool Has => Link.Length > 0;

    [Output]
    public bool IsExact => Link == (Text.Read() ?? "");

    [Output]
    public bool DoesContain => Has && Link.Contains(Text.Read() ?? "", StringComparison.Ordinal);

    private static string Link => GameHost.CurrentOptions.Link;
}
