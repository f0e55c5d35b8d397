namespace Bramblemane.Game;

/// <summary>A window that a vendor opens to show its goods, be they things or pets.</summary>
public interface IStoreWindow
{
    void SetupStore(StoreAsset store);
}
