namespace Bramblemane.Game;

/// <summary>The player comes so near to a wild animal that it can be befriended, or leaves it.</summary>
public sealed class EventAnimalZoneInteractionNode : AnimalFilterEventNode<Player.PlayerInAnimalSphereEvent>
{
    public RunnerOutput OnEnter;

    public RunnerOutput OnExit;

    protected override void HandleEvent(Player.PlayerInAnimalSphereEvent ev)
    {
        if (IsMeant(ev.Animal.SceneObject))
        {
            ExecutePort(ev.HasEntered ? OnEnter : OnExit);
        }
    }
}
