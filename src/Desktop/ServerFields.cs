using System.Diagnostics;
using Bramblemane.Engine;
using Bramblemane.Game;

namespace Bramblemane.Desktop;

/// <summary>
/// The server reads the same content, but knows it only by the names of fields. This finds those that the game has renamed, before nobody
/// can log in any more.
/// </summary>
internal static class ServerFields
{
    public static IEnumerable<string> FindMistakes()
    {
        using var server = Process.Start(new ProcessStartInfo(ServerLauncher.ProgramFile, ["--fields", "--content", Assets.Folder])
        {
            RedirectStandardOutput = true,
        })!;
        var fields = server.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        server.WaitForExit();
        return server.ExitCode == 0
            ? fields.Where(field => !IsKnown(field.Split('.'))).Select(field => $"The server reads {field}, which content does not have.")
            : ["The server cannot read the content."];
    }

    private static bool IsKnown(string[] way)
    {
        var owners = ContentTypes.AllOf(typeof(DataAsset)).Where(type => type.Name == way[0]).ToList();
        foreach (var name in way.Skip(1))
        {
            owners = [.. owners.SelectMany(owner => ContentMember.Find(owner, name) is { } field ? WhatFills(field.Type) : [])];
        }

        return owners.Count > 0;
    }

    /// <summary>The class itself or, for lists and dictionaries, that of their items, and all that can stand in its place.</summary>
    private static IEnumerable<Type> WhatFills(Type type)
    {
        var item = type.GetElementType() ?? type.GenericTypeArguments.LastOrDefault() ?? type;
        return ContentTypes.AllOf(item).Append(item);
    }
}
