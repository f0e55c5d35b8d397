namespace Bramblemane.Game;

/// <summary>Fetches a companion with the very skill that a gate takes, without asking.</summary>
public sealed class PetSwitcher : Switcher
{
    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private CompanionFactoryManager _companionFactoryManager = null!;

    public override bool CanSwitchTo(Skill skill) => _companionManager.HasCompanion(skill, 1);

    public override void PromptSwitchTo(Skill skill, Action onSwitch)
    {
        if (_companionManager.TrySelectRandom(skill))
        {
            _companionFactoryManager.SpawnActiveCompanion();
            this.WaitOneFrameThen(onSwitch);
        }
    }
}
