/*
 * Asks the server for news, files report tickets, sends events and push tokens, and downloads
 * texts and images. Requests whose outcome matters to the caller go through Ask, with one callback
 * for success and one for failure. Events and push tokens go through Tell, and their callers learn
 * nothing of the outcome. Downloads take two steps in Download, which has the server name an
 * address for the path and then fetches the bytes from there.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using static Bramblemane.Game.AnalyticsConstants.Events.Backend;

namespace Bramblemane.Game;

/// <summary>News, reports and downloads.</summary>
public sealed partial class BackendManager
{
    public delegate void OnGetNewsHandler(bool success, IReadOnlyList<NewsItem>? news);

    public delegate void OnCreatedReportTicket(bool success);

    public delegate void OnCDNStringComplete(bool success, string? text);

    public delegate void OnCDNImageComplete(bool success, Texture? image);

    public void GetNews(OnGetNewsHandler onComplete, int maxNewsItems = 3)
    {
        TestConnection("Not connected");
        // The list is null on failure, so a handler must look at success first.
        Ask(Connection.Call<NewsItem[]>(new Request.GetNews(maxNewsItems)), FunctionTimeGetNews,
            news => onComplete(true, news),
            _ => onComplete(false, null));
    }

    public void EventTitle(string eventName, IReadOnlyDictionary<string, string>? parameters = null) =>
        WriteEvent(new Request.WriteTitleEvent(eventName, parameters));

    public void EventPlayer(string eventName, IReadOnlyDictionary<string, string>? parameters = null) =>
        WriteEvent(new Request.WritePlayerEvent(eventName, parameters));

    /// <summary>A desktop has no push service. The token is accepted, so that code which registers one gets its answer.</summary>
    public void RegisterPushAndroid(string token) => RegisterPush(token, FunctionTimeRegisterPushAndroid);

    public void RegisterPushiOS(string token) => RegisterPush(token, FunctionTimeRegisterPushIOS);

    public void CreateReportTicket(OnCreatedReportTicket onComplete, string email, string subject, string body, string helpWith)
    {
        TestConnection("Not connected");
        var ticket = new Request.ReportTicket(
            _userManager.LocalUser.Profile.FullName, email, subject, body, helpWith, RuntimeInformation.OSDescription, Version);
        // The content of the reply is dropped; that the call succeeded is the whole answer.
        Ask(Connection.CallOnceForPlayer<JsonElement>(ticket), FunctionTimeCreateReportTicket, _ => onComplete(true), _ => onComplete(false));
    }

    /// <summary>
    /// Bytes that are not valid UTF-8 become replacement characters instead of failing the
    /// download.
    /// </summary>
    public void GetCDNFileAs(string cdnPath, OnCDNStringComplete onComplete) =>
        Download(cdnPath, Encoding.UTF8.GetString, (success, text) => onComplete(success, text));

    public void GetCDNFileAsImage(string cdnPath, OnCDNImageComplete onComplete)
    {
        // Started before the address is asked for, so the measured time spans both requests and
        // the decoding. A failed download is not timed.
        var timer = AnalyticsHelper.TimedEventStart();
        Download(cdnPath, static bytes => Texture.FromImage(bytes), (success, image) =>
        {
            if (success)
            {
                AnalyticsHelper.TimedEventStop(CDNTime, cdnPath, timer);
            }

            onComplete(success, image);
        });
    }

    /// <summary>Fetches and reads on other threads. Without a report when it fails: callers show something else.</summary>
    private void Download<T>(string cdnPath, Func<byte[], T> read, Action<bool, T?> onComplete)
        where T : class
    {
        if (!IsConnected)
        {
            Log.E("Not connected");
            // Answers before Download returns, so a caller must have its state ready by then;
            // CDNManager registers its waiter before it fetches.
            onComplete(false, null);
            return;
        }

        // Result is read only after success, since on a failed task it would throw here. An
        // exception from either request or from read therefore ends as false and null.
        GameThread.When(Fetch(), answered => onComplete(answered.IsCompletedSuccessfully, answered.IsCompletedSuccessfully ? answered.Result : null), this);

        async Task<T> Fetch()
        {
            var place = await Connection.Call<AddressReply>(new Request.GetContentAddress(cdnPath)).ConfigureAwait(false);
            return read(await Connection.Fetch(place.Address).ConfigureAwait(false));
        }
    }

    private void RegisterPush(string token, string timingId)
    {
        TestConnection("Not Connected");
        Tell(new Request.RegisterPush(token), timingId);
    }

    private void WriteEvent(Request request)
    {
        TestConnection("Not Connected");
        Tell(request);
    }
}
