using System.Text;

namespace Bramblemane.Game;

/// <summary>A short fingerprint of a text. It tells texts apart and is no protection against anybody who means harm.</summary>
public static class MD5
{
    public static string Calculate(string data) =>
        Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(Encoding.UTF8.GetBytes(data)));
}
