using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>What is the same for all players, and what players tell those who look after the game.</summary>
internal static class TitleOperations
{
    private static readonly string[] TicketTexts = ["name", "email", "subject", "body", "helpWith", "platform", "version"];

    public static void AddTo(Operations operations)
    {
        operations.Add("GetNews", call =>
        {
            var most = call.Number("Count", 1, 50);
            return call.Services.Content.News
                .Select(article => new NewsItem(article.Name, article["title"].Text, article["body"].Text, article["date"].Date))
                .Where(article => article.Timestamp <= call.UtcNow)
                .OrderByDescending(article => article.Timestamp)
                .Take(most)
                .ToArray();
        });
        operations.Add("WriteTitleEvent", call => Report(call, "title event"));
        operations.Add("WritePlayerEvent", call => Report(call, "player event"));
        operations.Add("RegisterPush", call => Report(call, "push", call.Text("Token", 1024)));
        operations.Add("ReportTicket", call => Report(call, "ticket", JsonSerializer.Serialize(
            TicketTexts.ToDictionary(name => name, name => call.Text(name, 10_000)))));
        operations.Add("GetContentAddress", call =>
        {
            var path = call.Text("Path");
            return call.Services.HasDownload(path)
                ? new AddressReply("/content/" + string.Join('/', path.Split('/').Select(Uri.EscapeDataString)))
                : throw new ServiceException(ServiceErrorCode.NotFound, "There is no such file.");
        });
        operations.Add("GetExperiments", _ => Array.Empty<string>());
    }

    private static object Report(Call call, string kind) => Report(call, kind, JsonSerializer.Serialize(
        new { Name = call.Text("Name"), Tags = call.Has("Tags") ? call.Texts("Tags", 30, 20_000) : [] }));

    private static object Report(Call call, string kind, string content)
    {
        call.Services.Report(call.Account, kind, content);
        return new object();
    }
}
