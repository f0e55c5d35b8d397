/*
 * Lists the breeds with one button per source; a click goes to GetCompanion, which adds the
 * companion and asks the current level to spawn it.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Gives a companion of any breed, with a place for it, and lets it follow the player.</summary>
public sealed class GetCompanionPage : Page
{
    public override string Title => "Get Companion";

    public static void GetCompanion(CompanionBreed breed, AnimalSourceType source)
    {
        // The order matters: SetActive needs the new entry, and the level is asked to spawn only
        // after that. Each call also asks for one more slot, for a repeated breed too.
        var companions = Core.Require<CompanionManager>();
        var entry = companions.AddCompanion(breed, "", source);
        companions.AddSlot();
        companions.SetActive(entry);
        ((IEditorGameLevel)GameLevel.Instance!).EditorSpawnCompanion();
    }

    protected override void Setup()
    {
        foreach (var breed in Core.Require<CompanionManager>().Breeds)
        {
            Rows.Add(breed.HumanName)
                .Button("Befriended", () => GetCompanion(breed, AnimalSourceType.Befriended))
                .Button("Bought", () => GetCompanion(breed, AnimalSourceType.Bought))
                .Button("Given", () => GetCompanion(breed, AnimalSourceType.Given));
        }
    }
}
