/*
 * Answers questions about news and content addresses from what the server's services hold, and
 * gives an empty list of experiments. Four further requests differ only in the kind they are
 * labelled with: all go through Report, which hands them on as JSON together with the account.
 */
using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>What is the same for all players, and what players tell those who look after the game.</summary>
internal static class TitleOperations
{
    public static void AddTo(Operations operations)
    {
        operations.AddQuestion<Request.GetNews>((call, request) =>
        {
            // Sorting comes before Take, so the newest articles are the ones kept. A count of zero
            // or less gives an empty list.
            return call.Services.Content.News
                .Select(article => new NewsItem(article.Name, article.Title, article.Body, article.LastDateAt(call.UtcNow)))
                .OrderByDescending(article => article.Timestamp)
                .Take(request.Count)
                .ToArray();
        });
        operations.Add<Request.WriteTitleEvent>((call, request) => Report(call, "title event", request));
        operations.Add<Request.WritePlayerEvent>((call, request) => Report(call, "player event", request));
        operations.Add<Request.RegisterPush>((call, request) => Report(call, "push", request));
        operations.Add<Request.ReportTicket>((call, request) => Report(call, "ticket", request));
        operations.AddQuestion<Request.GetContentAddress>((call, request) =>
        {
            var path = request.Path;
            // Each part is escaped on its own so that the slashes between them survive: "a
            // b/c.png" becomes "/content/a%20b/c.png".
            return call.Services.HasDownload(path)
                ? new AddressReply("/content/" + string.Join('/', path.Split('/').Select(Uri.EscapeDataString)))
                : throw new ServiceException(ServiceErrorCode.NotFound, "There is no such file.");
        });
        operations.AddQuestion<Request.GetExperiments>((_, _) => Array.Empty<string>());
    }

    private static object Report<T>(Call call, string kind, T request)
    {
        call.Services.Report(call.Account, kind, JsonSerializer.Serialize(request, WireFormat.Options));
        return new object();
    }
}
