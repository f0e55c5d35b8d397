namespace Bramblemane.Game;

/// <summary>Names a kind of HUD for those who open it.</summary>
public sealed class HUDHandle : DataAsset;
