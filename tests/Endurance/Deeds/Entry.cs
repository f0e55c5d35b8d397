namespace Bramblemane.Endurance;

/// <summary>A line in the books: so much of a currency or of the item of that name.</summary>
internal sealed record Entry(string What, int Amount)
{
    public static Entry Coins(int amount) => new("coins", amount);

    public static Entry Gems(int amount) => new("gems", amount);
}
