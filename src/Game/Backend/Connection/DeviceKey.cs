using System.Security.Cryptography;

namespace Bramblemane.Game;

/// <summary>
/// The long random text by which the server knows this profile. It opens the account, so it is made once, kept in the
/// profile and shown nowhere.
/// </summary>
internal static class DeviceKey
{
    private const int Length = 64;

    public static string Get()
    {
        var file = Path.Combine(Profile.Folder, "device-key");
        if (File.Exists(file) && File.ReadAllText(file) is { Length: Length } known)
        {
            return known;
        }

        var key = Convert.ToHexString(RandomNumberGenerator.GetBytes(Length / 2));
        SafeFile.WriteAllText(file, key);
        return key;
    }
}
