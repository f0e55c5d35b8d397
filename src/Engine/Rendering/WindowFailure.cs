using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// Says plainly that no window can be opened. Raylib only warns of that, and then crashes without one; as nothing can be thrown
/// through its code, the process has to end at the warning.
/// </summary>
internal static unsafe class WindowFailure
{
    private const int ExitCode = 4;

    /// <summary>What Raylib says without a display, and then GLFW's numbers for a missing interface, version and format.</summary>
    private static readonly string[] Signs = ["Failed to initialize", "Error: 65542", "Error: 65543", "Error: 65545"];

    public static void EndProcessIfAny(Action openWindow)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&OnTrace);
        openWindow();
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnTrace(int level, sbyte* text, sbyte* arguments)
    {
        const string Reason = "No window can be opened: there is no display, or its driver lacks OpenGL 3.3. "
            + "The newest driver for the graphics card may help.";
        var warning = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (!Array.Exists(Signs, sign => warning.Contains(sign, StringComparison.Ordinal)))
        {
            return;
        }

        Console.Error.WriteLine(Reason);
        if (OperatingSystem.IsWindows())
        {
            // A player's game has no console there.
            _ = MessageBox(0, Reason, "Bramblemane", 0);
        }

        Environment.Exit(ExitCode);
    }

    [DllImport("user32.dll", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    private static extern int MessageBox(nint owner, string text, string title, uint kind);
}
