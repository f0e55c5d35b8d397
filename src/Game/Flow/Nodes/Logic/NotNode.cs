namespace Bramblemane.Game;

/// <summary>Turns an answer round.</summary>
public sealed class NotNode : FlowBaseNode
{
    public Input<bool> In;

    [Output]
    public bool Out => !In.Read();
}
