/*
 * Joins a quest with its points and keeps its state in the subscription store under the quest's
 * id, holding no copy. Quest events move it to InProgress or Collect, and TryCollect moves it on
 * to Completed.
 */
namespace Bramblemane.Game;

/// <summary>A quest as the season's board shows it: under way, waiting for its points to be collected, or done.</summary>
public sealed class APTask(Quest2Asset quest, int pointsReward, SubscriptionController states)
{
    public Quest2Asset Quest => quest;

    public QuestType Type => quest.Type;

    public int PointsReward => pointsReward;

    /// <summary>
    /// A quest with no stored state counts as InProgress, which is also how it reads after a reset.
    /// </summary>
    public APTaskState State => states.TryGetAPTaskState(quest.Id, out var state) ? state : APTaskState.InProgress;

    public void SetState(APTaskState state) => states.SetAPTaskState(quest.Id, state);

    public bool TryCollect()
    {
        if (State != APTaskState.Collect)
        {
            return false;
        }

        // Stored before true is returned, so a second call finds Completed and returns false, and
        // the points are paid once.
        SetState(APTaskState.Completed);
        return true;
    }

    public void TryUpdateTaskState(Quest2.ChangedEvent changed)
    {
        // Other event types leave the state alone.
        switch (changed.Type)
        {
            case Quest2.ChangedEvent.EventType.Started:
                SetState(APTaskState.InProgress);
                break;
            case Quest2.ChangedEvent.EventType.Finished:
                SetState(APTaskState.Collect);
                break;
            case Quest2.ChangedEvent.EventType.Reset:
                states.ResetAPTask(quest.Id);
                break;
        }
    }
}
