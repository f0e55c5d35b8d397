namespace Bramblemane.Game;

/// <summary>The hub of the player's rider: everything about it is found from here.</summary>
[CreationOrder(20)]
public sealed partial class Player : Component
{
    public PlayerController Controller { get; private set; } = null!;

    public PlayerCustomization Customization { get; private set; } = null!;

    public PlayerInput Input { get; private set; } = null!;

    public PlayerNPCS NPCS { get; private set; } = null!;

    public PlayerHorse Horse { get; private set; } = null!;

    public PlayerAnims Animator { get; private set; } = null!;

    protected override void OnWake()
    {
        this.Inject();
        Controller = Get<PlayerController>()!;
        Customization = Get<PlayerCustomization>()!;
        Input = Get<PlayerInput>()!;
        NPCS = Get<PlayerNPCS>()!;
        Horse = Get<PlayerHorse>()!;
        Animator = Get<PlayerAnims>()!;
        EventManager<ChangedEvent>.Invoke(new(ChangedEvent.ChangedType.Awaken, this));
    }

    protected override void OnDestroy() => EventManager<ChangedEvent>.Invoke(new(ChangedEvent.ChangedType.Destroyed, this));
}
