namespace Bramblemane.Game;

/// <summary>Sells a horse or a pet for gems. Its opener makes the animal and has it named.</summary>
public sealed class IAPBuyWindowCompanion : IAPBuyWindowItems
{
    private HorseBreed? MountBreed => Asset.GetComponent<AssetDBIAPMountComponent>()?.Breed;

    protected override void SetupTitle() => View.Title.Text = MountBreed?.HumanName ?? IapItem.DisplayName;

    protected override void SetupBody() => View.Description.ShowText(MountBreed?.HumanDescription ?? IapItem.Description);

    protected override void HardCurrencyPurchaseCompleted()
    {
        base.HardCurrencyPurchaseCompleted();
        if (HasClosed)
        {
            // It was closed by force while the server answered, and its opener has heard of no purchase.
            IAPManager.DeliverAnimal(Asset);
        }
    }
}
