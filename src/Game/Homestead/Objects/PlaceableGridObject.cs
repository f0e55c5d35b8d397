namespace Bramblemane.Game;

/// <summary>A decoration: the player sets it down, lifts it and turns it, and everybody walks around it.</summary>
public sealed class PlaceableGridObject : GridObject
{
    public const string PlacedLayer = "Interactable";

    private NavigationObstacle[]? _navMeshObstacles;
    private bool _isAnimating;

    [Authored]
    [Required]
    private Transform _visuals = null!;

    /// <summary>Off for what one walks over.</summary>
    [Authored]
    private bool _addToNavMesh = true;

    /// <summary>The colliders of its children stand in the way as well as its own.</summary>
    [Authored]
    private Transform? _additionalCollidersParent;

    [Authored]
    private PlacingAnimation _pickUpAnimation = new();

    [Authored]
    private PlacingAnimation _placeAnimation = new();

    [Authored]
    public bool IsUsedIndoors { get; private set; } = true;

    [Authored]
    public bool IsUsedOutdoors { get; private set; } = true;

    public void SetFootPrintMatBasedOnState(bool isPlacing)
    {
        foreach (var foot in Feet)
        {
            foot.Require<Renderer>().SharedMaterial = isPlacing ? GridController!.PlacingFootPrintMaterial : GridController!.StandardFootprintmaterial;
        }
    }

    /// <summary>In the hand it is in nobody's way, which spares the navigation mesh every cell that it is dragged over.</summary>
    public void PickUp()
    {
        PlayAnimation(_pickUpAnimation);
        Array.ForEach(_navMeshObstacles ?? [], obstacle => obstacle.Enabled = false);
    }

    public void Place(bool playAnimation)
    {
        _navMeshObstacles ??= _addToNavMesh ? CreateNavMeshObstacles() : [];
        Array.ForEach(_navMeshObstacles, obstacle => obstacle.Enabled = true);
        if (playAnimation)
        {
            PlayAnimation(_placeAnimation);
        }

        SceneObject.Layer = Layers.Number(PlacedLayer);
        SetFootPrintMatBasedOnState(isPlacing: false);
    }

    protected override void OnEnable() => this.ListenWhileEnabled<Homestead.ToggleDecorate>(OnToggleDecorate);

    private static NavigationObstacle ObstacleLike(Collider collider) => collider switch
    {
        BoxCollider box => new() { Center = box.Center, Size = box.Size },
        CapsuleCollider capsule => new() { Center = capsule.Center, Size = new Vector3(capsule.Height), Radius = capsule.Radius },
        _ => new(),
    };

    private void OnToggleDecorate(Homestead.ToggleDecorate toggled) => Get<NPCPlaceableInteraction>()?.StopLoopingAnimation();

    private NavigationObstacle[] CreateNavMeshObstacles() => [.. (_additionalCollidersParent?.Children ?? [])
        .Prepend(Transform)
        .Select(part => part.SceneObject.Get<Collider>())
        .OfType<Collider>()
        .Select(collider => (NavigationObstacle)collider.SceneObject.Add(ObstacleLike(collider)))];

    private void PlayAnimation(PlacingAnimation animation)
    {
        if (_isAnimating)
        {
            return;
        }

        _isAnimating = true;
        var (scale, position) = (_visuals.LocalScale, _visuals.LocalPosition);
        _visuals.TweenScale(scale with { Y = scale.Y * animation.ScaleMultiplier }, animation.StretchDuration)
            .OnComplete(() => _visuals.TweenScale(scale, animation.BounceDuration).Eased(Ease.OutBounce));
        _visuals.TweenLocalPosition(position with { Y = position.Y + animation.PositionOffset }, animation.StretchDuration)
            .OnComplete(() => _visuals.TweenLocalPosition(position, animation.BounceDuration).Eased(Ease.OutBounce).OnComplete(() => _isAnimating = false));
        animation.Particles?.Instantiate(Transform.Position, Quaternion.Identity);
    }

    /// <summary>A stretch upwards and a bounce back.</summary>
    public sealed class PlacingAnimation
    {
        public float ScaleMultiplier = 1.3f;

        public float PositionOffset = 0.2f;

        public float StretchDuration = 0.15f;

        public float BounceDuration = 0.3f;

        /// <summary>Made at its foot, and has to end by itself.</summary>
        public Template? Particles;
    }
}
