using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>
/// Music, written as one would sing it: "G4 . B4 . | D5 . . -". Each word lasts one step; "." lets the last note sound on,
/// "-" ends it, "G3+B3+D4" are notes together, "|" stands between bars.
/// </summary>
public sealed class ScoreLayer : SoundLayer
{
    private const float Concert = 440;

    /// <summary>Steps a minute.</summary>
    public float Pace = 120;

    /// <summary>The players, each a layer tuned to a pitch of 1.</summary>
    public Dictionary<string, SoundLayer> Instruments = [];

    /// <summary>The pieces of the music: what each instrument plays in it.</summary>
    public Dictionary<string, Dictionary<string, string>> Phrases = [];

    /// <summary>The names of the phrases as they follow each other.</summary>
    public string Order = "";

    /// <summary>How far the players stray from the beat, in seconds, and from an even touch.</summary>
    public float Freedom = 0.012f;

    internal override float End => At.Most + (Played.Sum(StepsOf) * 60 / Pace);

    private IEnumerable<Dictionary<string, string>> Played =>
        Order.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => Phrases.GetValueOrDefault(name)).OfType<Dictionary<string, string>>();

    public IEnumerable<string> FindProblems()
    {
        foreach (var name in Order.Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(name => !Phrases.ContainsKey(name)).Distinct())
        {
            yield return $"there is no phrase \"{name}\"";
        }

        foreach (var (name, parts) in Phrases)
        {
            foreach (var (instrument, part) in parts)
            {
                if (!Instruments.ContainsKey(instrument))
                {
                    yield return $"{name}: there is no instrument \"{instrument}\"";
                }

                if (WordsOf(part).Count() != StepsOf(parts))
                {
                    yield return $"{name}: {instrument} has {WordsOf(part).Count()} steps, others have {StepsOf(parts)}";
                }

                foreach (var word in WordsOf(part).Where(word => word is not ("." or "-")).SelectMany(word => word.Split('+')))
                {
                    if (PitchOf(word) <= 0)
                    {
                        yield return $"{name}: \"{word}\" is no note";
                    }
                }
            }
        }
    }

    internal override void Render(Wave wave, in Note note)
    {
        var step = 60 / Pace;
        var begin = note.At + At.Pick(note.Random);
        foreach (var phrase in Played)
        {
            foreach (var (instrument, part) in phrase)
            {
                if (Instruments.TryGetValue(instrument, out var player))
                {
                    Perform(wave, note with { At = begin }, player, [.. WordsOf(part)], step);
                }
            }

            begin += StepsOf(phrase) * step;
        }
    }

    protected override void Fill(Span<float> samples, float length, float pitch, Random random)
    {
    }

    private static IEnumerable<string> WordsOf(string part) =>
        part.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Where(word => word != "|");

    private static int StepsOf(Dictionary<string, string> phrase) => phrase.Values.Select(part => WordsOf(part).Count()).DefaultIfEmpty().Max();

    /// <summary>"F#3" in vibrations a second; 0 for what is no note.</summary>
    private static float PitchOf(string name)
    {
        var place = name.Length == 0 ? -1 : "C D EF G A B".IndexOf(name[0], StringComparison.Ordinal);
        var isSharp = name.Length > 1 && name[1] == '#';
        var isFlat = name.Length > 1 && name[1] == 'b';
        if (place < 0 || name[0] == ' ' || !int.TryParse(name.AsSpan(isSharp || isFlat ? 2 : 1), CultureInfo.InvariantCulture, out var octave))
        {
            return 0;
        }

        var halfTones = place + (isSharp ? 1 : 0) - (isFlat ? 1 : 0) + ((octave - 4) * 12) - 9;
        return Concert * MathF.Pow(2, halfTones / 12f);
    }

    private void Perform(Wave wave, Note note, SoundLayer player, string[] words, float step)
    {
        var random = note.Random;
        for (var index = 0; index < words.Length; index++)
        {
            if (words[index] is "." or "-")
            {
                continue;
            }

            var end = index + 1;
            while (end < words.Length && words[end] == ".")
            {
                end++;
            }

            var strum = 0f;
            foreach (var name in words[index].Split('+'))
            {
                // Strings ring on by themselves; what is blown or bowed lasts as long as it is written.
                player.Render(wave, note with
                {
                    At = Math.Max(0, note.At + (index * step) + strum + (((random.NextSingle() * 2) - 1) * Freedom)),
                    Pitch = PitchOf(name),
                    Level = note.Level * (0.86f + (0.14f * random.NextSingle())) * (index % 4 == 0 ? 1 : 0.9f),
                    Seconds = player.Length.Most > 0 ? 0 : (end - index) * step * 1.05f,
                });
                strum += 0.018f;
            }
        }
    }
}
