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

if (options.LogsToFile)
{
    Directory.CreateDirectory(options.DataFolder);
    var log = new StreamWriter(new FileStream(
        Path.Combine(options.DataFolder, "server.log"), FileMode.Create, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };
    Console.SetOut(TextWriter.Synchronized(log));
    Console.SetError(Console.Out);
}

GameServer server;
try
{
    server = await GameServer.StartAsync(options);
}
catch (IOException exception)
{
    // Two games that start together both start a server; the slower one is not needed.
    Console.Error.WriteLine(exception.Message);
    return 3;
}

await using (server)
{
    Console.WriteLine(server.Url);
    await server.Ended;
}

return 0;
