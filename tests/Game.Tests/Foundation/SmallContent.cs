namespace Bramblemane.Game.Tests;

/// <summary>A few entries of the game's kinds as all the content of an empty run.</summary>
internal static class SmallContent
{
    public static AssetIndex Use(string entries)
    {
        ContentTypes.AddFrom(typeof(AssetDBEntryAsset).Assembly);
        Assets.Use(AssetIndex.Parse(("test.yaml", entries)));
        return Assets.Index;
    }
}
