/*
 * Narrows additive scene events to the one scene in Scene and splits them by type.
 */
namespace Bramblemane.Game;

/// <summary>A scene was added to the area or taken away.</summary>
public sealed class EventAdditiveSceneNode : FlowBaseEventManagerNode<Scenes.AdditiveChangedEvent>
{
    [Required]
    public Input<SceneLinkAsset> Scene;

    public RunnerOutput OnLoaded;
    public RunnerOutput OnUnloaded;

    protected override void HandleEvent(Scenes.AdditiveChangedEvent ev)
    {
        if (Scene.Read() == ev.Scene)
        {
            // A type other than Loaded counts as unloaded, so a new type would end up there.
            ExecutePort(ev.Type == Scenes.AdditiveChangedEvent.EventType.Loaded ? OnLoaded : OnUnloaded);
        }
    }
}
