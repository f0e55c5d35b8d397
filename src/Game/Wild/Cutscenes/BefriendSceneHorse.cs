namespace Bramblemane.Game;

/// <summary>The cut-scene with a horse or an alpaca.</summary>
public sealed class BefriendSceneHorse : BefriendScene
{
    private Horse _horse = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    /// <summary>An alpaca carries its head elsewhere.</summary>
    [Authored]
    [Required]
    private Timeline _alpacaIn = null!;

    [Authored]
    [Required]
    private Timeline _alpacaLoop = null!;

    [Authored]
    [Required]
    private Timeline _alpacaOut = null!;

    protected override IBefriendable? Friend => _horse.OrNone();

    protected override string AnalyticsEvent => AnalyticsConstants.Events.HorseAction.Befriended;

    public void Setup(Horse horse, Action onDestroy)
    {
        _horse = horse;
        SetupInternal(onDestroy);
    }

    protected override void SpawnAnimal(Transform parent)
    {
        var data = _horse.HorseData.Data!;
        if (data.Breed.SpeciesType == SpeciesType.Alpaca)
        {
            UseTimelines(_alpacaIn, _alpacaLoop, _alpacaOut);
        }

        Bind("Horse Animation Controller", _horseFactoryManager.CreateDisplayHorse(data, parent.Position, parent.Rotation, parent));
    }

    protected override void MakeDocile()
    {
        if (_horse.IsAlive())
        {
            _horse.IsBefriended = true;
            _horse.FSM.SetState(HorseFSM.AIStates.Docile);
        }
    }
}
