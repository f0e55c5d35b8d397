namespace Bramblemane.Game;

/// <summary>Gives and takes coins, and tells how many coins and gems the player has.</summary>
public sealed class PlayerCurrencyNode : FlowRunnerNode
{
    public Input<int> SoftCurrency;

    /// <summary>Only for <see cref="Has"/>: gems are the server's to give and take.</summary>
    public Input<int> HardCurrency;

    public RunnerOutput OnSuccess;

    [Output]
    public bool Has => Covers(AmountSoft, SoftCurrency.Read()) && Covers(AmountHard, HardCurrency.Read());

    [Output]
    public int AmountSoft => User.Currency.Soft;

    [Output]
    public int AmountHard => User.Currency.Hard;

    [RunnerInput]
    public void Pickup() => Change(User.Currency.PickupSoft);

    [RunnerInput]
    public void Give() => Change(User.Currency.AddSoft);

    /// <summary>Takes them also from a player who has too few: ask <see cref="Has"/> first.</summary>
    [RunnerInput]
    public void Take() => Change(User.Currency.TakeSoft);

    private static bool Covers(int balance, int price) => price <= 0 || balance >= price;

    private void Change(Action<int> change)
    {
        if (SoftCurrency.Read() is > 0 and var amount)
        {
            change(amount);
        }

        ExecutePort(OnSuccess);
    }
}
