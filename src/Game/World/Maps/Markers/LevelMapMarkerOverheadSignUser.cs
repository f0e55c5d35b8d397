namespace Bramblemane.Game;

/// <summary>Shows the sign of a person or a thing on the map, in place of the one in the world.</summary>
public sealed class LevelMapMarkerOverheadSignUser : LevelMapMarkerBase
{
    [Authored]
    [Required]
    private NPCInteractionType[] _allowedStates = [];

    [Authored]
    private NPCInteractionType[] _allowedStatesAboveMapFog = [NPCInteractionType.QuestAvailable];

    private OverheadSign? _sign;

    public override bool ShowAboveFogOfWar => _sign is not null && _allowedStatesAboveMapFog.Contains(_sign.State);

    public override void Hide() => _sign.OrNone()?.SceneObject.ActiveSelf = true;

    protected override bool Dress()
    {
        if (Element.Get<IOverheadSignUser>()?.OverheadSign is not { } sign || !_allowedStates.Contains(sign.State))
        {
            return false;
        }

        (_sign, LevelMapIcon.Sprite, sign.SceneObject.ActiveSelf) = (sign, sign.GetSprite(), false);
        return true;
    }
}
