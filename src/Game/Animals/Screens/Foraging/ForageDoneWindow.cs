namespace Bramblemane.Game;

/// <summary>Welcomes a horse whose trip is over.</summary>
public sealed class ForageDoneWindow : ForageReturnWindow;
