namespace Bramblemane.Game;

/// <summary>All happenings. When several run at once, the first of them is the active one.</summary>
public sealed class HappeningDBAsset : AssetCollectionAsset<HappeningAsset>
{
    public IReadOnlyList<HappeningAsset> All => DB;

    public HappeningAsset? GetById(string id)
    {
        var happening = Array.Find(DB, candidate => candidate.Id == id);
        if (happening is null)
        {
            Log.OW(this, "[HappeningAsset] Happening", id, "does not exist.");
        }

        return happening;
    }
}
