/*
 * Finds actors by scanning the inherited DB array from its start, so the first of two equal ids
 * wins.
 */
namespace Bramblemane.Game;

/// <summary>All actors that content describes.</summary>
public sealed class ActorProfileDBAsset : AssetCollectionAsset<ActorProfile>
{
    public IReadOnlyList<ActorProfile> AllProfiles => DB;

    public ActorProfile? GetById(string id)
    {
        var profile = Array.Find(DB, candidate => candidate.Id == id);
        if (profile is null)
        {
            // An unknown id is only logged; the caller gets null and has to handle it.
            Log.OW(this, "[ActorProfileDB] Actor", id, "does not exist.");
        }

        return profile;
    }
}
