namespace Bramblemane.Game;

/// <summary>A text whose placeholders are filled with values of the graph.</summary>
public sealed class LocalizationFormatNode : FlowBaseNode
{
    [Required]
    public Input<LocalizationKey> Text;

    public Input<object>[] Parameters = [];

    /// <summary>Stays in the language in which it was read.</summary>
    [Output]
    public LocalizationKey Output
    {
        get
        {
            var key = Text.Read() ?? throw NodeError("Text input is null");
            var filled = new LocalizationKey();
            filled.SetCustom(key.Format([.. Parameters.Select(parameter => parameter.Read())]));
            return filled;
        }
    }
}
