namespace Bramblemane.Game;

/// <summary>Shows the emblem of a harmony level. Each stands under the first level that has it.</summary>
[OnRectangle]
public sealed class HerdProgressionTierIcon : AssetMap<HorseHarmonyTier, SceneObject>
{
    public void SetState(int level)
    {
        var shown = Entries.Keys.Where(first => (int)first <= level).DefaultIfEmpty(HorseHarmonyTier.Undefined).Max();
        foreach (var (first, emblem) in Entries)
        {
            emblem.ActiveSelf = first == shown;
        }
    }

    /// <summary>For emblems that have two looks, as their children "Active" and "Inactive".</summary>
    public void SetAsActive(bool active)
    {
        foreach (var emblem in Entries.Values.Where(emblem => emblem.ActiveSelf))
        {
            emblem.Transform.Find("Active")?.SceneObject.ActiveSelf = active;
            emblem.Transform.Find("Inactive")?.SceneObject.ActiveSelf = !active;
        }
    }
}
