using System.Text;
using System.Text.Json;
using static Bramblemane.Game.AnalyticsConstants.Events.Backend;

namespace Bramblemane.Game;

/// <summary>The pattern of every call: time it, bring the answer to the game's thread, report what went wrong.</summary>
public sealed partial class BackendManager
{
    private const int MaxSentSlackErrors = 10;

    private int _sentSlackErrors;

    private static string Version => Core.Version;

    /// <summary>An error of a server function; empty on success.</summary>
    public readonly record struct ErrorData(int ErrorCode, string? ErrorMessage)
    {
        public static ErrorData ConnectionError { get; } = new(DefaultErrorCode, DefaultErrorMessage);
    }

    public static bool GetFunctionError(JsonElement result, out int errorCode, out string? errorMessage)
    {
        if (result.ValueKind != JsonValueKind.Object || !result.TryGetProperty("error_code", out var code))
        {
            errorCode = 0;
            errorMessage = null;
            return false;
        }

        errorCode = (int)code.GetInt64();
        errorMessage = result.TryGetProperty("error_message", out var message) ? message.GetString() ?? "" : "";
        return true;
    }

    /// <summary>The result of a function stands in its reply as a text that is JSON again.</summary>
    public static bool GetFunctionErrorOrData<T>(JsonElement result, out int errorCode, out string? errorMessage, out T? data)
    {
        data = default;
        if (GetFunctionError(result, out errorCode, out errorMessage))
        {
            return true;
        }

        if (result.ValueKind == JsonValueKind.Object && result.TryGetProperty("result", out var text) && text.ValueKind == JsonValueKind.String)
        {
            data = JsonSerializer.Deserialize<T>(text.GetString()!, WireFormat.Options);
        }

        return false;
    }

    /// <summary>Calls a function that answers with a result or an error. A reply with neither counts as no answer.</summary>
    private void AskFunction<T>(Task<JsonElement> answer, string timingId, Action<T> onResult, Action<ErrorData> onError)
    {
        TestConnection("Not connected");
        Ask(answer, timingId,
            reply =>
            {
                if (GetFunctionErrorOrData<T>(reply, out var code, out var message, out var data))
                {
                    onError(new ErrorData(code, message));
                }
                else if (data is null)
                {
                    onError(ErrorData.ConnectionError);
                }
                else
                {
                    onResult(data);
                }
            },
            _ => onError(ErrorData.ConnectionError));
    }

    /// <summary>An empty <paramref name="timingId"/> leaves the duration unreported.</summary>
    private void Ask<T>(Task<T> answer, string timingId, Action<T> onReply, Action<BackendError> onFailure)
    {
        var timer = AnalyticsHelper.TimedEventStart();
        GameThread.When(
            answer,
            answered =>
            {
                if (answered.IsCompletedSuccessfully)
                {
                    if (timingId.Length > 0)
                    {
                        AnalyticsHelper.TimedEventStop(FunctionTime, timingId, timer);
                    }

                    // In the step of its effects: a save has both or neither.
                    _userManager.LocalUser.Account?.SetLastRequest(_connection?.LastRequest ?? "");
                    onReply(answered.Result);
                    return;
                }

                var exception = answered.Exception?.InnerException;
                var error = exception as BackendError ?? new BackendError(ServiceErrorCode.ConnectionError, exception?.Message ?? DefaultErrorMessage);
                LogBackendError(error);
                onFailure(error);
            },
            this);
    }

    /// <summary>For requests whose answer the caller does not need.</summary>
    private void Tell(Request request, string timingId = "") =>
        Ask(Connection.Call<JsonElement>(request), timingId, _ => { }, _ => { });

    private void TestConnection(string message)
    {
        if (!IsConnected)
        {
            Log.E(message);
        }
    }

    private void LogBackendError(BackendError error) => LogSlackError(new StringBuilder()
        .AppendLine(error.GenerateErrorReport())
        .AppendLine($"Error code: {error.Code}")
        .AppendLine($"Backend ID: {_backendId}")
        .AppendLine($"Device Name: {Environment.MachineName}")
        .AppendLine($"Version: {Version}")
        .ToString());

    /// <summary>A game that stays offline must not fill its log.</summary>
    private void LogSlackError(string message)
    {
        _sentSlackErrors++;
        if (_sentSlackErrors < MaxSentSlackErrors)
        {
            Log.W("A backend error occurred.", message);
        }
    }
}
