/*
 * Offers the root breeds as rows with one button per source. Each button ends in GetHorse, which
 * generates a model, adds it to the player's horses, makes it the active one and has the running
 * level spawn it.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Gives a mount of any breed and brings it to the player.</summary>
public sealed class GetHorsePage : Page
{
    public override string Title => "Get Horse";

    public static void GetHorse(HorseBreed breed, AnimalSourceType source)
    {
        var model = Core.Require<HorseManager>().GenerateHorseModel(breed);
        // SetActive takes what Add returns, and the spawn follows so that it comes after the
        // change of active horse.
        User.Horses.SetActive(User.Horses.Add(model, $"Debug {breed.HumanName}", isNew: true, source));
        ((IEditorGameLevel)GameLevel.Instance!).EditorSpawnHorse();
    }

    protected override void Setup()
    {
        foreach (var breed in Core.Require<HorseManager>().Breeds.Where(breed => breed.ParentDefinition is null))
        {
            Rows.Add(breed.HumanName)
                .Button("Befriended", () => GetHorse(breed, AnimalSourceType.Befriended))
                .Button("Bought", () => GetHorse(breed, AnimalSourceType.Bought))
                .Button("Given", () => GetHorse(breed, AnimalSourceType.Given));
        }
    }
}
