namespace Bramblemane.Game;

/// <summary>Offers another of the player's animals at a gate that the present one cannot pass.</summary>
public abstract class Switcher : Component
{
    public abstract bool CanSwitchTo(Skill skill);

    /// <param name="onSwitch">Called when it is worth trying the gate again.</param>
    public abstract void PromptSwitchTo(Skill skill, Action onSwitch);
}
