namespace Bramblemane.Protocol;

/// <summary>How games reach the server where the players of several computers meet.</summary>
public static class FriendsServer
{
    public const int Port = 47315;

    /// <summary>Null for what is no address. One without a port means the game's own, not that of web pages.</summary>
    public static Uri? Locate(string address)
    {
        address = address.Contains("://", StringComparison.Ordinal) ? address : $"http://{address}";
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || url.Scheme is not ("http" or "https"))
        {
            return null;
        }

        // Of http itself, port 80 and none look the same; an unknown scheme has no port but the one that was written.
        var hasPort = url.Scheme == "https" || new Uri($"any-{address}").Port >= 0;
        return hasPort ? url : new UriBuilder(url) { Port = Port }.Uri;
    }
}
