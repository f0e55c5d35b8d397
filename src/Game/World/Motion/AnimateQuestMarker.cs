namespace Bramblemane.Game;

/// <summary>Moves the mark over somebody who has a quest.</summary>
public sealed class AnimateQuestMarker() : BobbingSign(new Vector3(0, 2.6f, 0), new Vector3(0, 3, 0));
