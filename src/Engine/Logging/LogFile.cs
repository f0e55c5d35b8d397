using System.Text;

namespace Bramblemane.Engine;

/// <summary>A file of lines that begins anew with every run. Lines that the disk has no room for are lost, and nothing else is.</summary>
public sealed class LogFile(string path) : IDisposable
{
    private FileStream? _file;

    public void WriteLine(string line)
    {
        try
        {
            if (_file is null)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                _file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
            }

            _file.Write(Encoding.UTF8.GetBytes(line + Environment.NewLine));
        }
        catch (Exception exception) when (SafeFile.IsFailure(exception))
        {
            // A failure of the log itself cannot be logged.
        }
    }

    public void Dispose() => _file?.Dispose();
}
