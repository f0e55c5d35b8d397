/*
 * Combines the nearness flag, the presence of a player and the subclass's IsOfUse into one
 * condition. A subclass that listens to more events must call the base SubscribeToEvents, or the
 * flag is no longer kept up to date.
 */
namespace Bramblemane.Game;

/// <summary>What the riding buttons share: they stay away while the player is near a shy animal.</summary>
public abstract class HUDRidingButton : HUDConditionalComponent
{
    private readonly Injected<GameLevel> _gameLevel = new();
    private bool _inHorseSphere;

    public override bool ConditionsFulfilled => !_inHorseSphere && Player is { } player && IsOfUse(player);

    protected Player? Player => _gameLevel.Get?.Player;

    protected Horse? ActiveHorse => _gameLevel.Get?.ActiveHorse;

    protected abstract bool IsOfUse(Player player);

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Player.PlayerInAnimalSphereEvent>(OnAnimalSphere);
        this.ListenWhileEnabled<Animal.ToggleBefriending>(OnToggleBefriending);
    }

    private void OnAnimalSphere(Player.PlayerInAnimalSphereEvent changed)
    {
        _inHorseSphere = changed.HasEntered;
        VerifyConditions();
    }

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        // Only the end of befriending matters here: it clears the flag without waiting for the
        // sphere to be left.
        if (!toggled.Befriending)
        {
            _inHorseSphere = false;
            VerifyConditions();
        }
    }
}
