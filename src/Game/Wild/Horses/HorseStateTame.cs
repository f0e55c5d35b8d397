/*
 * Halts the horse and keeps it standing until a whistle, whose extra, the player, is handed on to
 * TameWhistle as the target.
 */
namespace Bramblemane.Game;

/// <summary>Stands and waits for its person.</summary>
public sealed class HorseStateTame : HorseStateBase
{
    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra) => Mover.Stop();

    public override void OnNotifyState(bool isActive, string id, object? extra)
    {
        if (isActive && id == HorseFSM.NotifyWhistle)
        {
            FSM.SetState(HorseFSM.AIStates.TameWhistle, extra);
        }
    }
}
