namespace Bramblemane.Game;

/// <summary>For scenes that try decorating out: hands the player one of each item, once in a run.</summary>
public sealed class TestDecorate : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private AssetDBEntryAsset[] _itemsToGive = [];

    static TestDecorate() => RunStatics.Register(() => HasGivenItems = false);

    public static bool HasGivenItems { get; private set; }

    protected override void OnStart()
    {
        if (!HasGivenItems)
        {
            HasGivenItems = true;
            Array.ForEach(_itemsToGive, item => _userManager.LocalUser.Items.AddItem(item));
        }
    }
}
