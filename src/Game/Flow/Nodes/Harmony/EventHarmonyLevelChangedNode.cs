/*
 * Hands the event's harmony and new level to the base filter, which runs OnEvent on a match; the
 * previous level is not filtered.
 */
namespace Bramblemane.Game;

/// <summary>A harmony has reached a level.</summary>
public sealed class EventHarmonyLevelChangedNode : HarmonyLevelEventNode<Harmony.LevelChangedEvent>
{
    public RunnerOutput OnEvent;

    [Output]
    public int PreviousLevel => GetEventData().PrevLevel;

    [Output]
    public int CurrentLevel => GetEventData().Level;

    protected override void HandleEvent(Harmony.LevelChangedEvent ev) => ExecuteFor(ev.Harmony, ev.Level, OnEvent);
}
