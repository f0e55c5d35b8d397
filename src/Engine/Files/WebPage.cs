using System.ComponentModel;
using System.Diagnostics;

namespace Bramblemane.Engine;

/// <summary>Hands an address to the device's browser or mail program, and nothing else: texts that name addresses come from outside.</summary>
public static class WebPage
{
    private const string MailPrefix = "mailto:";

    static WebPage() => RunStatics.Register(() => Show = ShowOnDevice);

    /// <summary>Opens an address that has passed the check; tests replace it.</summary>
    public static Action<Uri> Show { get; set; } = ShowOnDevice;

    public static void Open(string address) => Open(address, "https", "http");

    public static void WriteMail(string address)
    {
        if (address.Contains('@', StringComparison.Ordinal))
        {
            Open(address.StartsWith(MailPrefix, StringComparison.OrdinalIgnoreCase) ? address : MailPrefix + address, "mailto");
        }
    }

    private static void Open(string address, params string[] schemes)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && schemes.Contains(uri.Scheme))
        {
            Show(uri);
        }
        else
        {
            EngineLog.Warning($"\"{address}\" is no address to open.");
        }
    }

    private static void ShowOnDevice(Uri uri)
    {
        try
        {
            Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Exception exception) when (exception is Win32Exception or InvalidOperationException)
        {
            EngineLog.Warning($"This device cannot open {uri.Scheme} addresses: {exception.Message}");
        }
    }
}
