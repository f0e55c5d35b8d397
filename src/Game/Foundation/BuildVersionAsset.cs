namespace Bramblemane.Game;

/// <summary>Which build of the game this is.</summary>
public sealed class BuildVersionAsset : DataAsset
{
    public string BuildNumber = "";

    public string BuildDate = "";
}
