/*
 * Carries horse and player over a gap in a routine that sets the horse's position itself, step by
 * step. CoPass picks the landing, turns the horse, starts both animations, waits for the take-off
 * and then flies an arc. Input and the horse's mover are off meanwhile, and the finally block
 * restores them however the routine ends.
 */
using JumpState = Bramblemane.Game.SkillChallenges.FarJumpEvent.JumpState;

namespace Bramblemane.Game;

/// <summary>A gap that a horse takes in one leap.</summary>
public sealed class FarJumpChallenge : HorseChallenge
{
    /// <summary>Seconds before the horse leaves the ground.</summary>
    [Authored]
    private float _jumpStartDuration = 0.2f;

    /// <summary>In metres a second.</summary>
    [Authored]
    private float _jumpFlySpeed = 3;

    [Authored]
    private float _jumpHeight = 1;

    /// <summary>So many seconds before the landing, actions that loop are ended.</summary>
    [Authored]
    private float _jumpEndDuration = 0.2f;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationPlayerFarJump = null!;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationHorseFarJump = null!;

    /// <summary>The horse lands on the nearest.</summary>
    [Authored]
    [Required]
    private Transform[] _jumpEndPositions = [];

    public override SkillGateType Type => SkillGateType.FarJump;

    protected override IEnumerator<Wait?> CoPass(Player player, Horse horse)
    {
        // Nearest to the player, not to the horse. At least one landing must be set, or there is
        // no end to read.
        var end = _jumpEndPositions.MinBy(landing => Vector3.DistanceSquared(landing.Position, player.Transform.Position))!.Position;
        Announce(JumpState.Preparing);
        InputManager.DisableInputModule();
        try
        {
            horse.Mover.MoverEnabled = false;
            horse.Transform.Rotation = Turn.Look((end - horse.Transform.Position).Flattened());
            horse.Anims.PlayAnimation(_animationHorseFarJump);
            player.Animator.PlayAnimation(_animationPlayerFarJump);
            yield return Wait.Seconds(_jumpStartDuration);

            var start = horse.Transform.Position;
            // Measured after the take-off wait, from where the horse is then: 6 metres at 3 a
            // second take 2 seconds.
            var seconds = Vector3.Distance(start, end) / _jumpFlySpeed;
            Announce(JumpState.Jumped);
            // With start and end in the same place the flight lasts 0 seconds and the loop is
            // skipped, so share never divides by zero.
            for (var flown = Clock.Delta; flown < seconds && horse.IsAlive(); flown += Clock.Delta)
            {
                if (seconds - flown < _jumpEndDuration && (horse.Anims.IsInLooping || player.Animator.IsInLooping))
                {
                    StopLoopingActions(player, horse);
                }

                var share = flown / seconds;
                // The sine lifts the straight line into an arc: nothing at either end, the full
                // _jumpHeight at share 0.5.
                horse.Transform.Position = Vector3.Lerp(start, end, share) + new Vector3(0, _jumpHeight * MathF.Sin(MathF.PI * share), 0);
                yield return null;
            }
        }
        finally
        {
            // Cut short, it does not stay in the air.
            if (horse.IsAlive())
            {
                horse.Transform.Position = end;
                horse.Mover.MoverEnabled = true;
            }

            Announce(JumpState.Landed);
            InputManager.EnableInputModule();
        }

        // Stands after the finally block, so a routine that is disposed or throws midway gives
        // nothing.
        GiveReward();
    }

    private void Announce(JumpState state) => EventManager<SkillChallenges.FarJumpEvent>.Invoke(new(Id, RequiredSkill, state));
}
