namespace Bramblemane.Game;

/// <summary>A line of the one to whom the player talks.</summary>
public sealed class Dialogue2Node : DialogueLineNode<Dialogue2OptionNode>
{
    public Input<AnimatorAnimationAsset> RightActorAnimation;

    [RunnerInput]
    public void Run() =>
        Dialogue.CreateCharacterDialogue(NewSpeech(Board.RightHeaderText, Text.Read()), GetAnswers(), Board.RightActor, RightActorAnimation.Read());
}
