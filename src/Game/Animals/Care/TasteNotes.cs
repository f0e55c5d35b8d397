namespace Bramblemane.Game;

/// <summary>Gives the player the note on what a breed likes to eat, together with its first horse.</summary>
public sealed class TasteNotes : Component
{
    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    protected override void OnStart()
    {
        this.Listen<Animal.AddedEvent>(OnAdded);
    }

    private void OnAdded(Animal.AddedEvent added)
    {
        var (breed, items) = (added.Animal.Get<HorseData>()?.Data?.Breed, _userManager.LocalUser.Items);
        foreach (var note in _assetDBManager.GetManyByFilter<AssetDBTreatHintComponent>((item, hint) => hint.Breed == breed && !items.HasItem(item)))
        {
            items.AddItem(note);
        }
    }
}
