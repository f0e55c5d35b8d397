/*
 * Shows one item and fetches its icon from ObjectScreenshotterManager. Setup fills in what is
 * known at once and clears the picture. Outside a ScrollView it then asks for the icon directly;
 * inside one, OnStep asks when the cell comes into view and withdraws when it leaves.
 * OnSpriteReady takes the answer, after which IsImageLoaded ends the checks until the next Setup.
 */
namespace Bramblemane.Game;

/// <summary>
/// The cell of an item. Within a list it asks for its icon only while it is in view, so that nobody waits for what
/// cannot be seen.
/// </summary>
[OnRectangle]
public class UIItemController : Component
{
    private static readonly Injected<ObjectScreenshotterManager> ObjectScreenshotterManager = new();

    [Required]
    [Authored]
    private Image _image = null!;

    [Authored]
    private Label? _text;

    [Authored]
    private Label? _countText;

    /// <summary>Shown behind recipes.</summary>
    [Authored]
    private Image? _recipeBacking;

    [Authored]
    private Tag? _recipeTag;

    private ScrollView? _scrollRect;
    private long _setupStep;
    private bool _isAsking;

    public AssetDBEntryAsset? Item { get; private set; }

    public bool IsImageLoaded { get; private set; }

    public void Setup(AssetDBEntryAsset item) => Setup(item, 1);

    public virtual void Setup(AssetDBEntryAsset item, int count)
    {
        // Comes first, or the sprite of the previous item could still arrive in a cell that shows
        // another.
        StopAsking();
        Item = item;
        _setupStep = Clock.Step;
        IsImageLoaded = false;
        Get<UIItemRaritySpriteController>()?.SetImageSpriteByRarity(item.Rarity);
        _image.Sprite = null;
        _image.Color = Rgba.Clear;
        _text?.Text = item.HumanName;
        _recipeBacking?.SceneObject.ActiveSelf = _recipeTag is not null && item.HasTag(_recipeTag);
        _countText?.ShowText(count > 1 ? $"{count}" : "");
        _scrollRect = SceneObject.GetInParents<ScrollView>();
        if (_scrollRect is null)
        {
            Ask();
        }
    }

    public void OnSpriteReady(Sprite? sprite)
    {
        if (IsDestroyed)
        {
            return;
        }

        (_isAsking, IsImageLoaded) = (false, true);
        _image.Sprite = sprite;
        _image.Color = sprite is null ? Rgba.Clear : Rgba.White;
    }

    public void UpdateMaterial(ImageMaterial material) => _image.Material = material;

    public void ResetMaterial() => _image.Material = null;

    /// <summary>
    /// After a Setup in step 10 the first check is made in step 12.
    /// </summary>
    protected override void OnStep()
    {
        // Before the list has been laid out, all its cells lie in one place.
        if (IsImageLoaded || Item is null || Clock.Step <= _setupStep + 1)
        {
            return;
        }

        // A cell outside a list counts as in view, so it can ask again after OnDisable withdrew
        // its request.
        var isInView = _scrollRect is null || _scrollRect.View.WorldRect.Overlaps(((RectTransform)Transform).WorldRect);
        if (isInView && !_isAsking)
        {
            Ask();
        }
        else if (!isInView)
        {
            StopAsking();
        }
    }

    protected override void OnDisable() => StopAsking();

    private void Ask()
    {
        // Set before the call, so that an answer given during it is not overwritten.
        _isAsking = true;
        ObjectScreenshotterManager.Required.GetAsyncSprite(Item!, OnSpriteReady);
    }

    private void StopAsking()
    {
        if (_isAsking)
        {
            _isAsking = false;
            ObjectScreenshotterManager.Get?.Withdraw(OnSpriteReady);
        }
    }
}
