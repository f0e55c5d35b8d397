using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bramblemane.Protocol;

/// <summary>How requests and replies are written, and the names of the headers around them.</summary>
public static class WireFormat
{
    /// <summary>Carries the number of a request that must be carried out only once, however often it is sent.</summary>
    public const string RequestNumberHeader = "X-Request-Number";

    /// <summary>Names the game's build to the user's own server.</summary>
    public const string BuildHeader = "X-Build";

    /// <summary>The answer by which games recognise a server of theirs.</summary>
    public const string Greeting = "bramblemane";

    /// <summary>The most that the server takes in one request, and so the size of the largest save.</summary>
    public const int MostRequestBytes = 8 * 1024 * 1024;

    /// <summary>The most that a game takes in at once: all records of an account, each as long as it may be.</summary>
    public const int MostAnswerBytes = 64 * 1024 * 1024;

    public static readonly JsonSerializerOptions Options = new()
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>Lets the serializer learn now what it would otherwise learn during the first calls of a start, one after the other.</summary>
    public static void Prepare()
    {
        Options.MakeReadOnly(populateMissingResolver: true);
        Array.ForEach([typeof(Request.Login), typeof(LoginReply), typeof(CatalogItem), typeof(StoreItem)], type => Options.GetTypeInfo(type));
    }
}
