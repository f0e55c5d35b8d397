/*
 * Starts and runs one web server that answers game calls, serves files and hosts rooms. StartAsync
 * opens the accounts in the background while it configures Kestrel, waits for them, adds the
 * middleware and routes that suit the options, and starts the application. Requests first pass the
 * checks of one common middleware; logins and named calls then go through Answer, which reads the
 * JSON, runs the operation and turns exceptions into error replies. The server ends through
 * DisposeAsync, or through StopWhenAlone once presence.WaitForLast returns. One Faults object
 * links the test switches to the code that acts on them.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.FileProviders;

namespace Bramblemane.Server;

/// <summary>The running server: accounts, economy and files over HTTP. The rooms for friends are on the same port.</summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>The most that one request of a friend needs.</summary>
    private const int MostFriendlyBytes = 16 * 1024;

    /// <summary>
    /// Both limits count per remote address: while 4 calls run, 100 more can wait, and the next is
    /// refused.
    /// </summary>
    private const int MostCallsAtOnce = 4;
    private const int MostWaitingCalls = 100;

    private readonly WebApplication _application;
    private readonly Database _database;

    private GameServer(WebApplication application, Database database, Faults faults)
    {
        _application = application;
        _database = database;
        Faults = faults;
        Ended = application.WaitForShutdownAsync();
    }

    /// <summary>
    /// Kestrel fills this in when it starts, so it shows the port really bound even where the
    /// options ask for port 0.
    /// </summary>
    public string Url => _application.Urls.First();

    public Task Ended { get; }

    public Faults Faults { get; }

    /// <summary>Throws an <see cref="IOException"/> when the port is taken or the accounts cannot be read.</summary>
    public static async Task<GameServer> StartAsync(ServerOptions options)
    {
        // Games that find the socket wait there, and start no second server.
        ulong? socket = options.IsOwn ? ListenIn(options.DataFolder) : null;

        // The first player is on the way, so all that takes long is done at once.
        var content = Task.Run(() => new CatalogSource(options.IsForFriends ? "" : options.ContentFolder));
        // Runs beside the setup below, which needs the result only at the await. The content is
        // handed over as a task that may still be running.
        var opening = Task.Run(() => OpenAccounts(options, content));
        _ = Task.Run(WireFormat.Prepare);
        var presence = new Presence(options.Linger);

        // It has no settings files: watching them would need what a system gives each user few of.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Logging.AddSimpleConsole().SetMinimumLevel(LogLevel.Warning);
        builder.Services.AddRoutingCore();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            // An own server takes over the socket that already listens, and sends its connections
            // through presence.Count. The others listen on an address and port, without that step.
            if (socket is { } handle)
            {
                kestrel.ListenHandle(handle, games => games.Use(presence.Count));
            }
            else
            {
                kestrel.Listen(options.Address, options.Port);
            }

            // Reading a longer body throws a BadHttpRequestException, which Answer turns into a
            // reply with the same status.
            kestrel.Limits.MaxRequestBodySize = options.IsForFriends ? MostFriendlyBytes : WireFormat.MostRequestBytes;
            kestrel.AddServerHeader = false;
        });

        // The factory runs when something first asks for GameServices. The opening is awaited
        // before the application starts, so Result returns at once by then and does not block.
        builder.Services.AddSingleton(_ => opening.Result).AddSingleton<RoomDirectory>().AddSignalR(hub =>
        {
            hub.MaximumReceiveMessageSize = NetworkConst.MostParcelBytes;
            // The server pings every 4 seconds, and gives up a guest from whom nothing came for
            // 15.
            hub.KeepAliveInterval = TimeSpan.FromSeconds(4);
            hub.ClientTimeoutInterval = TimeSpan.FromSeconds(15);
        }).AddMessagePackProtocol();

        // However much one guest asks at once, the others wait for a few of those calls only.
        builder.Services.AddRateLimiter(limits => limits.GlobalLimiter = PartitionedRateLimiter.Create<HttpContext, IPAddress>(context =>
            RateLimitPartition.GetConcurrencyLimiter(context.Connection.RemoteIpAddress!, _ => new() { PermitLimit = MostCallsAtOnce, QueueLimit = MostWaitingCalls })));

        var application = builder.Build();
        var faults = new Faults(keepsCalls: options.IsForTesting);
        // Added first, so that these checks come before the rate limit, the files and the calls.
        application.Use(async (context, next) =>
        {
            // A web page whose own name was pointed at this machine would count as coming from here.
            if (IPAddress.IsLoopback(options.Address) && !IsThisMachine(context.Request.Host.Host))
            {
                context.Response.StatusCode = StatusCodes.Status421MisdirectedRequest;
                return;
            }

            // The switches stay reachable, or a test could not end the offline state again.
            if (faults.IsOffline && !context.Request.Path.StartsWithSegments("/test"))
            {
                context.Abort();
                return;
            }

            // A game that begins brings a server with its own build's prices, but takes this one from nobody who plays. The game asks again
            // at once and must not find it any more, so it ends without a farewell: nothing else is under way.
            if (context.Request.Path == "/login" && context.Request.Headers[WireFormat.BuildHeader] is [var build] && build != options.Build && presence.IsOneGame)
            {
                Environment.Exit(0);
            }

            // The stay lasts as long as the request, which for a room's WebSocket is the whole
            // connection.
            using (presence.Stay())
            {
                await next(context);
            }
        });

        // A failure to open the accounts surfaces here, before the application starts.
        var services = await opening;
        if (options.IsForFriends)
        {
            // Rooms are left out because their connections last: with 4 permits for an address,
            // four open rooms would hold up all its other calls.
            application.UseWhen(context => !IsForRooms(context), calls => calls.UseRateLimiter());
        }
        else
        {
            MapFiles(application, services);
        }

        MapRequests(application, services, faults, options.IsForFriends);
        MapRooms(application, services);
        if (options.IsForTesting)
        {
            MapSwitches(application, services, faults);
        }

        await application.StartAsync();
        // Not awaited, since it goes on for as long as the server does.
        _ = StopWhenAlone(application, presence);
        return new GameServer(application, services.Database, faults);
    }

    public async ValueTask DisposeAsync()
    {
        // The rooms close their connections while there are still services to tell of it.
        await _application.StopAsync();
        await _application.DisposeAsync();
        // Closed last, because calls that finish during the stop may still use it.
        _database.Dispose();
    }

    /// <summary>The handle belongs to whoever listens with it.</summary>
    private static ulong ListenIn(string folder)
    {
        if (!OperatingSystem.IsWindows())
        {
            // Shuts other users out of the folder, and so away from the socket in it. Windows has
            // no such modes, and the call would throw there.
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }

        // A server that was killed leaves its socket behind.
        var socket = OwnServer.Open(folder, (socket, place) =>
        {
            // Bind fails on a path that exists, while File.Delete does not mind when there is no
            // such file.
            File.Delete(place.ToString()!);
            socket.Bind(place);
        });
        socket.Listen();
        // Read before the handle is marked invalid below, since Kestrel goes on with this number
        // alone.
        var handle = (ulong)socket.Handle;

        // Disposing of it would also delete the file in its place, which by then may be a later server's.
        socket.SafeHandle.SetHandleAsInvalid();
        GC.SuppressFinalize(socket);
        return handle;
    }

    private static GameServices OpenAccounts(ServerOptions options, Task<CatalogSource> content)
    {
        try
        {
            var database = Database.Open(options.DataFolder);

            // What no clock can have shown is damaged, and counts as unknown.
            var latest = options.UtcNow().AddYears(100).Ticks;
            // The range in both queries also keeps out negative ticks, on which the DateTime
            // constructor would throw.
            var clock = new ServerClock(
                options.UtcNow,
                new DateTime(database.Value<long>("SELECT last FROM clock WHERE last BETWEEN 0 AND $1", latest), DateTimeKind.Utc),
                new TimeSpan(database.Value<long>("SELECT lead FROM clock WHERE lead BETWEEN 0 AND $1", latest)));
            return new GameServices(database, clock, options.ContentFolder, content);
        }
        catch (SqliteException exception)
        {
            // StartAsync promises its callers an IOException, so the database's own exception is
            // wrapped and kept as the cause.
            throw new IOException($"The accounts in {options.DataFolder} cannot be opened: {exception.Message}", exception);
        }
    }

    private static bool IsThisMachine(string host) => host == "localhost" || (IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address));

    /// <summary>
    /// When the application is already stopping, its token cancels the wait. That cancellation is
    /// expected, so it is dropped.
    /// </summary>
    private static async Task StopWhenAlone(WebApplication application, Presence presence)
    {
        try
        {
            await presence.WaitForLast(application.Lifetime.ApplicationStopping);
            await application.StopAsync();
        }
        catch (OperationCanceledException)
        {
        }
    }

    private static void MapFiles(WebApplication application, GameServices services)
    {
        // PhysicalFileProvider throws on a folder that is missing, so without one no static files
        // are served.
        if (Directory.Exists(services.DownloadFolder))
        {
            application.UseStaticFiles(new StaticFileOptions { RequestPath = "/content", FileProvider = new PhysicalFileProvider(services.DownloadFolder) });
        }

        application.MapPut("/upload/{upload}", async (string upload, HttpRequest request) =>
        {
            using var text = new MemoryStream();
            // The whole body is held in memory, bounded by the request limit set in StartAsync.
            await request.Body.CopyToAsync(text);
            return FileOperations.Receive(services, upload, text.ToArray()) ? Results.Ok() : Results.NotFound();
        });
        application.MapGet("/file/{name}", (string name, HttpContext context) =>
            FileOperations.Read(services, TokenOf(context), name) is { } text ? Results.Bytes(text) : Results.NotFound());
    }

    private static void MapRequests(WebApplication application, GameServices services, Faults faults, bool isForFriends)
    {
        // Built by the first call and then shared; Lazy lets one thread build it when several
        // calls come together. A server for friends gets the friend operations alone.
        var operations = new Lazy<Operations>(() =>
        {
            var operations = new Operations(services);
            FriendOperations.AddTo(operations, application.Services.GetRequiredService<RoomDirectory>());
            if (isForFriends)
            {
                return operations;
            }

            AccountOperations.AddTo(operations);
            FileOperations.AddTo(operations);
            TitleOperations.AddTo(operations);
            PurchaseOperations.AddTo(operations);
            RewardOperations.AddTo(operations);
            PassOperations.AddTo(operations);
            return operations;
        });

        application.MapGet("/", () => WireFormat.Greeting);
        // The login has a route of its own because it hands out the session token that the calls
        // below bring along.
        application.MapPost("/login", context => Answer(context, nameof(Request.Login), faults, arguments =>
            JsonSerializer.Serialize(AccountOperations.LogIn(services, arguments), WireFormat.Options)));
        application.MapPost("/call/{name}", context =>
        {
            var name = (string)context.Request.RouteValues["name"]!;
            // A missing request number reaches Run as empty text, not as null.
            return Answer(context, name, faults, arguments =>
                operations.Value.Run(name, TokenOf(context), context.Request.Headers[WireFormat.RequestNumberHeader].ToString(), arguments));
        });
    }

    private static bool IsForRooms(HttpContext context) => context.Request.Path.StartsWithSegments(NetworkConst.HubPath);

    private static void MapRooms(WebApplication application, GameServices services)
    {
        // Runs ahead of the hub, so a request whose pass is not accepted gets 401 and opens no
        // connection. An accepted pass travels on as a feature of the request.
        application.UseWhen(IsForRooms, rooms => rooms.Use((context, next) =>
        {
            if (RoomPass.Check(services, TokenOf(context), context.Request.Query) is not { } pass)
            {
                return Results.Unauthorized().ExecuteAsync(context);
            }

            context.Features.Set(pass);
            return next(context);
        }));
        application.MapHub<RoomHub>(NetworkConst.HubPath, hub => hub.Transports = HttpTransportType.WebSockets);
    }

    /// <summary>
    /// Apart from the list of calls, these routes just set values in faults or the clock. Answer
    /// and the first middleware act on the faults when later requests arrive.
    /// </summary>
    private static void MapSwitches(WebApplication application, GameServices services, Faults faults)
    {
        application.MapPost("/test/offline/{value:bool}", (bool value) => faults.IsOffline = value);
        application.MapPost("/test/delay/{milliseconds:int}", (int milliseconds) => { faults.Delay = TimeSpan.FromMilliseconds(milliseconds); });
        application.MapPost("/test/fail/{name}/{count:int}", faults.FailNext);
        application.MapPost("/test/lose/{name}/{count:int}", faults.LoseNextReplies);
        application.MapPost("/test/answer/{name}", (string name, JsonElement reply) => faults.AnswerNext(name, reply.GetRawText()));
        application.MapGet("/test/calls", () => faults.Calls);
        application.MapPost("/test/shift/{seconds:long}", (long seconds) => { services.Clock.Shift = TimeSpan.FromSeconds(seconds); });
    }

    /// <summary>
    /// Gives empty text when the header is missing or has another scheme. The comparison is exact:
    /// "Bearer abc" gives abc, but "bearer abc" gives empty text.
    /// </summary>
    private static string TokenOf(HttpContext context)
    {
        const string Scheme = "Bearer ";
        var header = context.Request.Headers.Authorization.ToString();
        return header.StartsWith(Scheme, StringComparison.Ordinal) ? header[Scheme.Length..] : "";
    }

    private static async Task Answer(HttpContext context, string name, Faults faults, Func<JsonElement, string> run)
    {
        if (faults.Delay > TimeSpan.Zero)
        {
            await Task.Delay(faults.Delay);
        }

        string reply;
        try
        {
            // The order decides what a test sees: a call made to fail is not noted, while one with
            // a prepared answer is noted but not carried out.
            if (faults.TakeFailure(name))
            {
                throw new ServiceException(ServiceErrorCode.ServerError, "This call was made to fail.");
            }

            // A page in a browser can send plain text to this machine unasked, but not JSON.
            using var body = new MemoryStream();
            await context.Request.Body.CopyToAsync(body);
            var bytes = body.ToArray();
            // A wrong content type, bytes that are not UTF-8 and broken JSON all end as a
            // JsonException and get the same 400. The operation returns finished text, so the
            // document can be disposed of after it.
            using var arguments = context.Request.HasJsonContentType() && Utf8.IsValid(bytes) ? JsonDocument.Parse(bytes) : throw new JsonException();
            faults.Note(name, arguments.RootElement);
            reply = faults.TakeAnswer(name) ?? run(arguments.RootElement);
        }
        catch (ServiceException refusal)
        {
            // Only NotLoggedIn becomes 401. Other refusals share 400, and the code in the body
            // tells them apart.
            context.Response.StatusCode = refusal.Code == ServiceErrorCode.NotLoggedIn ? StatusCodes.Status401Unauthorized : StatusCodes.Status400BadRequest;
            reply = Describe(refusal.Code, refusal.Message);
        }
        catch (JsonException)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            reply = Describe(ServiceErrorCode.InvalidRequest, "The request is no JSON.");
        }
        catch (BadHttpRequestException exception)
        {
            context.Response.StatusCode = exception.StatusCode;
            reply = Describe(ServiceErrorCode.InvalidRequest, exception.Message);
        }
        catch (Exception exception) when (exception is not (IOException or OperationCanceledException))
        {
            // The details go to the server's error output, and the caller gets a general text.
            // IOException and OperationCanceledException are let through: when a connection
            // breaks, nobody is left to read a reply.
            await Console.Error.WriteLineAsync($"{name} failed: {exception}");
            context.Response.StatusCode = StatusCodes.Status500InternalServerError;
            reply = Describe(ServiceErrorCode.ServerError, "The server could not do this. Please try again.");
        }

        // Comes after the operation, so its work is done and only the reply goes missing. A
        // refused call uses up one of the count as well.
        if (faults.TakeLostReply(name))
        {
            context.Abort();
            return;
        }

        context.Response.ContentType = "application/json";
        await context.Response.Body.WriteAsync(Encoding.UTF8.GetBytes(reply));
    }

    private static string Describe(ServiceErrorCode code, string message) =>
        JsonSerializer.Serialize(new ServiceError(code, message), WireFormat.Options);
}
