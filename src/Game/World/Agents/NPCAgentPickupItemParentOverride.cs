namespace Bramblemane.Game;

/// <summary>Says in the place where a pickup is used what it gives there.</summary>
public sealed class NPCAgentPickupItemParentOverride : Component
{
    [Authored]
    private NPCAgentPickupItem.CollectItem[] _overrideItems = [];

    [Authored]
    private int _overrideSoftCurrencyToGive;

    protected override void OnStart() =>
        SceneObject.GetInParents<NPCAgentPickupItem>()?.OverrideItems(_overrideItems, _overrideSoftCurrencyToGive);
}
