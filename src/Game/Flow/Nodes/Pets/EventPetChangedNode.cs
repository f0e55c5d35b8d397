namespace Bramblemane.Game;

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
