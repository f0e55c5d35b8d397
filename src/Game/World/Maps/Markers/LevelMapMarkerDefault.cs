namespace Bramblemane.Game;

/// <summary>Marks houses, caves, signposts and the homes of animals.</summary>
public sealed class LevelMapMarkerDefault : LevelMapMarkerBase
{
    /// <summary>What has to be found before the map shows it.</summary>
    [Authored]
    private LevelMapElementType[] _dontShowAboveFog = [];

    [Sibling]
    private LevelMapInfoBoxMarker _infoBox = null!;

    public override bool ShowAboveFogOfWar => !_dontShowAboveFog.Contains(Element.Type);

    public override int SortingOrder => -1;

    protected override bool Dress()
    {
        LevelMapIcon.Show(Element.Type);
        _infoBox.Set(Element.Caption);
        return true;
    }
}
