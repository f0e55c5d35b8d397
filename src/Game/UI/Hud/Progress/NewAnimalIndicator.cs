namespace Bramblemane.Game;

/// <summary>
/// Marks a button while the player has a horse that has not been looked at. The list of the herd clears the flag.
/// </summary>
public sealed class NewAnimalIndicator : Component
{
    [Authored]
    [Required]
    private StorageParameterBool _haveUnseenAnimals = null!;

    [Authored]
    [Required]
    private SceneObject _indicator = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    public bool HaveUnseenAnimals
    {
        get => _storageParametersManager.GetValueOrDefault(_haveUnseenAnimals);
        set => _storageParametersManager.SetValue(_haveUnseenAnimals, value);
    }

    protected override void OnEnable()
    {
        _indicator.ActiveSelf = HaveUnseenAnimals;
        this.ListenWhileEnabled<StorageParameters.ChangedEvent>(_ => _indicator.ActiveSelf = HaveUnseenAnimals);
        this.ListenWhileEnabled<Animal.AddedEvent>(added =>
        {
            if (added.Animal.Get<Horse>() is not null)
            {
                HaveUnseenAnimals = true;
            }
        });
    }
}
