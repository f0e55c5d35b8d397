using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// Says plainly that no window can be opened. Raylib only warns of that, and then crashes on drawing without one; as nothing
/// can be thrown through its code, the process has to end at the warning.
/// </summary>
internal static unsafe class WindowFailure
{
    private const int ExitCode = 4;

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
        if (Marshal.PtrToStringUTF8((nint)text) is { } warning && warning.Contains("Failed to initialize", StringComparison.Ordinal))
        {
            Console.Error.WriteLine("No window can be opened: there is no display, or its driver lacks OpenGL 3.3.");
            Environment.Exit(ExitCode);
        }
    }
}
