namespace Bramblemane.Game;

/// <summary>Raises harmony levels and hands out what they bring.</summary>
public sealed class HarmonyManager : Component;
