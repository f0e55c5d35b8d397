/*
 * Asks for confirmation and then removes one horse or one companion from the player's data. One of
 * the Setup overloads has to run before Initialize, which puts the animal's name into the header.
 * Delete picks the matching Release and closes the window, and whoever opened it reads HasReleased
 * to learn the outcome.
 */
namespace Bramblemane.Game;

/// <summary>Asks whether an animal is really to be let go, and lets it go.</summary>
public sealed class DeleteAnimalWindow : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Authored]
    [Required]
    private Label _headerText = null!;

    /// <summary>Has a place for the animal's name.</summary>
    [Authored]
    [Required]
    private LocalizationKey _headerKey = null!;

    /// <summary>
    /// One of these two is set, depending on the Setup overload; Delete looks at the horse first.
    /// </summary>
    private HorseEntry? _horseEntry;
    private CompanionEntry? _companionEntry;

    /// <summary>
    /// Stays false when the window is closed without a release. It also makes a second call of
    /// Delete return at once, so the animal is not released twice.
    /// </summary>
    public bool HasReleased { get; private set; }

    private User User => _userManager.LocalUser;

    public void Setup(HorseEntry horse) => _horseEntry = horse;

    public void Setup(CompanionEntry companion) => _companionEntry = companion;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _headerText.Text = _headerKey.Format(_horseEntry?.Name ?? _companionEntry?.Name);
    }

    public void Delete()
    {
        if (HasReleased)
        {
            return;
        }

        HasReleased = true;
        if (_horseEntry is not null)
        {
            Release(_horseEntry);
        }
        else
        {
            Release(_companionEntry!);
        }

        Close();
    }

    private void Release(HorseEntry horse)
    {
        if (!User.Animals.TryGetAnimalId(horse, out var animalId))
        {
            Log.E("Could not get animal id from horseEntry, id", horse.Id);
        }

        // Goes out before the removal, so listeners still find the horse in the herd.
        EventManager<Animal.DeletedEvent>.Invoke(new(animalId));
        HorseFactoryManager.RemoveFromWorld(horse);
        User.Horses.Remove(horse);
    }

    private void Release(CompanionEntry companion)
    {
        if (!User.Animals.TryGetAnimalId(companion, out var animalId))
        {
            Log.E("Could not get animal id from companionEntry, id", companion.Id);
        }

        EventManager<Animal.DeletedEvent>.Invoke(new(animalId));
        User.Companions.Remove(companion);
        // The companion's breed is tied to an item in the player's inventory, which goes with the
        // companion if the player has it.
        var item = _companionManager.GetBreedBy(companion.CompanionModel.BreedId)!.CustomizationAsset!;
        if (User.Items.HasItem(item))
        {
            User.Items.TakeItem(item);
        }
    }
}
