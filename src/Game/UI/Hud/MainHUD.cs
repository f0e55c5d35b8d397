namespace Bramblemane.Game;

/// <summary>Lies over the world. While the player befriends an animal, it makes room for that.</summary>
public sealed class MainHUD : HUD
{
    /// <summary>Befriending the first horse needs no panel about breeds.</summary>
    [Authored]
    private HorseBreed? _starterHorseBreed;

    protected override void OnInitialize()
    {
    }

    protected override void SetupEventListeners() => EventManager<Animal.ToggleBefriending>.Subscribe(OnToggleBefriending);

    protected override void RemoveEventListeners() => EventManager<Animal.ToggleBefriending>.Unsubscribe(OnToggleBefriending);

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        if (!toggled.Befriending)
        {
            ReturnToPreviousState();
            return;
        }

        var horse = toggled.Animal.Transform.SceneObject.Get<Horse>();
        var isStarter = _starterHorseBreed is not null && horse?.HorseData?.Data?.Breed == _starterHorseBreed;
        SetState(isStarter ? State.BefriendHorseNoBreed : State.BefriendHorse);
    }
}
