namespace Bramblemane.Game;

/// <summary>Has the task's lines spoken; without any it goes on at once.</summary>
public sealed class TaskLinesNode : TaskBaseNode
{
    private readonly Injected<DialogueManager> _dialogueManager = new();

    /// <summary>Speaks for tasks that have no actor.</summary>
    public ActorProfile? Narrator;

    /// <summary>Speaks in place of both, when somebody else has a word to add.</summary>
    public ActorProfile? Speaker;

    /// <summary>Said in place of the task's own.</summary>
    public LocalizationKey[] Lines = [];

    [Later]
    public RunnerOutput OnSaid;

    [RunnerInput]
    public void Say() => _dialogueManager.Required.Say(
        Speaker ?? Runner.Task.Actor ?? Narrator ?? throw NodeError("Nobody is named to say this."),
        [.. (Lines.Length > 0 ? Lines : Runner.Task.Lines).Select(line => line.Text)],
        Continuation(OnSaid));
}
