namespace Bramblemane.Game;

/// <summary>All happenings; of those that run at once the first counts.</summary>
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
