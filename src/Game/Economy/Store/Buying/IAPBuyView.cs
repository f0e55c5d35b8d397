namespace Bramblemane.Game;

/// <summary>The parts that all buy windows are made of, so that their templates can share them. Its buttons begin switched off.</summary>
[OnRectangle]
public sealed class IAPBuyView : Component
{
    [Required]
    public Label Title = null!, Description = null!, Value = null!, Timer = null!;

    [Required]
    public Button HardCurrencyButton = null!, RealMoneyButton = null!, CancelButton = null!, DisabledButton = null!;

    [Required]
    public SceneObject CloseCross = null!;

    [Required]
    public Image DisplayImage = null!, CategoryIcon = null!;

    [Required]
    public IAPCategoryInfoAssetMap CategoryIcons = null!;

    [Required]
    public RTRawImageRenderer Renderer = null!;

    /// <summary>The rider who tries clothes on.</summary>
    [Required]
    public Template TemplatePlayer = null!;

    [Required]
    public RarityTextBackground Rarity = null!;

    [Required]
    public MoneyRow Money = null!;

    [Required]
    public Template RewardTemplate = null!;

    [Required]
    public Transform RewardsParent = null!;

    [Required]
    [Opens<TextAndOkButtonWindow>]
    public WindowHandle BuyFailedHandle = null!;
}
