using System.Security.Cryptography;
using System.Text;

namespace Bramblemane.Protocol;

/// <summary>
/// The sealed form in which a game asks for a reward bundle. The key belongs to one player, is worked out
/// each time and never stored, so a copied request is worth nothing to anybody else.
/// </summary>
public static class RewardPackageCode
{
    private const string Salt = "nobody-shut-gate";

    public static string Encode(string bundleId, string playerId, string entityId)
    {
        using var aes = Aes.Create();
        aes.Key = KeyOf(playerId, entityId);
        return Convert.ToBase64String(aes.EncryptEcb(Encoding.UTF8.GetBytes(bundleId), PaddingMode.PKCS7));
    }

    /// <summary>Null when the text was not made for this player.</summary>
    public static string? Decode(string package, string playerId, string entityId)
    {
        using var aes = Aes.Create();
        aes.Key = KeyOf(playerId, entityId);
        try
        {
            return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(package), PaddingMode.PKCS7));
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException)
        {
            return null;
        }
    }

    private static byte[] KeyOf(string playerId, string entityId) =>
        SHA256.HashData(Encoding.UTF8.GetBytes(playerId + entityId + Salt));
}
