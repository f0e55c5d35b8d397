/*
 * Shows a greeting with a list of answers built afresh on each run. GetAnswers yields them in a
 * fixed order: quest, chat, further options, gift, close. Only the close answer depends on no
 * condition, so the list is never empty. All but the gift pass through the private NewAnswer,
 * which adds the icon and the way to OnClose.
 */
namespace Bramblemane.Game;

/// <summary>Somebody greets the player, who can ask for a quest, chat, bring a gift or leave.</summary>
public sealed class NPCMenuNode : SpeakingNode
{
    private readonly Injected<Quest2Manager> _quest2Manager = new();
    private readonly Injected<NPCFriendsManager> _npcFriendsManager = new();

    [Required]
    public Input<LocalizationKey> Greeting;

    public Input<AnimatorAnimationAsset> RightActorAnimation;
    public Input<Quest2Asset> Quest;
    public Input<bool> ShowQuestAlternative;

    /// <summary>What the player says to begin a chat.</summary>
    public Input<LocalizationKey> DialogueText;

    public Input<bool> ShowDialogueAlternative;

    [Later]
    public RunnerOutput OnQuest;

    [Later]
    public RunnerOutput OnDialogue;

    /// <summary>Further answers, which stand before the gift.</summary>
    [Later]
    public Dialogue2OptionNode[] Option = [];

    /// <summary>Runs after every answer but the gift, which leaves the rest of the talk to the window.</summary>
    [Later]
    public RunnerOutput OnClose;

    [RunnerInput]
    public void Run() => Dialogue.CreateCharacterDialogue(
        NewSpeech(Board.RightHeaderText, Greeting.Read()), [.. GetAnswers(Board.RightActor)], Board.RightActor, RightActorAnimation.Read());

    /// <summary>
    /// An iterator runs lazily, but Run spreads it into a list at once, so inputs and needle are
    /// read while the chain is still current.
    /// </summary>
    private IEnumerable<DialogueView.Option> GetAnswers(ActorProfile? actor)
    {
        if (ShowQuestAlternative.Read() && Quest.Read() is { } quest)
        {
            // The manager is asked about a quest and an actor together, so without an actor the
            // kind stays None.
            var kind = actor is null ? NPCInteractionType.None : _quest2Manager.Required.GetQuestNpcInteractionType(quest, actor);
            yield return NewAnswer(quest.Title, kind, Continuation(OnQuest));
        }

        if (ShowDialogueAlternative.Read() && DialogueText.Read() is { } chat)
        {
            yield return NewAnswer(chat.Text, NPCInteractionType.TalkAvailable, Continuation(OnDialogue));
        }

        var needle = GetFlowNeedle();
        foreach (var option in Option.Where(option => !option.SkipOption.Read()))
        {
            yield return NewAnswer(option.Text.Read()?.Text, NPCInteractionType.TalkAvailable, () => option.Select(needle));
        }

        if (actor is not null && _npcFriendsManager.Required.GetNPCInteractionType(actor) is not NPCInteractionType.None and var wish)
        {
            // Built directly because its selection needs the view, which NewAnswer's callback
            // drops.
            yield return new()
            {
                Description = Fill(new LocalizationKey(LocalizationEnum.UI_NPCMENU_GIVEGIFT).Text),
                Icon = Dialogue.GetNPCInteractionIcon(wish),
                OnSelection = view => view.SetupGiftFrame(),
                KeepWindowOpenOnSelection = true,
            };
        }

        yield return NewAnswer(new LocalizationKey(LocalizationEnum.UI_NPCMENU_CLOSE).Text, NPCInteractionType.Exit, null);
    }

    private DialogueView.Option NewAnswer(string? text, NPCInteractionType kind, Action? onChosen)
    {
        // Delegates combine in order, so the answer's own way runs before OnClose; for the close
        // answer null plus the continuation leaves just OnClose.
        var answer = NewAnswer(text, onChosen + Continuation(OnClose));
        answer.Icon = Dialogue.GetNPCInteractionIcon(kind);
        return answer;
    }
}
