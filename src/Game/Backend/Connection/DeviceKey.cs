using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Game;

/// <summary>
/// The long random text by which the server knows this profile. It opens the account, so it is made once, kept in the
/// profile and shown nowhere. It is kept twice: with one bit turned it would open a new, empty account.
/// </summary>
internal static class DeviceKey
{
    private const int Length = 64;
    private const string Name = "device-key";
    private const string Spare = "device-key.spare";

    public static string Get()
    {
        string[] files = [Path.Combine(Profile.AccountFolder, Name), Path.Combine(Profile.AccountFolder, Spare)];
        var stored = Array.ConvertAll(files, Read);
        var key = stored.Select(KeyIn).FirstOrDefault(found => found is not null) ?? RandomNumberGenerator.GetHexString(Length);
        foreach (var (file, text) in files.Zip(stored).Where(copy => KeyIn(copy.Second) != key))
        {
            if (text is not null && KeyIn(text) is null)
            {
                SaveFiles.PutAside(Path.GetFileName(file), text);
                Log.W("A copy of this profile's key is damaged:", Path.GetFileName(file));
            }

            SafeFile.WriteAllBytes(file, SaveText.Join([Encoding.ASCII.GetBytes(key)]));
        }

        return key;
    }

    /// <summary>When <paramref name="folder"/> still has this profile's key, this one is a copy of that, and the next key is its own.</summary>
    public static void DropIfCopiedFrom(string folder)
    {
        var key = Get();

        // A folder can be known by two names: if this is the same one, its spare is gone now as well.
        File.Delete(Path.Combine(Profile.AccountFolder, Spare));
        if (KeyIn(Read(Path.Combine(folder, Spare))) == key)
        {
            File.Delete(Path.Combine(Profile.AccountFolder, Name));
        }
    }

    /// <summary>
    /// Opens this player's friendships on a server that is not their own. Neither the key itself nor the one for another server can be
    /// worked out from it, so that no host can pose as a guest elsewhere.
    /// </summary>
    public static string GetForVisitsTo(Uri server) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"visit {server.Authority} {Get()}")));

    private static byte[]? Read(string file) => File.Exists(file) ? SafeFile.ReadAllBytes(file) : null;

    /// <summary>The first profiles hold the bare key.</summary>
    private static string? KeyIn(byte[]? text) => text is { Length: Length } ? Encoding.ASCII.GetString(text) : SaveText.Split(text).FirstOrDefault();
}
