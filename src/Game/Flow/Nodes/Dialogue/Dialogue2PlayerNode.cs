namespace Bramblemane.Game;

/// <summary>A line of the player's, or of the actor that the setup put in the player's place.</summary>
public sealed class Dialogue2PlayerNode : DialogueLineNode<Dialogue2OptionNode>
{
    public Input<AnimatorAnimationAsset> LeftActorAnimation;

    [RunnerInput]
    public void Run() =>
        Dialogue.CreatePlayerDialogue(NewSpeech(Board.LeftActorHeader?.Text, Text.Read()), GetAnswers(), Board.LeftActor, LeftActorAnimation.Read());
}
