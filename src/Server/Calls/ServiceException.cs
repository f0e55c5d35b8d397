namespace Bramblemane.Server;

/// <summary>Refuses a request; nothing of it is stored. The message may reach the player.</summary>
internal sealed class ServiceException(ServiceErrorCode code, string message) : Exception(message)
{
    public ServiceErrorCode Code => code;
}

/// <summary>The answer of a server function that will not do what it was asked; unlike a failed call it is a proper reply.</summary>
internal sealed class FunctionRefusal(int code, string message) : Exception(message)
{
    public int Code => code;
}
