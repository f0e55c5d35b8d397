/*
 * Base for gates passed on horseback: it checks the ridden horse's skill, then runs the subclass's
 * CoPass with the rider flagged as busy. Subclasses get input, reward and animation helpers from
 * here.
 */
namespace Bramblemane.Game;

/// <summary>A gate that is passed in the saddle.</summary>
public abstract class HorseChallenge : Challenge
{
    [Inject]
    private InputManager _inputManager = null!;

    protected InputManager InputManager => _inputManager;

    public override bool CanCurrentSetupActivateChallenge() =>
        Level.Player?.Horse.MountedHorse?.HorseData.Data is { } ridden && RequiredSkill.CheckSkill(ridden.Skill);

    /// <summary>Horse and rider belong to the gate until this ends.</summary>
    protected abstract IEnumerator<Wait?> CoPass(Player player, Horse horse);

    /// <summary>
    /// Does nothing on foot or while the rider is still busy at a gate, so two passes cannot
    /// overlap.
    /// </summary>
    protected override void ActivateChallenge()
    {
        if (Level.Player is { Horse: { UsingSkillGate: false, MountedHorse: { } horse } } player)
        {
            StartRoutine(CoUseRider(player, horse));
        }
    }

    /// <summary>
    /// Each is checked by itself, so losing the horse does not keep the rider's animation looping.
    /// </summary>
    protected static void StopLoopingActions(Player player, Horse horse)
    {
        player.OrNone()?.Animator.StopLooping();
        horse.OrNone()?.Anims.StopLooping();
    }

    /// <summary>Once: the gate may be passed again and again.</summary>
    protected void GiveReward()
    {
        // Cleared only after giving, because givers read Reward while they hand it out.
        if (RewardGiver is { Reward: not null })
        {
            RewardGiver.Give();
            RewardGiver.ClearReward();
        }
    }

    private IEnumerator<Wait?> CoUseRider(Player player, Horse horse)
    {
        player.Horse.UsingSkillGate = true;
        try
        {
            yield return StartRoutine(CoPass(player, horse));
        }
        finally
        {
            player.Horse.UsingSkillGate = false;
        }
    }
}
