namespace Bramblemane.Game;

/// <summary>An event of the calendar with a beginning and an end.</summary>
public sealed class HappeningAsset : DataAsset;
