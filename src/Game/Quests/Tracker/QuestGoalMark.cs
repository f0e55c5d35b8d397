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

    /// <summary>How high the signs of a person hang, over whom it is at its usual height. Those of animals and things hang elsewhere.</summary>
    [Authored]
    private float _signsOfPeople = 2.1f;

    /// <summary>Of what is seen, above the mark's own place.</summary>
    [Authored]
    private float _height = 2.6f;

    [Inject]
    private UIManager _uiManager = null!;

    private SceneObject _mark = null!;
    private StandsFor _arrow = null!;
    private BoxCollider _reach = null!;
    private Vector3 _arrowSize;

    /// <summary>Where it is seen while there is a goal.</summary>
    public Vector3 Place => _mark.Transform.Position + new Vector3(0, _height, 0);

    protected override void OnStart()
    {
        _mark = _markTemplate.Instantiate();
        _arrow = _mark.RequireInChildren<StandsFor>();
        _reach = _arrow.Require<BoxCollider>();
        _arrowSize = _reach.Size;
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

        _arrow.Meant = goal.SceneObject;
        _mark.Transform.Position = goal.Position + new Vector3(0, FindLift(goal), 0);
        _mark.Transform.Children[0].SceneObject.ActiveSelf = _uiManager.IsScreenFree;
        SetReach(goal);
    }

    protected override void OnDestroy() => _mark.OrNone()?.Destroy();

    /// <summary>From afar nobody hits a post as thin as a signpost's, so there all that is below the arrow takes clicks with it.</summary>
    private void SetReach(Transform goal)
    {
        var below = goal.SceneObject.Get<Signpost>() is null ? 0 : (_arrow.Transform.Position.Y - goal.Position.Y) / _arrow.Transform.WorldScale.Y;
        _reach.Size = _arrowSize with { Y = _arrowSize.Y + below };
        _reach.Center = new Vector3(0, -below / 2, 0);
    }

    private float FindLift(Transform goal)
    {
        var sign = goal.SceneObject.Get<HorseOSD>()?.SignPosition ?? goal.SceneObject.Get<IOverheadSignUser>()?.OverheadSign.Transform.Position;
        if (sign is { } place)
        {
            return place.Y - goal.Position.Y - _signsOfPeople;
        }

        return goal.SceneObject.Get<QuestAreaMarker>() is null ? 0 : -_lowerOverGround;
    }
}
