/*
 * Holds scheduled and arrived letters in memory and saves them together as one JSON file after
 * each change. The file is read once, when the letterbox is created. A letter starts among the
 * scheduled ones and moves to the arrived ones when Deliver finds it due and allowed;
 * PushNotificationManager calls that regularly and decides what is allowed.
 */
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>Keeps the letters of this device in the profile: those on their way, and the latest that arrived.</summary>
public sealed class Letterbox
{
    private const string FileName = "letters.json";
    private const int MostKept = 20;

    private readonly Content _content = Read();

    /// <summary>The newest first.</summary>
    public IReadOnlyList<LocalNotification> Arrived => _content.Arrived;

    /// <summary>Arrived since the player last looked.</summary>
    public int UnreadCount => _content.UnreadCount;

    private static string FilePath => Path.Combine(Profile.AccountFolder, FileName);

    /// <summary>Takes the place of one with the same channel and id.</summary>
    public void Schedule(LocalNotification notification)
    {
        Remove(notification.ChannelId, notification.Id);
        _content.Scheduled.Add(notification);
        Write();
    }

    /// <summary>
    /// The file is written only if a letter was really removed.
    /// </summary>
    public void Cancel(int channelId, int id)
    {
        if (Remove(channelId, id))
        {
            Write();
        }
    }

    /// <summary>Lets those arrive whose time has come; those that may not yet stay on their way.</summary>
    public bool Deliver(DateTime now, Predicate<LocalNotification> mayArrive)
    {
        // Copied to an array because the loop below changes the list being queried. Oldest first,
        // since each is inserted at the front: the latest due ends up at index 0, which
        // PushNotificationManager reads.
        var due = _content.Scheduled.Where(notification => notification.DeliveryTime <= now && mayArrive(notification))
            .OrderBy(notification => notification.DeliveryTime).ToArray();
        if (due.Length == 0)
        {
            return false;
        }

        foreach (var notification in due)
        {
            _content.Scheduled.Remove(notification);
            _content.Arrived.Insert(0, notification);
        }

        _content.UnreadCount = Math.Min(MostKept, _content.UnreadCount + due.Length);
        // Drops the oldest beyond 20: with 23 letters it removes 3 from index 20, with 6 it
        // removes none from index 6. The unread count has the same cap, so 18 unread and 5 due
        // give 20.
        _content.Arrived.RemoveRange(Math.Min(MostKept, _content.Arrived.Count), Math.Max(0, _content.Arrived.Count - MostKept));
        Write();
        return true;
    }

    public void MarkRead()
    {
        _content.UnreadCount = 0;
        Write();
    }

    /// <summary>
    /// A missing file gives an empty letterbox, and so does a damaged one, which the next Write
    /// replaces.
    /// </summary>
    private static Content Read()
    {
        try
        {
            return File.Exists(FilePath) ? JsonSerializer.Deserialize<Content>(SafeFile.ReadAllBytes(FilePath)) ?? new Content() : new Content();
        }
        catch (Exception exception) when (exception is JsonException || SafeFile.IsFailure(exception))
        {
            EngineLog.Warning($"The letters cannot be read and start afresh: {exception.Message}");
            return new Content();
        }
    }

    private bool Remove(int channelId, int id) =>
        _content.Scheduled.RemoveAll(notification => notification.ChannelId == channelId && notification.Id == id) > 0;

    /// <summary>
    /// After a failure the letters stay in memory, and the next change tries to write all of them
    /// again.
    /// </summary>
    private void Write()
    {
        try
        {
            SafeFile.WriteAllText(FilePath, JsonSerializer.Serialize(_content));
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            EngineLog.Warning($"The letters cannot be written: {exception.Message}");
        }
    }

    private sealed class Content
    {
        public List<LocalNotification> Scheduled { get; init; } = [];

        public List<LocalNotification> Arrived { get; init; } = [];

        public int UnreadCount { get; set; }
    }
}
