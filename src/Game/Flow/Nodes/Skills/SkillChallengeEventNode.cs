namespace Bramblemane.Game;

/// <summary>Events of one skill challenge, or of all of that kind when none is named.</summary>
public abstract class SkillChallengeEventNode<T> : FlowBaseEventManagerNode<T>
{
    public Input<SceneObject> TargetSceneObject;

    /// <summary>The challenge, in whatever scene.</summary>
    public ObjectReference Target;

    protected bool IsTarget(string id) =>
        (!Target.IsAssigned || Target.Id.ToString() == id)
        && (TargetSceneObject.Read() is not { } target || GetId(target) == id);

    private string? GetId(SceneObject target)
    {
        var id = target.Get<PersistentId>()?.Id.ToString();
        if (id is null)
        {
            Log.OE(this, "No guid component found on sceneObject");
        }

        return id;
    }
}
