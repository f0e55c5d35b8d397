namespace Bramblemane.Game;

/// <summary>The places of a horse model whose look its genes decide, and the one where a rider sits.</summary>
public sealed class HorseParts : Component
{
    [Authored]
    [Required]
    private Transform _partBody = null!;

    [Authored]
    [Required]
    private Transform _partEyes = null!;

    [Authored]
    private Transform? _partMane = null;

    [Authored]
    private Transform? _partTail = null;

    [Authored]
    [Required]
    private Transform _transformSaddle = null!;

    /// <summary>Saddle and bridle, which only owned horses wear.</summary>
    [Authored]
    private SceneObject[] _tack = [];

    public Transform Saddle => _transformSaddle;

    public void SetBody(Template? template) => Replace(_partBody, template);

    public void SetEyes(Template? template) => Replace(_partEyes, template);

    public void SetMane(Template? template) => Replace(_partMane, template);

    public void SetTail(Template? template) => Replace(_partTail, template);

    public void ShowTack(bool isShown)
    {
        foreach (var piece in _tack)
        {
            piece.ActiveSelf = isShown;
        }
    }

    /// <summary>Hair grows in a colour that goes with the coat.</summary>
    public void ColourHair()
    {
        const string HairOnSuchACoat = "mane";
        const string HairColour = "ramp";
        var coat = Latest(_partBody)?.GetInChildren<Renderer>()?.SharedMaterial;
        if (coat?.Ramps.GetValueOrDefault(HairOnSuchACoat) is not { } colour)
        {
            return;
        }

        foreach (var part in (ReadOnlySpan<Transform?>)[_partMane, _partTail])
        {
            Latest(part)?.GetInChildren<Renderer>()?.OwnMaterial()?.SetRamp(HairColour, colour);
        }
    }

    /// <summary>The newest child; a destroyed one stays in the list until the step ends.</summary>
    private static SceneObject? Latest(Transform? part) => part?.Children.LastOrDefault()?.SceneObject;

    private static void Replace(Transform? part, Template? template)
    {
        if (part is null)
        {
            return;
        }

        foreach (var child in part.Children)
        {
            // A portrait is taken within this step, and would show both.
            child.SceneObject.ActiveSelf = false;
            child.SceneObject.Destroy();
        }

        template?.Instantiate(part);
    }
}
