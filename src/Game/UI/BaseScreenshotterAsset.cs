namespace Bramblemane.Game;

/// <summary>Describes how the picture of an item, animal or person is taken.</summary>
public abstract class BaseScreenshotterAsset : DataAsset;
