namespace Bramblemane.Game;

/// <summary>Gives its object a marker on the map of the area, or takes it out of sight while the map is open.</summary>
public class LevelMapElement : Component, IChecksContent
{
    private bool _isVisible;

    [Authored]
    public virtual LevelMapElementType Type { get; protected set; }

    /// <summary>Without it, the object is switched off while the map is open.</summary>
    [Authored]
    public bool ShowInMap { get; private set; } = true;

    /// <summary>The player's marker shows the heading.</summary>
    [Authored]
    public bool CompassMode { get; private set; }

    /// <summary>Moves the marker on the screen, for two that share a place.</summary>
    [Authored]
    public Vector2 Offset { get; private set; }

    /// <summary>Those whose markers a quest area hides.</summary>
    [Authored]
    public LevelMapElement[] Dependencies { get; private set; } = [];

    /// <summary>Written above the marker.</summary>
    public virtual string Caption => "";

    public bool ShowIcon => SceneObject.ActiveSelf && ShowInMap;

    /// <summary>While the map is open.</summary>
    public LevelMapMarkerBase? Marker { get; set; }

    public void AddToMap() => (_isVisible, SceneObject.ActiveSelf) = (SceneObject.ActiveSelf, ShowIcon);

    /// <summary>What the map did not switch off stays as it has become meanwhile.</summary>
    public void RemoveFromMap()
    {
        Marker = null;
        if (!ShowInMap)
        {
            SceneObject.ActiveSelf = _isVisible;
        }
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (!ShowInMap && SceneObject.Descend().SelectMany(part => part.Components).Any(part => part is FlowGraphRunnerBehaviour or MoverBehaviour))
        {
            report(nameof(ShowInMap), "only things to look at may be switched off: graphs and walks would end for good");
        }

        if (Type == LevelMapElementType.Vendor && Get<NPCAgentVendor>() is null)
        {
            report(nameof(Type), $"needs an {nameof(NPCAgentVendor)} beside it");
        }

        if (Type == LevelMapElementType.QuestArea && this is not QuestAreaMarker)
        {
            report(nameof(Type), $"Level Map Element is missing Quest Area: use a {nameof(QuestAreaMarker)}");
        }

        if (this is QuestAreaMarker && Transform.Children.FirstOrDefault(child => child.SceneObject.ActiveSelf) is { } child)
        {
            report(nameof(QuestAreaMarker), $"hides \"{child.SceneObject.Name}\" when the map closes: below it belongs only what the map shows, with `active: no`");
        }
    }
}
