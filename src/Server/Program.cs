using System.Net.Sockets;
using System.Runtime.InteropServices;
using Bramblemane.Server;

ServerOptions options;
try
{
    options = ServerOptions.Parse(args);
}
catch (FormatException exception)
{
    Console.Error.WriteLine(exception.Message);
    Console.Error.WriteLine(ServerOptions.Help);
    return 2;
}

if (options.ListsFields)
{
    Console.WriteLine(string.Join('\n', CatalogSource.FindFields(options.ContentFolder, options.UtcNow())));
    return 0;
}

try
{
    using var claim = FolderClaim.Take(Directory.CreateDirectory(options.DataFolder).FullName);
    if (claim is null)
    {
        // Two games that start together both start a server; the slower one is not needed.
        Console.Error.WriteLine($"Another server keeps the accounts in {options.DataFolder}.");
        return 4;
    }

    Array.ForEach(Directory.GetFiles(options.DataFolder, "accounts.db*"), TakeOver);
    if (options.IsOwn)
    {
        LeaveTerminal();
        var logFile = Path.Combine(options.DataFolder, "server.log");
        TakeOver(logFile);
        var log = new StreamWriter(new FileStream(logFile, FileMode.Create, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };
        Console.SetOut(TextWriter.Synchronized(log));
        Console.SetError(Console.Out);
    }

    await using var server = await GameServer.StartAsync(options);
    Console.WriteLine(server.Url);
    await server.Ended;
    return 0;
}
catch (Exception exception) when (exception is IOException or SocketException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(exception.Message);
    return OwnServer.CannotServe;
}

// A start by another user, or a backup that one put back, may have left files that only they can write. A copy is this user's own.
static void TakeOver(string file)
{
    try
    {
        SafeFile.WhenFree(() => File.OpenHandle(file, FileMode.OpenOrCreate, FileAccess.ReadWrite)).Dispose();
    }
    catch (UnauthorizedAccessException)
    {
        File.Copy(file, file + ".own", overwrite: true);
        File.Move(file + ".own", file, overwrite: true);
    }
}

// Whoever halts or ends the game that started it there must not take it from the others.
static void LeaveTerminal()
{
    if (!OperatingSystem.IsWindows())
    {
        _ = setsid();
    }

    [DllImport("libc")]
    static extern int setsid();
}
