namespace Bramblemane.Game;

/// <summary>A tag's names, and whether the player has or wears anything that carries it.</summary>
public sealed class TagNode : FlowBaseNode
{
    public Input<Tag> Tag;

    [Output]
    public string Name => GetTag().Name;

    [Output]
    public string FullPath => GetTag().FullPath;

    [Output]
    public bool PlayerHasItemWithTag => User.Items.HasItemWithTag(GetTag());

    [Output]
    public bool PlayerIsCustomizedWithTag => User.Customization.HaveCustomizationAppliedWithTag(GetTag());

    private Tag GetTag() => Tag.Read() ?? throw NodeError("Tag is unassigned.");
}
