/*
 * Listens for befriending being switched on and writes the animal's breed into the HUD.
 * OnToggleBefriending picks breed and skill out of a horse or a critter, and SetInfo decides how
 * much of that is shown, depending on whether the user has befriended the breed.
 */
namespace Bramblemane.Game;

/// <summary>Names the breed that is being befriended, and its skill, if the player has one of it already.</summary>
public sealed class HUDBreedName : HUDComponent
{
    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private Label _breedName = null!;

    [Authored]
    [Required]
    private SceneObject _unknownHorseElementsParent = null!;

    [Authored]
    [Required]
    private Image _skillIcon = null!;

    protected override void SubscribeToEvents() => this.ListenWhileEnabled<Animal.ToggleBefriending>(OnToggleBefriending);

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        var user = _userManager.LocalUser;
        // The end of befriending, or a horse without data, matches no case and leaves the last
        // display as it is.
        switch (toggled)
        {
            case { Befriending: true, Animal: Horse { HorseData.Data: { } horse } }:
                SetInfo(user.Horses.IsBreedBefriended(horse.Breed), horse.Breed.HumanName, horse.Skill.Icon);
                break;
            case { Befriending: true, Animal: Critter { Breed: var breed } }:
                SetInfo(user.Companions.IsBreedBefriended(breed), breed.HumanName, breed.SpeciesTierData.Skill!.Icon);
                break;
        }
    }

    private void SetInfo(bool isBefriended, string name, Sprite? skill)
    {
        _breedName.Text = isBefriended ? name : "?????";
        _skillIcon.Sprite = skill;
        // A befriended breed without a skill icon shows its name alone.
        _skillIcon.SceneObject.ActiveSelf = isBefriended && skill is not null;
        _unknownHorseElementsParent.ActiveSelf = !isBefriended;
    }
}
