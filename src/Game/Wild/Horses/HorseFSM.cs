/*
 * Holds the horse's current state and passes requests and messages on to it. OnWake registers the
 * state components, OnStart enters the starting state, and from then on SetState changes it and
 * announces the change through Horse.ChangeStateEvent. Until then CurrentState is None, and
 * SetState and Notify only store what they are given.
 */
namespace Bramblemane.Game;

/// <summary>Decides what a horse does, wild or tame. Its states are components beside it, of which only the current one is on.</summary>
[CreationOrder(10)]
public sealed partial class HorseFSM : Component
{
    public const string NotifyWhistle = "whistle";

    private readonly FSM<AIStates> _fsm = new();

    [Authored]
    private AIStates _startingState = AIStates.Tame;

    [Sibling]
    private Horse _horse = null!;

    /// <summary>
    /// One place only: a second early message replaces the first.
    /// </summary>
    private (string Id, object? Extra)? _heardTooEarly;

    public enum AIStates
    {
        None,
        Gracing,
        Panic,
        Alerted,
        Interested,
        Suspicious,
        Sick,
        Docile,
        Tame,
        TameGracing,
        TameWalking,
        TameWhistle,
        NoToFood,
        TameWhistleClose,
    }

    public AIStates CurrentState => _fsm.CurrentState;

    public AIStates PreviousState => _fsm.PreviousState;

    /// <summary>Before its first step the machine only remembers with what to begin; the last request wins.</summary>
    public void SetState(AIStates state, object? extra = null, bool force = false)
    {
        if (!force && CurrentState == AIStates.None)
        {
            _startingState = state;
            return;
        }

        // Holds for forced requests too, so a state cannot be entered again while it is current,
        // and no event is raised.
        if (state == CurrentState)
        {
            return;
        }

        _fsm.SetState(state, extra);
        if (state != AIStates.None)
        {
            // Raised after the change, so listeners such as HorseWild already find the new state
            // in CurrentState.
            EventManager<Horse.ChangeStateEvent>.Invoke(new(CurrentState, PreviousState, _horse));
        }
    }

    public void ForceSetState(AIStates state, object? extra = null) => SetState(state, extra, force: true);

    /// <summary>A horse that has just appeared hears it with its first step.</summary>
    public void Notify(string id, object? extra = null)
    {
        if (CurrentState == AIStates.None)
        {
            _heardTooEarly = (id, extra);
            return;
        }

        _fsm.Notify(id, extra);
    }

    /// <summary>
    /// Every value of AIStates but None is registered here; a new one needs its own line and its
    /// component beside this one.
    /// </summary>
    protected override void OnWake()
    {
        Register<HorseStateGracing>(AIStates.Gracing);
        Register<HorseStatePanic>(AIStates.Panic);
        Register<HorseStateAlerted>(AIStates.Alerted);
        Register<HorseStateInterested>(AIStates.Interested);
        Register<HorseStateNoToFood>(AIStates.NoToFood);
        Register<HorseStateSuspicious>(AIStates.Suspicious);
        Register<HorseStateSick>(AIStates.Sick);
        Register<HorseStateDocile>(AIStates.Docile);
        Register<HorseStateTame>(AIStates.Tame);
        Register<HorseStateTameGracing>(AIStates.TameGracing);
        Register<HorseStateTameWalking>(AIStates.TameWalking);
        Register<HorseStateTameWhistle>(AIStates.TameWhistle);
        Register<HorseStateTameWhistleClose>(AIStates.TameWhistleClose);
    }

    protected override void OnStart()
    {
        // Forced, because CurrentState is still None and a plain SetState would only store the
        // value again.
        ForceSetState(_startingState);
        // Comes after the starting state is entered, for only then is there a state to hear the
        // message.
        if (_heardTooEarly is { } heard)
        {
            _fsm.Notify(heard.Id, heard.Extra);
        }
    }

    /// <summary>
    /// Raises no event. With None current again, a later SetState merely stores its state.
    /// </summary>
    protected override void OnDestroy() => SetState(AIStates.None);

    private void Register<T>(AIStates state)
        where T : HorseStateBase => _fsm.Register(state, Get<T>());
}
