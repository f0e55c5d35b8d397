namespace Bramblemane.Game;

/// <summary>What the player has seen breeds take and refuse, by breed and by treat.</summary>
public sealed class TreatPreferencesModel
{
    public BreedTreatPreferencesDictionary BreedPreferences = [];
}

public sealed class BreedTreatPreferencesDictionary : SerializableDictionary<string, TreatPreferencesDictionary>;

/// <summary>True for treats that are taken.</summary>
public sealed class TreatPreferencesDictionary : SerializableDictionary<string, bool>;

public class TreatPreferencesView(TreatPreferencesModel model)
{
    protected TreatPreferencesModel Model => model;

    public bool KnownTreatPreference(AnimalBreed animal, AssetDBEntryAsset treat) => Find(animal, treat) is not null;

    /// <summary>False as long as it is not known.</summary>
    public bool AcceptedTreat(AnimalBreed animal, AssetDBEntryAsset treat) => Find(animal, treat) == true;

    protected bool? Find(AnimalBreed animal, AssetDBEntryAsset treat) =>
        model.BreedPreferences.TryGetValue(animal.Id, out var treats) && treats.TryGetValue(treat.Id, out var isAccepted) ? isAccepted : null;
}

public sealed class TreatPreferencesController(TreatPreferencesModel model, DataMonitor monitor) : TreatPreferencesView(model)
{
    /// <summary>News only when the player did not know it, or knew it otherwise.</summary>
    public void AddKnownTreatPreference(AnimalBreed animal, AssetDBEntryAsset treat, bool isAcceptedTreat)
    {
        if (Find(animal, treat) == isAcceptedTreat)
        {
            return;
        }

        Model.BreedPreferences.TryAdd(animal.Id, []);
        Model.BreedPreferences[animal.Id][treat.Id] = isAcceptedTreat;
        monitor.SetChanged();
        EventManager<Animal.TreatPreferenceDiscoveredEvent>.Invoke(new(animal, treat, isAcceptedTreat));
    }
}
