/*
 * Finds a harmony track by its id; an unknown id quietly gives null.
 */
namespace Bramblemane.Game;

/// <summary>All harmony tracks.</summary>
public sealed class HarmonyDBAsset : AssetCollectionAsset<Harmony>
{
    public IReadOnlyList<Harmony> AllHarmonies => DB;

    public Harmony? GetById(string id) => Array.Find(DB, harmony => harmony.Id == id);
}
