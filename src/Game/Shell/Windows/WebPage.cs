/*
 * Opens web and mail addresses through the operating system. WriteMail adds the mail prefix where
 * needed and goes through Open, so both meet the same check of the scheme.
 */
using System.ComponentModel;
using System.Diagnostics;

namespace Bramblemane.Game;

/// <summary>Hands an address to the device's browser or mail program, and nothing else: texts that name addresses come from outside.</summary>
public static class WebPage
{
    private const string MailPrefix = "mailto:";

    public static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("https" or "http" or "mailto"))
        {
            EngineLog.Warning($"\"{address}\" is no address to open.");
            return;
        }

        try
        {
            // UseShellExecute lets the system choose the program; Start may return null when no
            // new process was needed.
            Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Exception exception) when (exception is Win32Exception or InvalidOperationException)
        {
            EngineLog.Warning($"This device cannot open {uri.Scheme} addresses: {exception.Message}");
        }
    }

    public static void WriteMail(string address)
    {
        if (address.Contains('@', StringComparison.Ordinal))
        {
            Open(address.StartsWith(MailPrefix, StringComparison.OrdinalIgnoreCase) ? address : MailPrefix + address);
        }
    }
}
