/*
 * Keeps a list of wild animals and, in each late step, lays pointers along the screen border for
 * those in range. OnWake collects the animals already placed and listens for later ones.
 * OnLateStep drops the ones that are gone or befriended, has PointAtAnimals use as many pointers
 * as it needs, and hides the rest. Pointers are copied from the authored one on demand and then
 * kept for reuse.
 */
namespace Bramblemane.Game;

/// <summary>Points from the edge of the screen at wild animals that are near but out of view.</summary>
[OnRectangle]
public sealed class WhereIndicators : Component
{
    private readonly List<IBefriendable> _animals = [];
    private readonly List<RectTransform> _pointers = [];

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    /// <summary>Else only the nearest gets one.</summary>
    [Authored]
    private bool _allowMultipleAnimalPointers;

    [Authored]
    private Dictionary<Species, Sprite> _speciesAssets = [];

    /// <summary>Its first child is turned towards the animal, its last shows the species.</summary>
    [Authored]
    [Required]
    private RectTransform _pointer = null!;

    [Authored]
    private float _maxRange = 100;

    [Authored]
    private Vector2 _pointerPadding;

    public Sprite? GetSprite(Species species)
    {
        if (!_speciesAssets.TryGetValue(species, out var sprite))
        {
            Log.OE(this, "Species entry not found in asset map.");
        }

        return sprite;
    }

    protected override void OnWake()
    {
        _pointers.Add(_pointer);

        // The HUD may open after the area's animals have been placed.
        _animals.AddRange(SceneLoader.FindAll<WildAnimal>().Where(wild => wild.Spawner is not null).Select(wild => wild.Require<IBefriendable>()));
        // AddUnique keeps an animal found above from being listed twice if its event arrives as
        // well.
        this.Listen<Animal.SpawnedEvent>(spawned => _animals.AddUnique(spawned.Animal));
    }

    protected override void OnLateStep()
    {
        // Goes first, so that no position is read from an animal that is gone.
        _animals.RemoveAll(static animal => !animal.SceneObject.IsAlive() || animal.IsBefriended);
        var used = 0;
        if (!_sceneManager.IsOverWorldMapOpen && _uiManager.IsScreenFree && _cameraManager.RenderingCamera?.Camera is { } camera
            && _gameLevel.Player is { } player)
        {
            used = PointAtAnimals(camera, player.Transform.Position);
        }

        for (var index = used; index < _pointers.Count; index++)
        {
            _pointers[index].SceneObject.ActiveSelf = false;
        }
    }

    /// <summary>Says how many pointers that took.</summary>
    private int PointAtAnimals(Camera camera, Vector3 player)
    {
        var used = 0;
        // Without multiple pointers, least shrinks to the nearest distance so far: with a range of
        // 100 and animals at 60, 80 and 40, it goes to 60, skips 80 and ends at 40. With them it
        // stays at the full range.
        var (nearest, least) = (default(IBefriendable), _maxRange);
        foreach (var animal in _animals)
        {
            var distance = Vector3.Distance(player, animal.Transform.Position);
            if (!animal.IsWild || distance > least)
            {
                continue;
            }

            if (_allowMultipleAnimalPointers)
            {
                Point(PointerAt(used++), animal, camera);
            }
            else
            {
                (nearest, least) = (animal, distance);
            }
        }

        if (nearest is not null)
        {
            Point(PointerAt(used++), nearest, camera);
        }

        return used;
    }

    private RectTransform PointerAt(int index)
    {
        if (index == _pointers.Count)
        {
            _pointers.Add((RectTransform)Template.Copy(_pointer.SceneObject, _pointer.Parent).Transform);
        }

        return _pointers[index];
    }

    private void Point(RectTransform pointer, IBefriendable animal, Camera camera)
    {
        var seen = camera.WorldToScreen(animal.Transform.Position);
        var point = new Vector2(seen.X, seen.Y);
        // A negative Z lies behind the camera. In front of it, clamping changes only a point
        // outside the screen, so an animal in view hides its pointer, which still counts as used.
        pointer.SceneObject.ActiveSelf = seen.Z >= 0 && Vector2.Clamp(point, Vector2.Zero, camera.ScreenSize) != point;
        if (!pointer.SceneObject.ActiveSelf)
        {
            return;
        }

        var border = pointer.Size + _pointerPadding;
        // Keeps the pointer inside the edge: with a width of 1920 and a border of 60, an X of 2500
        // becomes 1860.
        var place = Vector2.Clamp(point, border, camera.ScreenSize - border);
        pointer.Position = new Vector3(place, 0);
        // An animal straight to the right gives 0 degrees, plus 180, so the child's picture has to
        // face left when unturned.
        pointer.Children[0].LocalRotation = Turn.FromDegrees(new Vector3(0, 0, (MathF.Atan2(point.Y - place.Y, point.X - place.X) * Turn.ToDegrees) + 180));
        pointer.Children[^1].SceneObject.Require<Image>().Sprite = GetSprite(animal.Species);
    }
}
