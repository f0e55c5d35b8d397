using System.Diagnostics;
using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Reports what players do, by the names of events and their parameters. Nothing leaves the machine.</summary>
public static class AnalyticsHelper
{
    private const string Purchase = "purchase";
    private const string ItemName = "item_name";

    private static (string Name, object Value)[] _staticEventParameters = [];

    static AnalyticsHelper() => RunStatics.Register(() => _staticEventParameters = []);

    /// <summary>Where a purchase was made, which is known with the session.</summary>
    private static (string Name, object Value) Affiliation =>
        ("affiliation", _staticEventParameters.Length == 0 ? "Unknown" : Environment.OSVersion.Platform.ToString());

    /// <summary>From here on every event carries the run's session first.</summary>
    public static void Initialize(string sessionId, string playerId, string environment, DateTime timestamp)
    {
        _staticEventParameters = [("session_id", sessionId)];
        if (playerId.Length > 0)
        {
            SetProperty("player_id", playerId);
        }

        SetProperty("environment", environment);
        SetProperty("first_login_timestamp", timestamp.ToString(CultureInfo.CurrentCulture));
    }

    public static void SetProperty(string key, string? value) => AnalyticsLog.SetProperty(key, value);

    public static void SetScreen(string screen) => Event("screen_view", ("screen_name", screen), ("screen_class", screen));

    /// <summary>Values are kept as texts, 64-bit whole numbers or doubles.</summary>
    public static void Event(string name, params ReadOnlySpan<(string Name, object Value)> parameters) =>
        AnalyticsLog.Write(new AnalyticsEvent(name, [.. _staticEventParameters, .. parameters.ToArray().Select(Widen)]));

    /// <summary>A milestone that tells where players came from. No such service listens on the desktop: it is logged like the rest.</summary>
    public static void Attribution(string name) => Event(name);

    public static Stopwatch TimedEventStart() => Stopwatch.StartNew();

    public static void TimedEventStop(string name, Stopwatch stopwatch)
    {
        stopwatch.Stop();
        Event(name, (AnalyticsConstants.Keys.ElapsedMilliseconds, stopwatch.ElapsedMilliseconds));
    }

    public static void TimedEventStop(string name, string id, Stopwatch stopwatch)
    {
        stopwatch.Stop();
        Event(name, (AnalyticsConstants.Keys.Id, id), (AnalyticsConstants.Keys.ElapsedMilliseconds, stopwatch.ElapsedMilliseconds));
    }

    /// <summary>The player is about to pay gems.</summary>
    public static void TransactionStarted(string productId) =>
        Event(AnalyticsConstants.Events.IAP.PurchaseStarted, (ItemName, productId));

    /// <summary>The player paid gems.</summary>
    public static void TransactionSuccessful(string productId, double price, string purchaseType) => Event(
        Purchase,
        (ItemName, productId),
        (AnalyticsConstants.Keys.Value, price),
        ("currency", CurrencyCodes.Hard),
        (AnalyticsConstants.Keys.Type, purchaseType),
        Affiliation);

    public static void TransactionFailed(string productId, string errorMessage) => Event(
        AnalyticsConstants.Events.IAP.PurchaseFailed,
        (ItemName, productId),
        (AnalyticsConstants.Keys.ErrorMessage, errorMessage),
        Affiliation);

    /// <summary>The player paid real money.</summary>
    public static void TransactionSuccessful(string purchaseType, string popupId) =>
        Event(Purchase, (AnalyticsConstants.Keys.Type, purchaseType), (AnalyticsConstants.Keys.PopupId, popupId));

    /// <summary>The player wanted to pay real money.</summary>
    public static void TransactionFailed(string popupId) =>
        Event(AnalyticsConstants.Events.IAP.PurchaseFailed, (AnalyticsConstants.Keys.PopupId, popupId));

    private static (string Name, object Value) Widen((string Name, object Value) parameter) => (parameter.Name, parameter.Value switch
    {
        int or uint or short or byte => Convert.ToInt64(parameter.Value, CultureInfo.InvariantCulture),
        float number => (double)number,
        var other => other,
    });
}
