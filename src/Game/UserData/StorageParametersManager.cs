namespace Bramblemane.Game;

/// <summary>
/// Keeps the game's variables, each as long as it says itself. Every write is announced, whether or not it changes anything.
/// </summary>
public sealed class StorageParametersManager : Component
{
    private readonly StorageParametersModel _perScene = new();
    private readonly StorageParametersModel _perSession = new();

    [Inject]
    private UserManager? _userManager;

    [Inject]
    private TimeManager? _timeManager;

    /// <summary>Null before the player is known.</summary>
    private StorageController? Saved => _userManager?.LocalUser?.Storage;

    public T GetValueOrDefault<T>(StorageParameter<T> parameter)
    {
        TryGetValue(parameter, out var value);
        return value;
    }

    /// <summary>True when a value is stored; otherwise <paramref name="value"/> is the default. A stored timer is the stored object itself.</summary>
    public bool TryGetValue<T>(StorageParameter<T> parameter, out T value)
    {
        var isStored = StoreOf(parameter) is { } store
            ? parameter.ValuesIn(store).TryGetValue(parameter.Id, out var stored)
            : Saved is { } saved ? saved.TryGetValue(parameter, out stored) : Nothing(out stored);
        value = isStored ? stored! : parameter.Default;
        return isStored;
    }

    public void SetValue<T>(StorageParameter<T> parameter, T value)
    {
        var previous = parameter is StorageParameterInt number ? GetValueOrDefault(number) : 0;
        if (StoreOf(parameter) is { } store)
        {
            parameter.ValuesIn(store)[parameter.Id] = value;
        }
        else if (Saved is { } saved)
        {
            saved.SetValue(parameter, value);
        }
        else
        {
            return;
        }

        EventManager<StorageParameters.ChangedEvent>.Invoke(new(parameter, previous));
    }

    public void ClearValue(StorageParameter parameter)
    {
        if (StoreOf(parameter) is { } store)
        {
            parameter.ClearIn(store);
        }
        else
        {
            Saved?.ClearValue(parameter);
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Scenes.ChangedEvent>(OnSceneChanged);
        this.ListenWhileEnabled<Bramblemane.Game.Time.NewDayEvent>(OnNewDay);
    }

    private static bool Nothing<T>(out T? value)
    {
        value = default;
        return false;
    }

    /// <summary>Null for what is kept among the player's own data.</summary>
    private StorageParametersModel? StoreOf(StorageParameter parameter) => parameter.Storage switch
    {
        StorageParameterStorageType.Scene => _perScene,
        StorageParameterStorageType.Session => _perSession,
        _ => null,
    };

    private void OnSceneChanged(Scenes.ChangedEvent raised)
    {
        if (raised.Type == Scenes.ChangedEvent.EventType.Unloaded)
        {
            _perScene.Clear();
        }
    }

    private void OnNewDay(Bramblemane.Game.Time.NewDayEvent raised) => Saved?.ClearEnded(_timeManager!.UtcNow());
}
