using System.Globalization;
using System.Reflection;

namespace Bramblemane.Game;

/// <summary>Tells which build is played. What a release does not write into it is read from the program itself.</summary>
public sealed class BuildVersionAsset : DataAsset
{
    private static readonly Assembly Program = typeof(BuildVersionAsset).Assembly;

    /// <summary>The commit that the program was built from.</summary>
    [Authored]
    public string BuildNumber { get; private set; } =
        Program.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+').ElementAtOrDefault(1) ?? "";

    [Authored]
    public string BuildDate { get; private set; } = File.GetLastWriteTimeUtc(Program.Location).ToString("u", CultureInfo.InvariantCulture);
}
