using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>Counts on while the computer sleeps, which the usual stopwatch does on Windows alone.</summary>
internal static partial class DeviceStopwatch
{
    /// <summary>CLOCK_BOOTTIME of Linux, and CLOCK_MONOTONIC of macOS, which means something else on Linux.</summary>
    private static readonly int? SleeplessClock = OperatingSystem.IsLinux() ? 7 : OperatingSystem.IsMacOS() ? 6 : null;

    /// <summary>Only differences mean anything.</summary>
    public static double Seconds =>
        SleeplessClock is { } clock && GetTime(clock, out var time) == 0
            ? time.Seconds + (time.Nanoseconds * 1e-9)
            : Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out TimeSpec time);

    private readonly record struct TimeSpec(nint Seconds, nint Nanoseconds);
}
