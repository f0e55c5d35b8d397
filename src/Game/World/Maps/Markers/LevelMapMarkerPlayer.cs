namespace Bramblemane.Game;

/// <summary>Shows where the player is, and which way the player faces.</summary>
public sealed class LevelMapMarkerPlayer : LevelMapMarkerBase
{
    [Authored]
    [Required]
    private SceneObject _halo = null!;

    public override int SortingOrder => 1;

    protected override bool Dress()
    {
        LevelMapIcon.Show(LevelMapElementType.Player);
        _halo.ActiveSelf = true;
        return true;
    }

    protected override void OnFollow()
    {
        if (Element.CompassMode)
        {
            TurnWithElement(Transform);
        }
    }
}
