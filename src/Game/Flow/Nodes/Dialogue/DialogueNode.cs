namespace Bramblemane.Game;

/// <summary>A line that names its own speaker, for a remark outside of any talk.</summary>
public sealed class DialogueNode : DialogueLineNode<DialogueOptionNode>
{
    public Input<LocalizationKey> Header;
    public ActorProfile? RightActor;
    public AnimatorAnimationAsset? RightActorAnimation;

    [RunnerInput]
    public void OnRun() =>
        Dialogue.CreateCharacterDialogue(NewSpeech(Header.Read()?.Text ?? RightActor?.FirstName, Text.Read()), GetAnswers(), RightActor, RightActorAnimation);
}
