/*
 * Runs the eating of a thorn bush as one routine, which HorseChallenge starts and holds the rider
 * in. The rider walks up, the horse turns and starts to eat, the bush is swapped for a half-eaten
 * one, and Finish pays out, switches off the gate's children and saves the removal. Preparing,
 * Eating and Done are announced in that order, but Done comes only from Finish. An early end
 * leaves through the same finally block, which gives input back and restores the bush.
 */
using EatState = Bramblemane.Game.SkillChallenges.SkillGateThornBushEvent.EatState;

namespace Bramblemane.Game;

/// <summary>A bush that blocks a way until a horse eats it. Everything that goes with the bush is a child of the gate.</summary>
public sealed class ThornChallenge : HorseChallenge
{
    /// <summary>
    /// Measured from the gate towards the player: with the gate at x = 10 and the player at x = 0,
    /// the walk ends at x = 8.5.
    /// </summary>
    private const float StandsBefore = 1.5f;
    private const float LongestReach = 3;
    private const float DegreesPerSecond = 1440;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Authored]
    [Required]
    private SceneObject _thornBush = null!;

    /// <summary>Shown in its place while the horse eats.</summary>
    [Authored]
    [Required]
    private Template _thornBushEatingTemplate = null!;

    [Authored]
    private float _eatStartDuration = 0.2f;

    [Authored]
    private float _eatDuration = 1.5f;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationPlayerEatBush = null!;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationHorseEatBush = null!;

    public override SkillGateType Type => SkillGateType.ThornBush;

    public void EnableThornBush() => SwitchChildren(true);

    public void DisableThornBush() => SwitchChildren(false);

    protected override IEnumerator<Wait?> CoPass(Player player, Horse horse)
    {
        // A new listener for each pass, so that only a press made during this pass calls it off.
        var blocker = new BlockInputListener();
        SceneObject? halfEaten = null;
        InputManager.Register(blocker);
        try
        {
            Announce(EatState.Preparing);
            var toBush = (Transform.Position - player.Transform.Position).NormalizedOrZero();
            if (!player.Controller.WalkToPosition(Transform.Position - (toBush * StandsBefore)))
            {
                yield break;
            }

            yield return Wait.Until(() => IsCalledOff() || player.Controller.IsPathComplete());
            player.Controller.Stop();

            // A window that opens ends the walk wherever the horse is.
            if (IsCalledOff() || Vector3.Distance(horse.Transform.Position, Transform.Position) > LongestReach)
            {
                yield break;
            }

            // At 1440 degrees per second a half turn takes 0.125 seconds, so this wait is short.
            yield return Wait.While(() => horse.IsAlive() && horse.Transform.LookAt(Transform.Position, DegreesPerSecond));
            horse.Anims.PlayAnimation(_animationHorseEatBush);
            player.Animator.PlayAnimation(_animationPlayerEatBush);
            yield return Wait.Seconds(_eatStartDuration);

            // A press during the wait above does not stop the swap; the next wait then ends at its
            // first check and the finally block undoes it.
            _thornBush.ActiveSelf = false;
            halfEaten = _thornBushEatingTemplate.Instantiate(Transform);
            Announce(EatState.Eating);
            var end = Clock.Time + _eatDuration;
            yield return Wait.Until(() => IsCalledOff() || Clock.Time >= end);
            if (!IsCalledOff())
            {
                Finish();
            }
        }
        finally
        {
            InputManager.Unregister(blocker);
            StopLoopingActions(player, horse);
            // Still null if the routine ended before the swap, and then the bush needs no
            // restoring. After a call-off the half-eaten bush is still on, so the whole one
            // returns.
            if (halfEaten.IsAlive())
            {
                // It was switched off with the other children only if the bush is gone.
                _thornBush.ActiveSelf = halfEaten.ActiveSelf;
                halfEaten.Destroy();
            }
        }

        bool IsCalledOff() => blocker.HasDowned || !horse.IsAlive() || player.Horse.MountedHorse != horse;
    }

    private void Finish()
    {
        Announce(EatState.Done);
        GiveReward();
        DisableThornBush();
        _userManager.LocalUser.Spawns.SaveThornBushRemoved(Id, _gameTimeManager.Day, _gameTimeManager.IsDayTime);
    }

    /// <summary>
    /// Works on a copy of the list, so that a child that changes it when switched cannot upset the
    /// loop. The gate object itself is not switched.
    /// </summary>
    private void SwitchChildren(bool isOn)
    {
        foreach (var child in Transform.Children.ToArray())
        {
            child.SceneObject.ActiveSelf = isOn;
        }
    }

    private void Announce(EatState state) => EventManager<SkillChallenges.SkillGateThornBushEvent>.Invoke(new(Id, RequiredSkill, state));
}
