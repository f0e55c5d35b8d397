namespace Bramblemane.Protocol;

/// <summary>Why the server refused a request; <see cref="Message"/> may be shown to a player.</summary>
public sealed record ServiceError(ServiceErrorCode Code, string Message);

public enum ServiceErrorCode
{
    /// <summary>No answer came at all.</summary>
    ConnectionError = 1,
    ServerError = 500,
    InvalidRequest = 1000,
    NotLoggedIn = 1074,
    ItemNotFound = 1047,
    InsufficientFunds = 1059,
    WrongPrice = 1046,
    OrderNotFound = 1080,
    StoreNotFound = 1091,
    PlayerNotFound = 1001,
    NotFound = 1104,
    TooMuch = 1131,

    /// <summary>The account was last played from the folder that is the message.</summary>
    PlayedElsewhere = 1200,

    /// <summary>An upload of the same file has not been finished or given up.</summary>
    FileOperationPending = 1350,
}
