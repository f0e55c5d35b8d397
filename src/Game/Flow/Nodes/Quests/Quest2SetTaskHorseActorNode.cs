/*
 * Resolves a horse object to its Entry and stores that with the task in User.TaskHorses, then runs
 * OnSuccess; a missing link throws before the store.
 */
namespace Bramblemane.Game;

/// <summary>Says which of the player's horses a task is about.</summary>
public sealed class Quest2SetTaskHorseActorNode : FlowRunnerNode
{
    /// <summary>Left out, it is the active horse.</summary>
    public Input<SceneObject> HorseObject;

    public Input<Quest2BaseTaskAsset> TaskObject;
    public RunnerOutput OnSuccess;

    [RunnerInput]
    public void Run()
    {
        // The active horse stands in only for a missing object: a given object without a Horse
        // component throws below instead of falling back.
        var found = HorseObject.Read().OrNone()
            ?? NodeHorseHelper.FindHorse(NodeHorseHelper.HorseType.ActiveHorse)?.SceneObject
            ?? throw NodeError("No horse input object could be found");
        var horse = found.Get<Horse>() ?? throw NodeError("object", found.Name, "does not have a horse component");
        var entry = horse.HorseData.Data?.Entry ?? throw NodeError("Horse ", found, " does not have an entry setup. ensure that it is befriended");
        User.TaskHorses.AddTaskHorse(TaskObject.Read() ?? throw NodeError("Could not get a Task object"), entry);
        ExecutePort(OnSuccess);
    }
}
