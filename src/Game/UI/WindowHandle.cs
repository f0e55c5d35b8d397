namespace Bramblemane.Game;

/// <summary>Names a window for those who open it.</summary>
public sealed class WindowHandle : DataAsset;
