namespace Bramblemane.Game;

/// <summary>A small wild animal has become a friend; horses do not count.</summary>
public sealed class EventPetBefriendedNode : FlowBaseEventManagerNode<Animal.BefriendEvent>
{
    public CompanionBreed? RequiredType;

    /// <summary>What animals of its tier can do.</summary>
    public Skill? RequiredSkill;

    public Species? RequiredSpecies;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.BefriendEvent ev)
    {
        if (ev.Animal.Get<CompanionData>()?.Data?.Breed is { } breed
            && (RequiredType is null || RequiredType == breed)
            && (RequiredSkill is null || RequiredSkill == breed.SpeciesTierData.Skill)
            && (RequiredSpecies is null || RequiredSpecies == breed.Species))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>Another companion walks along, or none does.</summary>
public sealed class EventPetChangedNode : FlowBaseEventManagerNode<Companion.ChangedEvent>
{
    public Input<Skill> ExpectedSkill;

    public RunnerOutput OnSelected;

    /// <summary>Also for a companion that lacks the expected skill.</summary>
    public RunnerOutput OnDeselected;

    [Output]
    public SceneObject? PetSceneObject => NodeCompanionHelper.FindCompanion(NodeCompanionHelper.CompanionType.ActiveCompanion);

    protected override void HandleEvent(Companion.ChangedEvent ev)
    {
        var isExpected = ev.Companion is { } companion
            && (ExpectedSkill.Read() is not { } skill || skill == companion.Get<CompanionData>()?.Data?.Skill);
        ExecutePort(isExpected ? OnSelected : OnDeselected);
    }
}

/// <summary>A small wild animal does something else from now on.</summary>
public sealed class EventCritterStateChangedNode : FlowBaseEventManagerNode<Companion.ChangeStateEvent>
{
    public const int AnyCount = -1;

    public NodeCompanionHelper.CompanionType TargetCompanion;

    [Required]
    public Species? Species;

    public CritterController.CritterAIStates CurrentState;

    public CritterController.CritterAIStates PreviousState;

    /// <summary>How often it has been curious since the player came near.</summary>
    public int CounterInterested = AnyCount;

    public int CounterAlerted = AnyCount;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Companion.ChangeStateEvent ev)
    {
        var wild = ev.Critter.Get<WildAnimal>();
        if (NodeCompanionHelper.FindCompanion(TargetCompanion) == ev.Critter.SceneObject
            && (CurrentState == CritterController.CritterAIStates.None || CurrentState == ev.State)
            && (PreviousState == CritterController.CritterAIStates.None || PreviousState == ev.FromState)
            && Species == ev.Critter.Get<CompanionData>()?.Data?.Breed.Species
            && (CounterInterested == AnyCount || CounterInterested == wild?.CounterInterested)
            && (CounterAlerted == AnyCount || CounterAlerted == wild?.CounterAlerted))
        {
            ExecutePort(OnEvent);
        }
    }
}
