/*
 * Lays hidden marks along a spline at the start and keeps the challenge disabled until it is
 * enabled from elsewhere. TrackingSplineProximtyTriggers reports the player's position, and marks
 * close to it show as long as the active companion has the skill. Once the gate is activated,
 * PetChallenge passes the companion to Send, whose routine sends it to the activator, gives the
 * reward and uses the trail up.
 */
using Moment = Bramblemane.Game.SkillChallenges.SkillChallengeTrackingEvent.Type;

namespace Bramblemane.Game;

/// <summary>A trail that only shows to a companion with a nose for it, and something to dig up at its end, once.</summary>
public sealed class TrackingChallenge : PetChallenge
{
    private readonly List<SceneObject> _marks = [];

    /// <summary>The marks are laid along it.</summary>
    [Authored]
    [Required]
    private BezierSpline _spline = null!;

    /// <summary>How many marks there are.</summary>
    [Authored]
    private int _trackFrequency = 10;

    /// <summary>The marks, taken in turn.</summary>
    [Authored]
    [Required]
    private Template[] _trackTemplates = [];

    /// <summary>Marks nearer to the player than this are seen.</summary>
    [Authored]
    private float _minimumDiscoverDistance = 1;

    /// <summary>
    /// Limits Enter to one for each visit to the trail; leaving resets it, while Exit is sent even
    /// if no mark was seen.
    /// </summary>
    private bool _hasSentTrackingStartedEvent;

    public override SkillGateType Type => SkillGateType.Tracking;

    public void DisableTracking()
    {
        HideMarks();
        DisableChallenge();
    }

    internal void OnPlayerOnTrail(Vector3 position)
    {
        if (Locked || !CanCurrentSetupActivateChallenge())
        {
            HideMarks();
            return;
        }

        foreach (var mark in _marks)
        {
            // Set anew on each report, so marks behind the player vanish again.
            mark.ActiveSelf = Vector3.Distance(mark.Transform.Position, position) < _minimumDiscoverDistance;
            if (mark.ActiveSelf && !_hasSentTrackingStartedEvent)
            {
                _hasSentTrackingStartedEvent = true;
                Announce(Moment.Enter);
            }
        }
    }

    internal void OnPlayerLeftTrail()
    {
        HideMarks();
        _hasSentTrackingStartedEvent = false;
        Announce(Moment.Exit);
    }

    protected override void Send(BasePet pet) => StartRoutine(CoFetch(pet));

    protected override void OnStart()
    {
        for (var index = 0; index < _trackFrequency; index++)
        {
            // With 10 marks the places run from 0 to 0.9, so none lies on the very end. Two
            // templates would alternate.
            var place = index / (float)_trackFrequency;
            var template = _trackTemplates[index % _trackTemplates.Length];
            _marks.Add(template.Instantiate(_spline.GetPoint(place), Turn.Look(_spline.GetDirection(place).Flattened()), _spline.Transform));
        }

        DisableTracking();
    }

    protected override void OnDisable() => HideMarks();

    private IEnumerator<Wait?> CoFetch(BasePet pet)
    {
        pet.IsFollowingOwner = false;
        try
        {
            yield return pet.Require<PetMover>().RunErrand(Activator.Transform.Position);
        }
        finally
        {
            // PetChallenge ignores a companion that is not following, so this must be set back
            // even if the errand fails, or no gate could send it again.
            pet.IsFollowingOwner = true;
        }

        // A companion lost or switched off on the way brings nothing, and the trail is not used
        // up.
        if (!pet.IsAlive() || !pet.SceneObject.IsActive)
        {
            yield break;
        }

        if (RewardGiver?.Reward is not null)
        {
            RewardGiver.Give();
        }

        IsUsedUp = true;
        DisableTracking();
        Announce(Moment.Finish);
    }

    private void HideMarks() => _marks.ForEach(mark => mark.ActiveSelf = false);

    private void Announce(Moment moment) => EventManager<SkillChallenges.SkillChallengeTrackingEvent>.Invoke(new(Id, moment));
}
