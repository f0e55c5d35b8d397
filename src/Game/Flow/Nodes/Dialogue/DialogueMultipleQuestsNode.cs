namespace Bramblemane.Game;

/// <summary>Chooses among the quests of one person, and asks the player only when the choice is not clear.</summary>
public sealed class DialogueMultipleQuestsNode : SpeakingNode
{
    public DialogueMultipleQuestsOptionNode[] Options = [];

    /// <summary>When none is open the chain ends here.</summary>
    [RunnerInput]
    public void Show()
    {
        var needle = GetFlowNeedle();
        var open = Array.Find(Options, option => option.IsSolo && option.Evaluate()) is { } solo
            ? [solo]
            : Array.FindAll(Options, option => option.Evaluate());
        if (open.Length == 1)
        {
            open[0].Select(needle);
        }
        else if (open.Length > 1)
        {
            var answers = open.Select(option => NewAnswer(option.GetQuest().Title, () => option.Select(needle)));
            Dialogue.CreateCharacterDialogue(NewSpeech(Board.RightHeaderText, null), [.. answers], Board.RightActor, null);
        }
    }
}
