using System.Globalization;
using System.Reflection;

namespace Bramblemane.Game.Tests;

/// <summary>
/// A process runs one game at a time, so <c>dotnet test</c> starts this program once for every project in tests/Shards,
/// with <c>--shard 2/8</c>, and each takes its share of the test classes. Without that, or with a filter, it runs all.
/// </summary>
internal static class Program
{
    public static Task<int> Main(string[] arguments)
    {
        if (arguments is ["--shard", var shard, .. var rest])
        {
            var numbers = Array.ConvertAll(shard.Split('/'), number => int.Parse(number, CultureInfo.InvariantCulture));
            var isFiltered = rest.Any(argument => argument.StartsWith("--filter", StringComparison.Ordinal));
            arguments = isFiltered && numbers[0] == 1 ? rest
                : isFiltered ? [.. rest, "--filter-not-namespace", "*", "--ignore-exit-code", "8"]
                : [.. rest, "--filter-class", .. ClassesOf(numbers[0] - 1, numbers[1])];
        }

        return Xunit.MicrosoftTestingPlatform.TestPlatformTestFramework.RunAsync(arguments, SelfRegisteredExtensions.AddSelfRegisteredExtensions);
    }

    /// <summary>Dealt out from the class with most tests down, so that the shares are about equal. The story is a share by itself.</summary>
    private static IEnumerable<string> ClassesOf(int shard, int shards) => typeof(Program).Assembly.GetTypes()
        .Select(type => (Name: type.FullName!, Tests: type.GetMethods().Count(method => method.IsDefined(typeof(FactAttribute)))))
        .Where(type => type.Tests > 0)
        .OrderByDescending(type => type.Tests)
        .ThenBy(type => type.Name, StringComparer.Ordinal)
        .Where((type, place) => (type.Name == typeof(StoryTests).FullName ? shards - 1 : place % (shards - 1)) == shard)
        .Select(type => type.Name);
}
