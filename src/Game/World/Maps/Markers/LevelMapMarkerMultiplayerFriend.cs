namespace Bramblemane.Game;

/// <summary>Marks a friend in the room, in the friend's colour.</summary>
public sealed class LevelMapMarkerMultiplayerFriend : LevelMapMarkerBase
{
    [Authored]
    [Required]
    private Image _colorBase = null!;

    protected override bool Dress()
    {
        LevelMapIcon.Show(LevelMapElementType.MultiplayerFriend);
        (_colorBase.SceneObject.ActiveSelf, _colorBase.Color) = (true, Element.Require<PlayerNetworkHusk>().Color);
        return true;
    }
}
