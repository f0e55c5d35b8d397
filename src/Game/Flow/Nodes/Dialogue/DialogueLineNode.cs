namespace Bramblemane.Game;

/// <summary>What all lines share: a text, and the answers of which the player picks one.</summary>
public abstract class DialogueLineNode<TOption> : SpeakingNode
    where TOption : DialogueAnswerNode
{
    [Required]
    public Input<LocalizationKey> Text;

    /// <summary>Without any, a tap goes on.</summary>
    [Later]
    public TOption[] Option = [];

    /// <summary>Runs after the way of the chosen answer, also when that has said another line.</summary>
    [Later]
    public RunnerOutput OnClose;

    protected List<DialogueView.Option> GetAnswers()
    {
        var needle = GetFlowNeedle();
        var answers = Option.Where(option => !option.SkipOption.Read()).Select(AnswerOf).ToList();
        return answers.Count > 0 ? answers : [AnswerOf(null)];

        DialogueView.Option AnswerOf(TOption? option) => NewAnswer(option?.Text.Read()?.Text, () =>
        {
            option?.Select(needle);
            ContinuePort(needle, OnClose);
        });
    }
}
