namespace Bramblemane.Game;

/// <summary>Moves the sign over an animal that has something to say.</summary>
public sealed class AnimateSpeechIcon() : BobbingSign(new Vector3(0, 2.5f, 0), new Vector3(0, 2.7f, 0));
