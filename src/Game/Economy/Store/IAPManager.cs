namespace Bramblemane.Game;

/// <summary>The catalogue of the game's own store.</summary>
public sealed class IAPManager : Component, IInjectable
{
    private CatalogItem[] _pickUpItems = [];

    [Inject]
    private BackendManager _backendManager = null!;

    public bool CanCollectDailyCurrency => false;

    public void OnBindComplete() => this.Inject();

    /// <summary>Part of every start. After it answered false it can be run again.</summary>
    public void Initialize(Action<bool> onComplete) => _backendManager.GetCatalog((success, catalog) =>
    {
        if (success)
        {
            _pickUpItems = [.. catalog!.Where(item => item.ItemClass == BackendManager.ItemClassPickUpItem)];
        }

        onComplete(success);
    });

    /// <summary>What is inside a thing found in the world; most hold nothing.</summary>
    public CatalogBundle? GetPickUpItemById(string id) => Array.Find(_pickUpItems, item => item.ItemId == id)?.Bundle;
}
