namespace Bramblemane.Game;

/// <summary>Why a request brought nothing: the server refused it, or no answer came at all.</summary>
public sealed class BackendError(ServiceErrorCode code, string message) : Exception(message)
{
    public ServiceErrorCode Code => code;

    /// <summary>What a purchase window may show.</summary>
    public string GenerateErrorReport() => Message;
}
