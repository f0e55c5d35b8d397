namespace Bramblemane.Game;

/// <summary>Events about an animal; without a filter they answer to all animals.</summary>
public abstract class AnimalFilterEventNode<T> : FlowBaseEventManagerNode<T>
{
    public AnimalFilterNode? Filter;

    protected bool IsMeant(SceneObject? animal) => Filter is null || (animal is not null && Filter.RunFilter(animal));
}
