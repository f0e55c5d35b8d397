namespace Bramblemane.Game;

/// <summary>One state of an <see cref="FSM{T}"/>, in practice a component that is only enabled while it is the current one.</summary>
public interface IFSM<in T>
{
    void OnEnterState(T fromState, object? extra);

    void OnExitState(T toState);

    /// <summary>Reaches every registered state, current or not.</summary>
    void OnNotifyState(bool isActive, string id, object? extra);
}

/// <summary>Whatever can be switched on and off like a component.</summary>
public interface IEnableableComponent
{
    bool Enabled { get; set; }
}
