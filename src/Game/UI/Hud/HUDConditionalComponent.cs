namespace Bramblemane.Game;

/// <summary>An element that decides for itself whether there is reason to show it; a state can only forbid it.</summary>
public abstract class HUDConditionalComponent : HUDComponent
{
    public abstract bool ConditionsFulfilled { get; }

    public override void Show(bool instantTransition = false) => VerifyConditions(instantTransition);

    /// <summary>Call it whenever one of the conditions has changed.</summary>
    public void VerifyConditions(bool instantTransition = false)
    {
        if (!ConditionsFulfilled || HUD?.CurrentState?.CondComponentsToAlwaysHide.Contains(this) == true)
        {
            Hide(instantTransition);
        }
        else
        {
            ForceShow(instantTransition);
        }
    }

    protected abstract override void SubscribeToEvents();
}
