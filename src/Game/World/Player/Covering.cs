namespace Bramblemane.Game;

public enum CoveredPlace
{
    Crown,
    Trunk,
}

/// <summary>A hat or a coat: whatever else the figure wears in that place is <see cref="Tucked"/> under it.</summary>
public sealed class Covering : Component
{
    [Authored]
    public CoveredPlace Covers { get; private set; }

    /// <summary>False already while it is being taken off.</summary>
    public bool IsWorn { get; private set; }

    protected override void OnEnable() => SetWorn(true);

    protected override void OnDisable() => SetWorn(false);

    private void SetWorn(bool isWorn)
    {
        IsWorn = isWorn;
        foreach (var piece in SceneObject.GetInParents<SkeletonPose>()?.SceneObject.GetAllInChildren<Tucked>() ?? [])
        {
            piece.Fit();
        }
    }
}
