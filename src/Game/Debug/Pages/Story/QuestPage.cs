/*
 * Shows either the list of quests or, once one is selected, its details with buttons that change
 * its state. Setup chooses between the two by _selected, which Select sets and OnDisable clears. A
 * quest can be finished alone or have its predecessors finished for it; PreviousQuests gathers
 * those through the After links, for both the details and the bulk run.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Lists every quest by type and state; a chosen one can be offered, started, reset or finished.</summary>
public sealed class QuestPage : CategoryPage
{
    /// <summary>
    /// The keys must match the strings from QuestStatus, or the lookup in Setup throws.
    /// </summary>
    private static readonly Dictionary<string, Rgba> StatusColors = new()
    {
        ["Waiting"] = new(0, 0, 0.5f, 0.5f),
        ["Available"] = new(0.5f, 0.46078432f, 0.007843138f, 0.5f),
        ["Active"] = new(0, 0.5f, 0, 0.5f),
        ["Finished"] = new(0.375f, 0.375f, 0.375f, 0.75f),
    };

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    /// <summary>
    /// Null means that the list is shown.
    /// </summary>
    private Quest2Asset? _selected;
    private bool _showsTasks;

    public override string Title => "Quests";

    public override bool AvailableForTesters => true;

    private static Quests2Controller Quests => User.Quests2;

    /// <summary>
    /// The first match wins, and "Finished" is what remains when the other three tests fail.
    /// </summary>
    public static string QuestStatus(Quest2Asset quest) =>
        Quests.IsQuestWaiting(quest) ? "Waiting" : Quests.IsQuestAvailable(quest) ? "Available" : Quests.IsQuestActive(quest) ? "Active" : "Finished";

    public void FinishQuest(Quest2Asset quest)
    {
        // A finished quest is left alone, so its debug graphs do not run a second time from here.
        if (Quests.IsQuestFinished(quest))
        {
            return;
        }

        // The debug graphs are started before the quest is forced to its end; a quest without any
        // is only forced.
        if (quest.DebugFinishQuestGraph is not null)
        {
            _quest2Manager.RunDebugFinishQuestGraphs(quest);
        }

        Quests.ForceFinishQuest(quest);
    }

    /// <summary>Finishes all that comes before the quest, without their scenes and windows, and reloads the area.</summary>
    public void FinishQuestAndDependents(Quest2Asset quest)
    {
        // Only the predecessors are finished; the given quest keeps its state.
        var scenes = Core.Require<SceneManager>();
        // Both switches stay on for the whole run and are turned off in the finally block, so an
        // exception cannot leave scenes and flow graphs discarded for the rest of the session.
        scenes.DiscardAdditiveScenes = _quest2Manager.DiscardCreatingFlowGraphs = true;
        try
        {
            // The list starts at the chosen quest and leads backwards, so it is reversed. With A
            // before B before C, C yields B, A, and A is finished first.
            foreach (var previous in Enumerable.Reverse(PreviousQuests(quest)))
            {
                FinishQuest(previous);
            }
        }
        finally
        {
            scenes.DiscardAdditiveScenes = _quest2Manager.DiscardCreatingFlowGraphs = false;
        }

        // Comes after the switches are off, so the reload is not subject to them.
        ReloadScene();
    }

    /// <summary>
    /// Opening the page again starts at the list.
    /// </summary>
    protected override void OnDisable() => _selected = null;

    protected override void Setup()
    {
        if (_selected is not null)
        {
            ShowQuest(_selected);
            return;
        }

        var quests = Core.Require<DatabaseManager>().Quests.AllQuests.OrderBy(quest => quest.Type).ThenBy(quest => quest.Name);
        AddCategories(
            quests.GroupBy(quest => quest.Type.ToString()),
            quest => Rows.AddBar($"{quest.Name} - {QuestStatus(quest)}", StatusColors[QuestStatus(quest)], () => Select(quest)));
    }

    /// <summary>Depth first, each once.</summary>
    private static List<Quest2Asset> PreviousQuests(Quest2Asset quest)
    {
        List<Quest2Asset> found = [];
        Collect(quest);
        return found;

        void Collect(Quest2Asset later)
        {
            // The filter is evaluated lazily, one item at a time, so it also sees what deeper
            // calls have just added. Skipping known quests and the starting one ends the recursion
            // even if the links form a circle.
            foreach (var previous in later.After.Where(previous => previous != quest && !found.Contains(previous)))
            {
                found.Add(previous);
                Collect(previous);
            }
        }
    }

    /// <summary>
    /// Choosing another quest, or going back with null, also folds the tasks.
    /// </summary>
    private void Select(Quest2Asset? quest)
    {
        (_selected, _showsTasks) = (quest, false);
        Rows.ScrollToTop();
    }

    private void ShowQuest(Quest2Asset quest)
    {
        Rows.AddHeading($"{quest.Title} - {QuestStatus(quest)}");
        Rows.AddText(quest.Description);
        Rows.Add("This quest")
            .Button("Make available", () => Quests.AvailableQuest(quest))
            .Button("Start", () => Quests.StartQuest(quest))
            .Toggle("Tasks", _showsTasks, isOn => _showsTasks = isOn)
            .Button("Finish", () => FinishQuest(quest))
            .Button("Reset", () => Quests.ResetQuest(quest))
            .Button("Back", () => Select(null));
        // The condition ignores the task: it lets through all of them or none, as the toggle says.
        foreach (var task in quest.Tasks.Where(_ => _showsTasks))
        {
            var status = _quest2Manager.GetTaskStatus(quest, task);
            // The button works only for a task whose status is Enabled.
            Rows.Add($"{task.Description} - {status}").Button("Finish task", () => Quests.FinishTask(quest, task), status == Quest2Manager.TaskStatus.Enabled);
        }

        Rows.Add("Previous Quests:").Button("Finish them and reload", () => FinishQuestAndDependents(quest));
        foreach (var previous in PreviousQuests(quest))
        {
            Rows.AddText($"    {previous.Title} - {QuestStatus(previous)}");
        }
    }
}
