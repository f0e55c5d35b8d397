namespace Bramblemane.Game;

/// <summary>An element that decides for itself whether there is reason to show it; a state can only forbid it.</summary>
public abstract class HUDConditionalComponent : HUDComponent
{
    public abstract bool ConditionsFulfilled { get; }

    public override void Show(bool instantTransition = false) => Decide(mayShow: true, instantTransition);

    /// <summary>Call it whenever one of the conditions has changed. Nothing comes into view by itself while a window or the map hides its HUD.</summary>
    public void VerifyConditions(bool instantTransition = false) => Decide(mayShow: Visible || HUD is not { IsVisible: false }, instantTransition);

    protected abstract override void SubscribeToEvents();

    private void Decide(bool mayShow, bool instantTransition)
    {
        if (!mayShow || !ConditionsFulfilled || HUD?.CurrentState?.CondComponentsToAlwaysHide.Contains(this) == true)
        {
            Hide(instantTransition);
        }
        else
        {
            ForceShow(instantTransition);
        }
    }
}
