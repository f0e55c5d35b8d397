namespace Bramblemane.Game;

/// <summary>An element that decides for itself whether there is reason to show it; a state can only forbid it.</summary>
public abstract class HUDConditionalComponent : HUDComponent
{
    public abstract bool ConditionsFulfilled { get; }

    public override void Show(bool instantTransition = false) => Decide(instantTransition);

    /// <summary>Call it whenever one of the conditions has changed. While a window or map hides the HUD, nothing comes into view by that.</summary>
    public void VerifyConditions(bool instantTransition = false)
    {
        if (Visible || HUD is not { IsVisible: false })
        {
            Decide(instantTransition);
        }
    }

    protected abstract override void SubscribeToEvents();

    private void Decide(bool instantTransition)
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
}
