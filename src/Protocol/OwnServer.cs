using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Protocol;

/// <summary>
/// How a game finds the server that keeps its own user's accounts. Others may play on the same computer, each on a server of
/// their own, so a server first proves that it can read the secret beside those accounts.
/// </summary>
public static class OwnServer
{
    /// <summary>Where a server listens that was started by hand, and friends look for it.</summary>
    public const int FirstPort = 47315;

    /// <summary>One for each user who plays at the same time.</summary>
    public const int MostPorts = 20;

    public const string ProofPath = "/proof";

    private const string SecretName = "secret";

    public static string Folder { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
        "Bramblemane", "server");

    /// <summary>Null where no server has ever kept accounts.</summary>
    public static string? Prove(string folder, string question) => Path.Combine(folder, SecretName) is var file && File.Exists(file)
        ? Convert.ToHexString(HMACSHA256.HashData(File.ReadAllBytes(file), Encoding.UTF8.GetBytes(question)))
        : null;

    public static void MakeSecret(string folder)
    {
        var file = Path.Combine(Directory.CreateDirectory(folder).FullName, SecretName);
        if (File.Exists(file))
        {
            return;
        }

        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        using (var stream = new FileStream(file + ".new", options))
        {
            stream.Write(RandomNumberGenerator.GetBytes(32));
        }

        File.Move(file + ".new", file, overwrite: true);
    }
}
