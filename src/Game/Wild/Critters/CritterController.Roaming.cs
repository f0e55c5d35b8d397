/*
 * Four of the states that CritterController switches between: strolling, fleeing, keeping near the
 * player and answering a tap. They share the controller's agent and animator, and what moves goes
 * through Roaming or the agent. The controller's MindThePlayer makes the changes that depend on
 * distance or on a tap's time; here only Fleeing ends itself, and only for an animal that a
 * spawner has placed. Idle and Following drop their path when they stop, so the next state starts
 * without an old destination.
 */
namespace Bramblemane.Game;

// What a critter does while nobody befriends it.
public sealed partial class CritterController
{
    /// <summary>Strolls to a place in its area, passes some time there, and strolls on. One that a spawner has placed stays put.</summary>
    public sealed class Idle : State
    {
        /// <summary>In seconds.</summary>
        public float MaxWaitTime = 5;

        public float NavMeshSamplingRange = 10;

        /// <summary>
        /// The distance is drawn evenly between 0 and this. It doesn't limit an animal outside its
        /// area, which heads for the nearest point of the area however far that is.
        /// </summary>
        public float MaxMoveRange = 10;

        public List<AnimationData> RandomAnimations = [];

        private Phase _phase;
        private float _waitForSeconds;
        private AnimationData? _pastime;

        private enum Phase
        {
            Choosing,
            Walking,
            Waiting,
        }

        public override CritterAIStates AIState => CritterAIStates.Idle;

        public override void OnStartState()
        {
            Parent._wild?.SetupAnxiety(Parent._wild.RedLightGreenLight.HorseCourage);
            Parent._agent.DropPath();
            Parent.Show(Parent._idleAnimation);
            _phase = Phase.Choosing;
        }

        public override void OnStopState()
        {
            Parent._agent.DropPath();
            _pastime?.StopParticles();
        }

        public override void OnUpdateState()
        {
            switch (_phase)
            {
                // A placed animal never passes this guard and so keeps its idle animation. For a
                // free one a failed draw leaves the phase as it is, and the next update draws
                // again.
                case Phase.Choosing when Parent.IsFree:
                    TrySetOut();
                    break;
                // A path still being worked out must not count as an arrival, or the pastime would
                // begin before the first step.
                case Phase.Walking when Parent._agent is { HasPath: false, IsPathPending: false }:
                    BeginPastime();
                    break;
                // The guard itself counts down, and only in this phase, since the phase is matched
                // first.
                case Phase.Waiting when (_waitForSeconds -= Clock.Delta) <= 0:
                    _pastime?.StopParticles();
                    _phase = Phase.Choosing;
                    break;
            }
        }

        private void TrySetOut()
        {
            if (Roaming.TryDrawPlace(Parent._boundingCollider, Parent.Transform.Position, MaxMoveRange, out var place)
                && Navigation.TryFindNearest(place, NavMeshSamplingRange, out var ground))
            {
                Parent._agent.SetDestination(ground);
                Parent.Show(Parent._walkAnimation);
                _phase = Phase.Walking;
            }
        }

        private void BeginPastime()
        {
            _pastime = AnimationData.Pick(RandomAnimations);
            _pastime?.PlayParticles();
            // Without a pastime, or without an animation in it, the animal just stands idle.
            Parent.Show(_pastime?.Animation ?? Parent._idleAnimation);
            // With a draw of 0.5 and the default of 5 it waits 2.5 seconds.
            _waitForSeconds = MaxWaitTime * Chance.Source.NextSingle();
            _phase = Phase.Waiting;
        }
    }

    /// <summary>Runs straight away from the player or, when a spawner has placed it, to another of the spawner's places.</summary>
    public sealed class Fleeing : State
    {
        public float Speed = 6;

        /// <summary>In seconds.</summary>
        public float DirectionUpdateInterval = 0.6f;

        /// <summary>
        /// The share of the bend made per second: at 15 and a step of 0.02 seconds, 0.3 of the way
        /// to the new direction. Roaming caps the share at 1.
        /// </summary>
        public float VelocityReactivity = 15;

        private Vector3 _direction;
        private double _lastDirectionUpdateTime;

        public override CritterAIStates AIState => CritterAIStates.Fleeing;

        public override void OnStartState()
        {
            Parent.Show(Parent._runAnimation);
            if (Parent.IsFree)
            {
                SetFleeingDirection();
            }
            else
            {
                // A placed animal has a WildCritter, so Wild can't throw here, but it needs a
                // CritterMover too.
                Parent.Wild.RunOff(Parent.Mover!, Parent.FleeRange);
            }
        }

        public override void OnStopState()
        {
            // WildCritter leaves the detection radius alone when befriending ends during a flight
            // with radius 0, and counts on this to restore it.
            if (!Parent.IsFree)
            {
                Parent.Wild.SetDetectionTriggerNormalRadius();
            }
        }

        public override void OnUpdateState()
        {
            if (Parent.IsFree)
            {
                RunAway();
            }
            else if (Parent.HasArrived())
            {
                // MindThePlayer ends a flight by distance only for free animals, so arrival must
                // end this one.
                Parent.SetIdling();
            }
        }

        private void RunAway()
        {
            if (Clock.Time - _lastDirectionUpdateTime > DirectionUpdateInterval)
            {
                SetFleeingDirection();
            }

            Roaming.Flee(Parent._agent, _direction, Speed, VelocityReactivity);
        }

        private void SetFleeingDirection() => (_direction, _lastDirectionUpdateTime) = (Roaming.AwayFromPlayer(Parent.Transform), Clock.Time);
    }

    /// <summary>Keeps near the player.</summary>
    public sealed class Following : State
    {
        private const float PathRefreshInterval = 0.5f;

        /// <summary>
        /// Following begins at this distance or nearer and ends beyond it.
        /// </summary>
        public float ActivationRadius = 5;

        public float SlowdownRadius = 1;

        public float StopRadius = 0.5f;

        public float Speed = 1;

        public bool Run;

        private double _lastUpdatePath;

        public override CritterAIStates AIState => CritterAIStates.Following;

        private int Animation => Parent._agent.IsHeld ? Parent._idleAnimation : Run ? Parent._runAnimation : Parent._walkAnimation;

        public override void OnStartState() => UpdatePath();

        public override void OnStopState()
        {
            Parent._agent.DropPath();
            // KeepPace may have left the agent held, which would outlast this state.
            Parent._agent.IsHeld = false;
        }

        public override void OnUpdateState()
        {
            if (Clock.Time - _lastUpdatePath > PathRefreshInterval)
            {
                UpdatePath();
            }

            // Comes before Show, because Animation reads the hold that this sets.
            Roaming.KeepPace(Parent._agent, Speed, SlowdownRadius, StopRadius);
            Parent.Show(Animation);
        }

        private void UpdatePath()
        {
            _lastUpdatePath = Clock.Time;
            Roaming.HeadForPlayer(Parent._agent);
        }
    }

    /// <summary>Answers a tap.</summary>
    public sealed class Interacting : State
    {
        public ParticleSystem? ParticleSystem;

        /// <summary>In seconds.</summary>
        public float Duration = 2;

        public int Animation = 6;

        private double _timeEnteredState;

        public override CritterAIStates AIState => CritterAIStates.Interacting;

        /// <summary>
        /// Polled by MindThePlayer, which then returns the animal to Idle.
        /// </summary>
        public bool IsOver => Clock.Time - _timeEnteredState > Duration;

        public override void OnStartState()
        {
            ParticleSystem?.Play();
            _timeEnteredState = Clock.Time;
            Parent.Show(Animation);
        }

        public override void OnStopState() => ParticleSystem?.Stop();

        /// <summary>
        /// Turns at most 540 degrees a second, so a half turn takes a third of a second.
        /// </summary>
        public override void OnUpdateState() => Roaming.FacePlayer(Parent.Transform);
    }
}
