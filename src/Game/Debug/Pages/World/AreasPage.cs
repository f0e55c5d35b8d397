/*
 * Lists the scene assets with a travel button each and an unlock button where needed. Unlocking is
 * written to the player's areas, from which the rows read their state.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Unlocks areas and travels to them.</summary>
public sealed class AreasPage : Page
{
    public override string Title => "Areas";

    public static void GiveAllAreas()
    {
        foreach (var area in Assets.AllOf<SceneAsset>())
        {
            User.Areas.Unlock(area);
        }
    }

    protected override void Setup()
    {
        Rows.Add("All areas").Button("Unlock all", GiveAllAreas);
        foreach (var area in Assets.AllOf<SceneAsset>())
        {
            var isUnlocked = User.Areas.IsUnlocked(area);
            // Areas without a display name fall back to the asset's name.
            var name = area.HumanName.Length > 0 ? area.HumanName : area.Name;
            // Travel is offered for locked areas too, and this page does not unlock them on the
            // way.
            var row = Rows.Add(isUnlocked ? $"{name} (available)" : name).Button("Travel", () => TravelTo(area));
            if (!isUnlocked)
            {
                row.Button("Unlock", () => User.Areas.Unlock(area));
            }
        }
    }
}
