using System.Diagnostics;
using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Reports what players do, by the names of events and their parameters. Nothing leaves the machine.</summary>
public static class AnalyticsHelper
{
    private static (string Name, object Value)[] _staticEventParameters = [];

    static AnalyticsHelper() => RunStatics.Register(() => _staticEventParameters = []);

    /// <summary>Where a purchase was made, which is known with the session.</summary>
    private static (string Name, object Value) Affiliation =>
        (Keys.Affiliation, _staticEventParameters.Length == 0 ? "Unknown" : Environment.OSVersion.Platform.ToString());

    /// <summary>From here on every event carries the run's session first.</summary>
    public static void Initialize(string sessionId, string playerId, string environment, DateTime timestamp)
    {
        _staticEventParameters = [(Keys.SessionId, sessionId)];
        if (playerId.Length > 0)
        {
            SetProperty(Property.PlayerId, playerId);
        }

        SetProperty(Property.Environment, environment);
        SetProperty(Property.FirstLogin, timestamp.ToString(CultureInfo.CurrentCulture));
    }

    public static void SetProperty(string key, string? value) => AnalyticsLog.SetProperty(key, value);

    public static void SetScreen(string screen) => Event(Events.SceneManager.ScreenView, (Keys.ScreenName, screen), (Keys.ScreenClass, screen));

    /// <summary>Values are kept as texts, 64-bit whole numbers or doubles.</summary>
    public static void Event(string name, params ReadOnlySpan<(string Name, object Value)> parameters) =>
        AnalyticsLog.Write(new AnalyticsEvent(name, [.. _staticEventParameters, .. parameters.ToArray().Select(Widen)]));

    /// <summary>A milestone that tells where players came from. No such service listens on the desktop: it is logged like the rest.</summary>
    public static void Attribution(string name) => Event(name);

    public static Stopwatch TimedEventStart() => Stopwatch.StartNew();

    public static void TimedEventStop(string name, Stopwatch stopwatch)
    {
        stopwatch.Stop();
        Event(name, (Keys.ElapsedMilliseconds, stopwatch.ElapsedMilliseconds));
    }

    public static void TimedEventStop(string name, string id, Stopwatch stopwatch)
    {
        stopwatch.Stop();
        Event(name, (Keys.Id, id), (Keys.ElapsedMilliseconds, stopwatch.ElapsedMilliseconds));
    }

    /// <summary>The player is about to pay gems.</summary>
    public static void TransactionStarted(string productId) =>
        Event(Events.IAP.PurchaseStarted, (Keys.ItemName, productId));

    /// <summary>The player paid gems.</summary>
    public static void TransactionSuccessful(string productId, double price, string purchaseType) => Event(
        Events.IAP.Purchase,
        (Keys.ItemName, productId),
        (Keys.Value, price),
        (Keys.Currency, CurrencyCodes.Hard),
        (Keys.Type, purchaseType),
        Affiliation);

    public static void TransactionFailed(string productId, string errorMessage) => Event(
        Events.IAP.PurchaseFailed,
        (Keys.ItemName, productId),
        (Keys.ErrorMessage, errorMessage),
        Affiliation);

    /// <summary>The player paid real money.</summary>
    public static void TransactionSuccessful(string purchaseType, string popupId) =>
        Event(Events.IAP.Purchase, (Keys.Type, purchaseType), (Keys.PopupId, popupId));

    /// <summary>The player wanted to pay real money.</summary>
    public static void TransactionFailed(string popupId) =>
        Event(Events.IAP.PurchaseFailed, (Keys.PopupId, popupId));

    private static (string Name, object Value) Widen((string Name, object Value) parameter) => (parameter.Name, parameter.Value switch
    {
        int or uint or short or byte => Convert.ToInt64(parameter.Value, CultureInfo.InvariantCulture),
        float number => (double)number,
        var other => other,
    });
}
