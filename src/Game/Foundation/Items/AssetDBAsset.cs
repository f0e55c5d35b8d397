namespace Bramblemane.Game;

/// <summary>All items.</summary>
public sealed class AssetDBAsset : AssetCollectionAsset<AssetDBEntryAsset>
{
    public AssetDBEntryAsset? GetById(string id) => Array.Find(DB, entry => entry.Id == id);

    public AssetDBEntryAsset[] GetManyByFilter(Func<AssetDBEntryAsset, bool>? predicate = null) =>
        [.. predicate is null ? DB : DB.Where(predicate)];

    /// <summary>The items that have a <typeparamref name="T"/>, if <paramref name="predicate"/> agrees to both.</summary>
    public AssetDBEntryAsset[] GetManyByFilter<T>(Func<AssetDBEntryAsset, T, bool>? predicate = null)
        where T : AssetDBEntryComponent =>
        [.. DB.Where(entry => entry.TryGetComponent<T>(out var component) && predicate?.Invoke(entry, component) != false)];

    /// <summary>Takes items out that are released after <paramref name="now"/>; for the rest of the run they do not exist.</summary>
    public void RemoveUnreleased(DateTime now)
    {
        if (DB.Any(entry => entry.ReleaseDate > now))
        {
            DB = [.. DB.Where(entry => entry.ReleaseDate <= now)];
        }
    }
}
