namespace Bramblemane.Game;

/// <summary>An answer to a <see cref="Dialogue2Node"/> or a <see cref="Dialogue2PlayerNode"/>.</summary>
public sealed class Dialogue2OptionNode : DialogueAnswerNode;
