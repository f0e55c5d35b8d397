/*
 * Shows a horse or companion by building it and handing it to the sibling renderer. Other code can
 * call the display methods directly, while OnStart calls them for whichever breeds were authored.
 * Horses come from the injected factory, companions straight from their breed's template.
 */
namespace Bramblemane.Game;

/// <summary>Puts an animal of a breed into the preview beside it.</summary>
[OnRectangle]
public sealed class RTHorseForDisplayGenerator : Component
{
    [Sibling]
    private RTRawImageRenderer _renderer = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Authored]
    private HorseBreed? _horseBreed;

    [Authored]
    private CompanionBreed? _companionBreed;

    public void DisplayHorseBreed(HorseBreed breed)
    {
        _renderer.SetDisplayObject(_horseFactoryManager.CreateDisplayHorseByBreed(breed, Vector3.Zero, Quaternion.Identity, null));
    }

    /// <summary>This very horse, in its own coat.</summary>
    public void DisplayHorse(HorseDataInstance horse)
    {
        _renderer.SetDisplayObject(_horseFactoryManager.CreateDisplayHorse(horse, Vector3.Zero, Quaternion.Identity, null));
    }

    /// <summary>
    /// The breed must have a display template, as its absence is not checked here.
    /// </summary>
    public void DisplayCompanionBreed(CompanionBreed breed) => _renderer.SetDisplayObject(breed.DisplayTemplate!.Instantiate());

    protected override void OnStart()
    {
        if (_horseBreed is not null)
        {
            DisplayHorseBreed(_horseBreed);
        }

        // Not an alternative to the horse: with both breeds authored, the companion is handed over
        // second.
        if (_companionBreed is not null)
        {
            DisplayCompanionBreed(_companionBreed);
        }
    }
}
