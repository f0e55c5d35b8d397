namespace Bramblemane.Engine;

/// <summary>Runs one call of foreign code so that its failure is logged with its object and ends that call alone.</summary>
public static class Guard
{
    public static void Run(object? context, Action call)
    {
        try
        {
            call();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, context);
        }
    }
}
