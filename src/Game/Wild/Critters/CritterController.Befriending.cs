namespace Bramblemane.Game;

// What a critter does while the player befriends it: the same rules as for horses, with a lower limit of anxiety.
public sealed partial class CritterController
{
    /// <summary>A state in which noise adds to the critter's anxiety.</summary>
    public abstract class Listening : State
    {
        protected WildCritter Wild => Parent.Wild;

        public override void OnStopState() => Parent.Display(HorseOSD.States.None);

        protected void TakeFright(World.NoiseEvent noise)
        {
            if (WasAffectedByNoise(noise, out var points))
            {
                Wild.AddHitPoints(points);
            }
        }

        /// <summary>Whatever the player does but walk, however far off.</summary>
        protected bool Disturbs(World.NoiseEvent noise) => noise.Type != NoiseType.WalkStep && !IsOfHarmlessAnimal(noise);
    }

    /// <summary>Red light: it stares, and hears every step.</summary>
    public sealed class Alerted : Listening
    {
        private readonly LookingUp _lookingUp = new();

        public override CritterAIStates AIState => CritterAIStates.Alerted;

        public override void OnStartState()
        {
            _lookingUp.Begin();
            Wild.CounterAlerted++;
            Parent.Show(Parent._suspiciousAnimation);
        }

        public override void OnUpdateState()
        {
            Parent.Display(LookingUp.SignFor(Wild.BaitController));
            if (Wild.IsFull)
            {
                Parent.SetPanic();
                return;
            }

            Wild.BaitController.UpdateAnimalRotationTowardsBait();
            if (_lookingUp.IsOver(Wild))
            {
                Parent.SetInterested();
            }
        }

        public override void OnNoise(World.NoiseEvent noise) => TakeFright(noise);
    }

    /// <summary>Green light: it eats.</summary>
    public sealed class Interested : Listening
    {
        private Deadline _switchTime;

        public override CritterAIStates AIState => CritterAIStates.Interested;

        public override void OnStartState()
        {
            _switchTime = Deadline.In(Wild.RedLightGreenLight.SecondsInterestedRandomized);
            Wild.CounterInterested++;
            Parent.Display(HorseOSD.States.Eating);
            Parent.Show(Parent._eatAnimation);
        }

        public override void OnUpdateState()
        {
            if (Wild.IsFull)
            {
                Parent.SetPanic();
            }
            else if (_switchTime.HasPassed)
            {
                Parent.SetSuspicious();
            }
        }

        public override void OnNoise(World.NoiseEvent noise)
        {
            if (Disturbs(noise))
            {
                TakeFright(noise);
                Parent.SetSuspicious();
            }
        }
    }

    /// <summary>Amber light: it has stopped eating and is about to look.</summary>
    public sealed class Suspicious : Listening
    {
        private Deadline _switchTime;

        public override CritterAIStates AIState => CritterAIStates.Suspicious;

        public override void OnStartState()
        {
            _switchTime = Deadline.In(Wild.RedLightGreenLight.SecondsSuspiciousRandomized);
            if (_switchTime.IsSet)
            {
                Parent.Show(Parent._listenAnimation);
                Parent._listenSign?.ActiveSelf = true;
            }
            else
            {
                Parent.SetPanic();
            }
        }

        public override void OnStopState()
        {
            base.OnStopState();
            Parent._listenSign?.ActiveSelf = false;
        }

        public override void OnUpdateState()
        {
            if (_switchTime.HasPassed)
            {
                Parent.SetAlerted();
            }
        }

        public override void OnNoise(World.NoiseEvent noise)
        {
            if (Disturbs(noise))
            {
                TakeFright(noise);
                Parent.SetAlerted();
            }
        }
    }

    /// <summary>Runs off, and idles again where it arrives, however often that has happened.</summary>
    public sealed class Panic : State
    {
        /// <summary>How far a critter runs that has no spawner to tell it where.</summary>
        public float Range = 7;

        public override CritterAIStates AIState => CritterAIStates.Panic;

        public override void OnStartState()
        {
            Parent.Wild.CountFail();
            Parent.Wild.BaitController.ClearBait();
            Parent.Wild.RunOff(Parent.Mover!, Range);
            Parent.Show(Parent._runAnimation);
        }

        public override void OnStopState() => Parent.Wild.SetDetectionTriggerNormalRadius();

        public override void OnUpdateState()
        {
            if (Parent.HasArrived())
            {
                Parent.SetIdling();
            }
        }
    }

    /// <summary>Has been befriended, and watches the player until it is taken home.</summary>
    public sealed class Docile : State
    {
        public override CritterAIStates AIState => CritterAIStates.Docile;

        public override void OnStartState()
        {
            Parent.Display(HorseOSD.States.Docile);
            Parent.Show(Parent._idleAnimation);
        }

        public override void OnStopState() => Parent.Display(HorseOSD.States.None);

        public override void OnUpdateState() => Roaming.FacePlayer(Parent.Transform);
    }
}
