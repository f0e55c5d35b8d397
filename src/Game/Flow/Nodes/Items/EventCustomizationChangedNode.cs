namespace Bramblemane.Game;

/// <summary>The rider put something on or took something off.</summary>
public sealed class EventCustomizationChangedNode : ItemOrTagEventNode<Player.ChangedCustomizationEvent>
{
    public RunnerOutput OnItemEquipped;

    public RunnerOutput OnTagEquipped;

    public RunnerOutput OnAnyUnequipped;

    /// <summary>What the rider wears now, in any chain.</summary>
    [Output]
    public bool IsItemEquipped => Item.Read() is { } item && User.Customization.HaveCustomizationApplied(item);

    /// <summary>Whether the rider wears anything in the place of that tag.</summary>
    [Output]
    public bool IsTagEquipped => Tag.Read() is { } tag && User.Customization.HaveCustomizationApplied(tag);

    protected override void HandleEvent(Player.ChangedCustomizationEvent ev)
    {
        if (ev.Type == Player.ChangedCustomizationEvent.ChangeType.Removed)
        {
            ExecutePort(OnAnyUnequipped);
            return;
        }

        if (IsItem(ev.Item))
        {
            ExecutePort(OnItemEquipped);
        }

        if (HasTag(ev.Item))
        {
            ExecutePort(OnTagEquipped);
        }
    }
}
