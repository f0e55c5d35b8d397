/*
 * Opens a question with two buttons through the dialogue manager and then returns without running
 * a port; the chain goes on only when a button's callback continues it at the matching output.
 */
namespace Bramblemane.Game;

/// <summary>Asks the player something with two answers, and goes on by the one that was chosen.</summary>
public sealed class AskQuestionNode : FlowRunnerNode
{
    private readonly Injected<DialogueManager> _dialogueManager = new();

    [Required]
    public LocalizationKey? Title;

    [Required]
    public LocalizationKey? Content;

    [Required]
    public LocalizationKey? RedButton;

    [Required]
    public LocalizationKey? GreenButton;

    [Later]
    public RunnerOutput OnRedButton;

    [Later]
    public RunnerOutput OnGreenButton;

    [RunnerInput]
    public void OnRun()
    {
        // Both callbacks carry this needle, so the chain that asked is continued even when the
        // choice comes after this method has returned.
        var needle = GetFlowNeedle();
        _dialogueManager.Required.AskQuestion(
            Title!.Text,
            Content!.Text,
            RedButton!.Text,
            GreenButton!.Text,
            () => ContinuePort(needle, OnRedButton),
            () => ContinuePort(needle, OnGreenButton),
            closeOnBackButton: false);
    }
}
