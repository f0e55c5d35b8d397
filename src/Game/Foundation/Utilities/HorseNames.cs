using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>Thinks up names for animals: "Cloud" and "foot" make a Cloudfoot.</summary>
public static class HorseNames
{
    public static string GetRandomHorseName()
    {
        var parts = JsonSerializer.Deserialize<Parts>(
            Assets.ReadText("names/names-en") ?? throw new FileNotFoundException("Content has no names for animals."))!;
        return parts.horse1.GetRandomElement() + parts.horse2.GetRandomElement();
    }

    private sealed record Parts(List<string> horse1, List<string> horse2);
}
