namespace Bramblemane.Game;

/// <summary>Keeps the language and gives its texts.</summary>
public sealed class LocalizationManager : Component;
