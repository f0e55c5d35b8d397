namespace Bramblemane.Game;

/// <summary>What one of something costs in each currency; 0 where it is not sold for that one.</summary>
public readonly record struct Price(int Soft, int Hard, int Event)
{
    public static Price Of(AssetDBEntryAsset item) => item.GetComponent<AssetDBShoppingComponent>() is { } shopping
        ? new(shopping.PriceSoftCurrency, shopping.PriceHardCurrency, shopping.PriceEventCurrency)
        : default;

    public static Price Of(CatalogItem record) => record.VirtualCurrencyPrices is { } prices
        ? new(
            (int)prices.GetValueOrDefault(CurrencyCodes.Soft),
            (int)prices.GetValueOrDefault(CurrencyCodes.Hard),
            (int)prices.GetValueOrDefault(CurrencyCodes.Event))
        : default;

    public int In(CurrencyType currency) => currency switch
    {
        CurrencyType.Soft => Soft,
        CurrencyType.Hard => Hard,
        _ => Event,
    };

    /// <summary>What is sold for tokens is sold for nothing else.</summary>
    public bool IsAskedIn(CurrencyType currency) => Event > 0 ? currency == CurrencyType.Event : In(currency) > 0;
}
