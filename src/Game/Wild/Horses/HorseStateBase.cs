/*
 * Gives the horse's states their shared footing: the sibling components they act on, empty enter,
 * exit and notify hooks to override, and the test for noises. A state listens for noises while it
 * is enabled and passes them to HandleDefaultNoise, or to TestNoise when it wants to react to the
 * answer itself.
 */
namespace Bramblemane.Game;

/// <summary>One thing that a horse does for a while. On only while it is the horse's current state.</summary>
public abstract class HorseStateBase : Component, IFSM<HorseFSM.AIStates>, IEnableableComponent
{
    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private GameLevel? _gameLevel = null;

    /// <summary>Endless when there is no player.</summary>
    public float RangeToPlayer => _gameLevel?.Player.OrNone() is { } player
        ? Vector3.Distance(player.Transform.Position, Transform.Position)
        : float.PositiveInfinity;

    [Sibling]
    protected Horse Horse { get; private set; } = null!;

    [Sibling]
    protected HorseFSM FSM { get; private set; } = null!;

    [Sibling]
    protected HorseWild Wild { get; private set; } = null!;

    [Sibling]
    protected HorseOSD OSD { get; private set; } = null!;

    [Sibling]
    protected HorseMover Mover { get; private set; } = null!;

    [Sibling]
    protected HorseCharacterAnims Anims { get; private set; } = null!;

    [Sibling]
    protected AnimalBaitController BaitController { get; private set; } = null!;

    protected RedLightGreenLightData Nerves => Wild.RedLightGreenLight;

    public virtual void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
    }

    public virtual void OnExitState(HorseFSM.AIStates toState)
    {
    }

    /// <summary>
    /// A state that does not override this ignores whistles.
    /// </summary>
    public virtual void OnNotifyState(bool isActive, string id, object? extra)
    {
    }

    /// <summary>Whether a noise troubles this horse, and with <paramref name="addOnNoise"/> what it does to its nerves.</summary>
    public bool TestNoise(World.NoiseEvent noise, bool addOnNoise)
    {
        // Noises of the horse itself, of harmless invokers and of types without parameters do not
        // count. Past this line, parameters is set.
        if (!Enabled || noise.Invoker == SceneObject || WildAnimal.IsHarmless(noise.Invoker) || _horseManager.GetNoiseBy(noise.Type) is not { } parameters)
        {
            return false;
        }

        // A maximum of 0 or less means no limit. With 8, a noise from 8 away is still heard and
        // one from 9 is not.
        if (parameters.MaximumDistance > 0
            && Vector3.Distance(Transform.Position, noise.Invoker.Transform.Position) > parameters.MaximumDistance)
        {
            return false;
        }

        // Only adds points; the states look at Wild.IsFull in their own step.
        if (addOnNoise)
        {
            Wild.AddHitPoints(parameters.Points);
        }

        return true;
    }

    protected void HandleDefaultNoise(World.NoiseEvent noise) => TestNoise(noise, addOnNoise: true);
}
