using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>The player's balances, and the coins the server has not heard of yet.</summary>
public sealed class VirtualCurrencyModel
{
    public int Soft;
    public int Hard;
    public int Event;

    /// <summary>The sum of all local changes of <see cref="Soft"/> that the server has not accepted.</summary>
    public int SoftToSend;

    /// <summary>The part of <see cref="SoftToSend"/> that is on its way, under the number that keeps it from counting twice.</summary>
    public int Sending;
    public string SendingNumber = "";

    /// <summary>The server has what was sent.</summary>
    internal void SettleSent()
    {
        SoftToSend -= Sending;
        Sending = 0;
        SendingNumber = "";
    }
}

public class VirtualCurrencyView(VirtualCurrencyModel model)
{
    protected VirtualCurrencyModel Model => model;

    public int Soft => model.Soft;

    public int Hard => model.Hard;

    public int Event => model.Event;
}

/// <summary>
/// Coins that the game itself gives or takes go through <see cref="AddSoft"/> and <see cref="TakeSoft"/>, which tell the
/// server. The update operations only take over what the server has done already.
/// </summary>
public sealed class VirtualCurrencyController(VirtualCurrencyModel model, DataMonitor monitor) : VirtualCurrencyView(model)
{
    public void AddSoft(int amount)
    {
        if (amount > 0)
        {
            ChangeSoft(amount);
        }
    }

    public void PickupSoft(int amount)
    {
        if (amount > 0)
        {
            ChangeSoft(amount);
            EventManager<Player.PickedUpCurrencyEvent>.Invoke(new(CurrencyType.Soft, amount));
        }
    }

    /// <summary>Whether the player can pay is the caller's to ask.</summary>
    public void TakeSoft(int amount)
    {
        if (amount > 0)
        {
            ChangeSoft(-amount);
        }
    }

    public void UpdateSoft(int newValue) => Update(ref Model.Soft, newValue, CurrencyType.Soft, Property.SoftBalance);

    public void UpdateHard(int newValue) => Update(ref Model.Hard, newValue, CurrencyType.Hard, Property.HardBalance);

    public void UpdateEvent(int newValue) => Update(ref Model.Event, newValue, CurrencyType.Event, Property.EventBalance);

    private void ChangeSoft(int difference)
    {
        Model.Soft += difference;
        Model.SoftToSend += difference;
        monitor.SetChanged();
        EventManager<Player.CurrencyChangedEvent>.Invoke(new(CurrencyType.Soft, difference, Model.Soft));
    }

    private void Update(ref int balance, int newValue, CurrencyType type, string property)
    {
        var difference = newValue - balance;
        balance = newValue;
        monitor.SetChanged();
        AnalyticsHelper.SetProperty(property, newValue.ToString(CultureInfo.InvariantCulture));
        EventManager<Player.CurrencyChangedEvent>.Invoke(new(type, difference, newValue));
    }
}
