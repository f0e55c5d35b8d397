namespace Bramblemane.Game;

/// <summary>Presents what was made. Its parts grow one after the other, and only then does a click close it.</summary>
public sealed class CraftingDoneWindow : Window
{
    [Required]
    [Authored]
    private UIItemController _itemView = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    /// <summary>Has a place for the name of the item.</summary>
    [Required]
    [Authored]
    private LocalizationKey _bodyString = null!;

    [Required]
    [Authored]
    private Button _bgButton = null!;

    /// <summary>In the order in which they appear.</summary>
    [Authored]
    private Transform[] _entrance = [];

    [Authored]
    private float _tweenDuration = 0.3f;

    [Authored]
    private Ease _tweenEase = Ease.OutBack;

    public void Setup(AssetDBRecipeComponent recipe)
    {
        _itemView.Setup(recipe.Result!);
        _body.Text = _bodyString.Format(recipe.Result!.HumanName);
    }

    public override void Initialize()
    {
        _bgButton.Enabled = false;
        var entrance = new TweenSequence(this);
        foreach (var part in _entrance)
        {
            var size = part.LocalScale;
            part.LocalScale = Vector3.UnitZ;
            entrance.Append(part.TweenScale(size, _tweenDuration).Eased(_tweenEase));
        }

        entrance.Call(() => _bgButton.Enabled = CanCloseWithBackButton = true);
    }
}
