namespace Bramblemane.Game;

/// <summary>Hangs a mark in the world over the nearest goal of the current quest; on the map it stands there as well.</summary>
public sealed class QuestGoalMark : Component
{
    [Sibling]
    private QuestGoals _goals = null!;

    /// <summary>Its first child is what is seen in the world.</summary>
    [Authored]
    [Required]
    private Template _markTemplate = null!;

    /// <summary>How much lower it hangs where there is only ground, and nobody whose head it must clear.</summary>
    [Authored]
    private float _lowerOverGround = 1.5f;

    [Inject]
    private UIManager _uiManager = null!;

    private SceneObject _mark = null!;

    protected override void OnStart()
    {
        _mark = _markTemplate.Instantiate();
        _mark.ActiveSelf = false;
    }

    protected override void OnLateStep()
    {
        var goal = _goals.FindNearest();
        _mark.ActiveSelf = goal is not null;
        if (goal is null)
        {
            return;
        }

        var height = goal.SceneObject.Get<QuestAreaMarker>() is null ? 0 : -_lowerOverGround;
        _mark.Transform.Position = goal.Position + new Vector3(0, height, 0);
        _mark.Transform.Children[0].SceneObject.ActiveSelf = _uiManager.IsScreenFree;
    }

    protected override void OnDestroy() => _mark.OrNone()?.Destroy();
}
