namespace Bramblemane.Game;

/// <summary>Finds objects of the level by the marker they carry.</summary>
public sealed class FindMeManager : Component
{
    /// <summary>The one enabled last stands at the end.</summary>
    private readonly List<FindMeBehaviour> _registry = [];

    public enum BehaviourState
    {
        Destroyed = 0,
        Awake = 1,
        Start = 2,

        /// <summary>For searches only.</summary>
        Any = 1000,
    }

    public enum SearchingOrder
    {
        Newest,
        Oldest,
    }

    public void OnItemEnable(FindMeBehaviour item)
    {
        _registry.Remove(item);
        _registry.Add(item);
    }

    public void OnItemDisable(FindMeBehaviour item) => _registry.Remove(item);

    /// <summary>An empty parameter matches every marker.</summary>
    public SceneObject? Find(
        FindMeAsset identifier,
        string? withParameter = null,
        BehaviourState state = BehaviourState.Any,
        SearchingOrder order = SearchingOrder.Newest)
    {
        bool Matches(FindMeBehaviour item) =>
            item.IsMarked(identifier, withParameter) && (state == BehaviourState.Any || item.State == state);

        return (order == SearchingOrder.Newest ? _registry.FindLast(Matches) : _registry.Find(Matches))?.SceneObject;
    }

    /// <summary>Searches objects that are switched off too.</summary>
    public SceneObject? FindInactive(FindMeAsset identifier, string? withParameter = null) =>
        SceneLoader.FindAll<FindMeBehaviour>(inactiveToo: true).FirstOrDefault(item => item.IsMarked(identifier, withParameter))?.SceneObject;
}
