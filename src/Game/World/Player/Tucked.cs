namespace Bramblemane.Game;

/// <summary>Something worn that would pierce a <see cref="Covering"/>, and takes another shape under one: a top bun moves to the nape.</summary>
public sealed class Tucked : Component
{
    [Sibling]
    private SkinnedRenderer _renderer = null!;

    [Authored]
    private CoveredPlace _under;

    [Required]
    [Authored]
    [ModelName]
    private string _model = "";

    private string? _openModel;

    public void Fit()
    {
        if (_openModel is null)
        {
            return;
        }

        var coverings = _renderer.Pose?.SceneObject.GetAllInChildren<Covering>() ?? [];
        _renderer.Model = coverings.Any(covering => covering.IsWorn && covering.Covers == _under) ? _model : _openModel;
    }

    protected override void OnEnable()
    {
        _openModel ??= _renderer.Model;
        Fit();
    }
}
