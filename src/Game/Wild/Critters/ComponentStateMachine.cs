namespace Bramblemane.Game;

/// <summary>Runs one of its states at a time. The states are plain objects, whose settings are written with the machine's.</summary>
public abstract class ComponentStateMachine<T> : Component
    where T : ComponentStateMachine<T>
{
    public State? CurrentState { get; private set; }

    public State? PreviousState { get; private set; }

    /// <summary>The change is told to others only when it is that of a <paramref name="critter"/>.</summary>
    public void SetState(State state, Critter? critter)
    {
        if (state == CurrentState)
        {
            return;
        }

        CurrentState?.OnStopState();
        if (!state.HasInitialized)
        {
            state.Initialize((T)this);
        }

        (PreviousState, CurrentState) = (CurrentState, state);
        if (critter is not null && state.AIState != CritterController.CritterAIStates.None)
        {
            EventManager<Companion.ChangeStateEvent>.Invoke(new(state.AIState, PreviousState?.AIState ?? default, critter));
        }

        // A listener may have asked for another state already.
        if (state == CurrentState)
        {
            state.OnStartState();
        }
    }

    protected override void OnEnable() => this.ListenWhileEnabled<World.NoiseEvent>(noise => CurrentState?.OnNoise(noise));

    protected override void OnStep() => CurrentState?.OnUpdateState();

    public abstract class State
    {
        public T Parent { get; private set; } = null!;

        public bool HasInitialized => Parent is not null;

        public abstract CritterController.CritterAIStates AIState { get; }

        public virtual void Initialize(T parent) => Parent = parent;

        public abstract void OnStartState();

        public abstract void OnStopState();

        public abstract void OnUpdateState();

        public virtual void OnNoise(World.NoiseEvent noise)
        {
        }

        /// <summary>Unlike for horses, a noise without a range is not heard at all.</summary>
        public bool WasAffectedByNoise(World.NoiseEvent noise, out float points)
        {
            points = 0;
            if (IsOfHarmlessAnimal(noise) || Core.Require<HorseManager>().GetNoiseBy(noise.Type) is not { MaximumDistance: > 0 } parameters)
            {
                return false;
            }

            points = parameters.Points;
            return Vector3.Distance(Parent.Transform.Position, noise.Invoker.Transform.Position) <= parameters.MaximumDistance;
        }

        protected bool IsOfHarmlessAnimal(World.NoiseEvent noise) => noise.Invoker == Parent.SceneObject || WildAnimal.IsHarmless(noise.Invoker);
    }
}
