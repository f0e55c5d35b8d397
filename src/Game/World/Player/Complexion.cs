namespace Bramblemane.Game;

/// <summary>Goes with every piece of a rider that shows skin: hands, neck and eyelids take the colour of the face.</summary>
public sealed class Complexion : Component
{
    private const string SkinColour = "ramp";

    [Sibling]
    private SkinnedRenderer _renderer = null!;

    [Authored]
    private bool _isFace;

    protected override void OnEnable()
    {
        // Until the step ends, a face that was replaced is still there.
        var pieces = _renderer.Pose?.SceneObject.GetAllInChildren<Complexion>().ToArray() ?? [];
        if (pieces.LastOrDefault(piece => piece._isFace)?._renderer.SharedMaterial?.Ramps.GetValueOrDefault(SkinColour) is not { } colour)
        {
            return;
        }

        foreach (var piece in _isFace ? pieces.Where(piece => !piece._isFace) : [this])
        {
            piece.Take(colour);
        }
    }

    private void Take(ColourRamp colour)
    {
        for (var slot = 0; _renderer.OwnMaterial(slot) is { } material; slot++)
        {
            material.SetRamp(SkinColour, colour);
        }
    }
}
