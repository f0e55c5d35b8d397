/*
 * Finds a harmony track by its id, scanning DB from the start; an unknown id is logged and
 * returned as null.
 */
namespace Bramblemane.Game;

/// <summary>All harmony tracks.</summary>
public sealed class HarmonyDBAsset : AssetCollectionAsset<Harmony>
{
    public IReadOnlyList<Harmony> AllHarmonies => DB;

    public Harmony? GetById(string id)
    {
        var harmony = Array.Find(DB, harmony => harmony.Id == id);
        if (harmony is null)
        {
            Log.OE(this, "[HarmonyDB] Harmony", id, "does not exist.");
        }

        return harmony;
    }
}
