/*
 * Walks the treats of the asset database, records what AcceptedTreat says of each for one breed,
 * then runs OnSuccess.
 */
namespace Bramblemane.Game;

/// <summary>Tells the player at once what a breed thinks of every treat.</summary>
public sealed class TreatPreferencesNode : FlowRunnerNode
{
    private readonly Injected<AssetDBManager> _assetDBManager = new();

    public Input<AnimalBreed> TargetBreed;
    public RunnerOutput OnSuccess;

    [RunnerInput]
    public void LearnAllPreferences()
    {
        // Read before the loop, so a missing breed throws before anything is recorded.
        var breed = TargetBreed.Read() ?? throw NodeError("Could not get animalbreed object");
        foreach (var treat in _assetDBManager.Required.GetManyByFilter<AssetDBTreatComponent>())
        {
            User.TreatPreferences.AddKnownTreatPreference(breed, treat, breed.AcceptedTreat(treat));
        }

        ExecutePort(OnSuccess);
    }
}
