/*
 * Loops a tween of an item's picture between its cell in the list and its place on the horse, in
 * the direction that the phase gives. Setup creates the picture one step later and starts the
 * phase. The owner then reports the player's own drags: OnStartDragAsset hides the picture and
 * pauses the loop, and one of the two AssetDragged methods either calls onFinished or resumes the
 * loop.
 */
namespace Bramblemane.Game;

/// <summary>Shows a hand that drags an item onto the horse, or off it, again and again until the player has done so.</summary>
public sealed class TutorialAnimalCustomization : Component
{
    private const int OntoHorse = 0;
    private const int OffHorse = 1;
    private const int Finished = 2;

    /// <summary>A gesture hint, whose moving part is borrowed.</summary>
    [Authored]
    [Required]
    private Template _dragTutorialAnimation = null!;

    [Authored]
    private float _holdTime = 0.2f;

    [Authored]
    private float _dragTime = 2;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    private int _tutorialPhase;
    private RectTransform? _image;
    private Vector3 _itemBoxPosition;
    private Vector3 _itemSlotPosition;
    private TweenSequence? _sequence;
    /// <summary>
    /// Until Setup supplies the real test, no position counts as on the horse.
    /// </summary>
    private Func<Vector3, bool> _isPositionOnHorse = _ => false;
    private Action? _onFinished;

    public bool IsFinished => _tutorialPhase == Finished;

    /// <param name="targetAnchorPivotEtc">Where the item belongs, from 0 to 1 across <paramref name="parentTransform"/>.</param>
    /// <param name="itemTransform">The item's cell in the list.</param>
    /// <param name="startingPhase">0 shows putting it on, 1 taking it off.</param>
    public void Setup(
        Transform parentTransform,
        AssetDBEntryAsset itemUsed,
        Vector2 targetAnchorPivotEtc,
        Transform itemTransform,
        Func<Vector3, bool> isPositionOnHorseFunc,
        Action onFinished,
        int startingPhase)
    {
        (_isPositionOnHorse, _onFinished, _tutorialPhase) = (isPositionOnHorseFunc, onFinished, startingPhase);
        StartRoutine(CoSetup());

        IEnumerator<Wait?> CoSetup()
        {
            // The list is laid out at the end of the step.
            yield return null;
            _image = CreateImage(parentTransform, itemUsed, targetAnchorPivotEtc);
            (_itemBoxPosition, _itemSlotPosition) = (itemTransform.Position, _image.Position);
            // The field is read here, after the wait, so a phase set in the meantime is the one
            // that starts.
            SetTutorialPhase(_tutorialPhase);
        }
    }

    public void SetTutorialPhase(int phase)
    {
        // The old loop is stopped first, or two tweens would move the same picture.
        _sequence?.Stop();
        (_tutorialPhase, _sequence) = (phase, null);
        _image?.SceneObject.ActiveSelf = true;
        // Before the picture exists the phase is only stored; CoSetup starts it later.
        if (_image is null || phase is not (OntoHorse or OffHorse))
        {
            return;
        }

        _image.Position = phase == OntoHorse ? _itemBoxPosition : _itemSlotPosition;
        var drag = _image.TweenPosition(phase == OntoHorse ? _itemSlotPosition : _itemBoxPosition, _dragTime);
        // With the default times a round takes 0.2 + 2 = 2.2 seconds.
        _sequence = new TweenSequence(this).Hold(_holdTime).Append(drag).Repeated();
    }

    public void OnStartDragAsset()
    {
        _image?.SceneObject.ActiveSelf = false;
        _sequence?.Pause();
    }

    public void AssetDraggedFromMenu(Vector2 position)
    {
        // Success leaves the phase as it is, so IsFinished stays false, and the picture stays
        // hidden until SetTutorialPhase is called.
        if (_tutorialPhase == OntoHorse && _isPositionOnHorse(new Vector3(position, 0)))
        {
            _onFinished?.Invoke();
            return;
        }

        Resume();
    }

    public void AssetDraggedFromHorse(Vector2 position)
    {
        if (_tutorialPhase == OffHorse && !_isPositionOnHorse(new Vector3(position, 0)))
        {
            // Set before the callback, so that the callback already sees IsFinished as true.
            _tutorialPhase = Finished;
            _onFinished?.Invoke();
            return;
        }

        Resume();
    }

    /// <summary>
    /// The picture hangs under the parent given to Setup, not under this component, so it is
    /// destroyed separately.
    /// </summary>
    protected override void OnDestroy() => _image?.SceneObject.OrNone()?.Destroy();

    private RectTransform CreateImage(Transform parent, AssetDBEntryAsset item, Vector2 anchor)
    {
        var place = RectTransform.Create("dragged item", parent);
        // Anchor and pivot are the same point, so an anchor of (1, 0) puts the picture's own lower
        // right corner into that corner of the parent.
        place.AnchorMin = place.AnchorMax = place.Pivot = anchor;
        (place.Size, place.AnchoredPosition) = (new Vector2(100), Vector2.Zero);

        var image = place.SceneObject.Add<Image>();
        (image.IsTarget, image.Color) = (false, Rgba.Clear);
        // The picture stays clear until the sprite arrives, and also if none does.
        _objectScreenshotterManager.GetAsyncSprite(item, sprite => (image.Sprite, image.Color) = (sprite, sprite is null ? Rgba.Clear : Rgba.White));

        // The hand becomes a child of the picture, so it moves, hides and goes with it.
        var hand = (RectTransform)Template.Copy(_dragTutorialAnimation.Pattern.Require<GestureTutorial>().AnimParent.SceneObject, place).Transform;
        hand.AnchorMin = hand.AnchorMax = new Vector2(0.5f);
        hand.AnchoredPosition = Vector2.Zero;
        return place;
    }

    private void Resume()
    {
        _image?.SceneObject.ActiveSelf = true;
        _sequence?.Play();
    }
}
