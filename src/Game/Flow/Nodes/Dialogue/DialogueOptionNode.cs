namespace Bramblemane.Game;

/// <summary>An answer to a <see cref="DialogueNode"/>.</summary>
public sealed class DialogueOptionNode : DialogueAnswerNode;
