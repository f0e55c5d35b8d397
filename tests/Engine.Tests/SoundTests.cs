/*
 * Checks sounds from their description to the mixed samples: playing, fading, placing in space,
 * tuning, looping and damaged files. Begin writes the descriptions to the profile folder, loads
 * them and saves a rendered file for each recording. Tests then move game time with run.Step and
 * pull samples with SoundMixer.Mix, which are separate clocks. Because files are read on another
 * thread, tests that measure a playing sound first call AwaitSound.
 */
namespace Bramblemane.Engine.Tests;

public class SoundTests
{
    /// <summary>
    /// Entries without a type of their own are read as SoundRecording through "every". The music
    /// event picks by Hour: from 0 it plays day, from 12 night, so 18 means night. Its fade of .5
    /// is 30 steps.
    /// </summary>
    private const string Events = """
        every: {is: SoundRecording}
        knock: {variants: 3, layers: [{is: StruckLayer, length: .5}]}
        day: {loop: true, seconds: 2, layers: [{is: NoiseLayer, steady: true}]}
        night: {extends: day}
        knocking: {is: SoundEvent, path: event:/Knock, plays: knock, near: 2, far: 20}
        music: {is: SoundEvent, path: event:/Music, group: Music, by: Hour, choices: {0: day, 12: night}, fade: .5}
        """;

    [Fact]
    public void Sounds_play_to_their_end_without_loudspeakers()
    {
        using var run = Begin();
        Assert.Null(Sounds.Create("event:/Nothing"));
        Sounds.PlayOnce("event:/Nothing");

        var instance = Sounds.Create("event:/Knock")!;
        Assert.Equal((true, false), (instance.IsValid, instance.IsPlaying));
        instance.Start();
        // Release during play does not cut the sound off: the instance stays valid until the
        // half-second knock is over, past 29 steps but gone by 32.
        instance.Release();
        run.Step(29);
        Assert.True(instance.IsValid);
        run.Step(3);
        Assert.Equal((false, false, 0), (instance.IsValid, instance.IsPlaying, Sounds.PlayingCount));
    }

    [Fact]
    public void Endless_sounds_change_with_their_parameter_and_fade_out()
    {
        using var run = Begin();
        var music = Sounds.Create("event:/Music")!;
        music.Start();
        // One second takes the music well past its half-second fade, so that it is measured at
        // full strength.
        run.Step(60);
        AwaitSound();
        Assert.Equal(1, Loudness(run), 0.15f);

        Sounds.SetVolume(SoundGroup.Music, 0.25f);
        Assert.Equal(0.25f, Loudness(run), 0.05f);
        Sounds.SetVolume(SoundGroup.Music, 1);
        Sounds.SetParameter("Hour", 18);
        // A quarter of a second is about halfway through the change from day to night, so the
        // range is wide: the two may partly cancel or add up, but no gap may open.
        run.Step(15);
        Assert.InRange(Loudness(run), 0.4f, 1.1f);
        run.Step(30);
        music.Stop();
        // The fade lasts 30 steps: after 15 the music still counts as playing, after 31 it does
        // not.
        run.Step(15);
        Assert.True(music.IsPlaying);
        run.Step(16);
        Assert.False(music.IsPlaying);
        music.Start();
        music.Stop(fadeOut: false);
        Assert.False(music.IsPlaying);
    }

    [Fact]
    public void Music_that_still_fades_out_goes_on_when_the_next_place_starts_it()
    {
        using var run = Begin();
        var (here, there) = (Sounds.Create("event:/Music")!, Sounds.Create("event:/Music")!);
        here.Start();
        run.Step(60);
        here.Stop();
        // Five steps leave the 30-step fade unfinished, so the second instance takes over the
        // sound that is still heard and the count stays at one.
        run.Step(5);
        there.Start();
        run.Step();
        Assert.Equal((false, true, 1), (here.IsPlaying, there.IsPlaying, Sounds.PlayingCount));
    }

    [Fact]
    public void A_sound_comes_from_where_it_is()
    {
        using var run = Begin();
        SceneObject.Create("camera").Add<Camera>();
        var stream = Sounds.Create("event:/Music")!;
        stream.Position = new Vector3(4, 0, 0);
        stream.Start();
        // Forty steps outlast the fade-in, so later differences in loudness come from the position
        // alone.
        run.Step(40);
        AwaitSound();
        var (left, right) = Hear(run);
        Assert.True(right > left * 2, $"{left} {right}");

        stream.Position = new Vector3(0, 0, 4);
        var near = Hear(run);
        Assert.Equal(near.Left, near.Right, near.Left * 0.2f);
        // Twice the distance should give about half the loudness, hence the range around 0.5; at
        // 45 the sound must be exactly silent.
        stream.Position = new Vector3(0, 0, 8);
        Assert.InRange(Hear(run).Left, near.Left * 0.35f, near.Left * 0.6f);
        stream.Position = new Vector3(0, 0, 45);
        Assert.Equal(0, Hear(run).Left);
    }

    [Theory]
    [InlineData("G2", 97.999f)]
    [InlineData("A4", 440)]
    [InlineData("F#5", 739.989f)]
    public void Strings_are_in_tune(string note, float expected)
    {
        var score = new ScoreLayer { Order = "one", Instruments = { ["string"] = new PluckLayer { Pitch = 1, Length = 1 } }, Phrases = { ["one"] = new() { ["string"] = $"{note} ." } } };
        var wave = new SoundRecording { Layers = [score], Seconds = 1 }.Render(0);

        // The wave is most like itself after whole rounds of its vibration; twenty of them measure it to a thousandth.
        const int Rounds = 20;
        var guess = Wave.Rate * Rounds / expected;
        // Tries shifts from 1.5 percent below the guess to 1.5 percent above it, wider than the
        // 0.3 percent allowed below, so a string out of tune is found where it is and fails.
        var best = Enumerable.Range((int)(guess * 0.985f), (int)(guess * 0.03f) + 2).MaxBy(shift => Likeness(wave.Left, shift));
        Assert.Equal(expected, Wave.Rate * Rounds / (float)best, expected * 0.003f);
    }

    [Fact]
    public void A_loop_has_no_seam()
    {
        using var run = Begin();
        var wave = Assets.Get<SoundRecording>("day").Render(0);
        Assert.Equal(2 * Wave.Rate, wave.Length);
        // Two seconds make ten pieces of a fifth of a second. A loop that faded at either end
        // would show as a first or last piece quieter than the average.
        var pieces = wave.Left.Chunk(Wave.Rate / 5).Select(piece => MathF.Sqrt(piece.Average(sample => sample * sample))).ToArray();
        Assert.All(pieces, loudness => Assert.Equal(pieces.Average(), loudness, pieces.Average() * 0.15f));
    }

    [Theory]
    [InlineData("event:/Knock", "knock", 0, 1, 0.01f)]
    [InlineData("event:/Music", "day", 60, 3, 0.15f)]
    public void What_is_heard_is_what_was_made_and_a_loop_goes_on_over_its_end(string path, string recording, int steps, int rounds, float mostNoise)
    {
        using var run = Begin();
        Sounds.Create(path)!.Start();
        run.Step(steps);
        // Turns the steps into samples, multiplying first so that integer division loses nothing,
        // and adds what AwaitSound mixed. Silence mixed while the file was being read counts too,
        // as the sound's place moves on meanwhile.
        var place = (steps * Wave.Rate / Clock.StepsPerSecond) + AwaitSound();
        var made = Assets.Get<SoundRecording>(recording);
        // Two floats a sample, one for each ear, and just enough of them to end where the last
        // round ends: for the music three rounds less the part already passed.
        var output = new float[2 * ((rounds * made.Render(0).Length) - place)];
        SoundMixer.Mix(output);

        var heard = output.Where((_, index) => index % 2 == 0).ToArray();
        // The knock has three variants and the test does not know which was played, so the closest
        // one counts.
        var noise = Enumerable.Range(0, made.Variants).Min(variant => NoiseAgainst(made.Render(variant).Left));
        Assert.InRange(noise, 0, Strength(heard) * mostNoise);

        // Strength of the difference between heard and rendered samples. The remainder takes the
        // index back to the start of the recording when a loop passes its end.
        float NoiseAgainst(float[] samples) => Strength(heard.Select((sample, index) => sample - samples[(place + index) % samples.Length]));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("nonsense")]
    public void A_missing_or_damaged_file_is_told_once_and_silences_no_other(string? text)
    {
        using var run = Begin().ExpectErrors(1);
        var file = FileOf(Assets.Get<SoundRecording>("night"));
        File.Delete(file);
        // With null the file stays missing; otherwise it is there but empty or unreadable as a
        // sound.
        if (text is not null)
        {
            File.WriteAllText(file, text);
        }

        Sounds.SetParameter("Hour", 18);
        Sounds.Create("event:/Music")!.Start();
        run.Step();
        // The reading thread reports the error some time later, so the mixer is kept asking until
        // it arrives.
        run.StepUntil(() => { SoundMixer.Mix(new float[2 * Wave.Rate]); return run.Errors.Count > 0; });
        // Back to day, whose file is whole: it must reach full strength although night failed, and
        // ExpectErrors(1) holds the run to a single report.
        Sounds.SetParameter("Hour", 0);
        run.Step(60);
        AwaitSound();
        Assert.Equal(1, Loudness(run), 0.15f);
    }

    [Theory]
    [InlineData("knock")]
    [InlineData("day")]
    public void A_sound_that_finds_no_room_on_the_disk_is_not_taken_for_written(string name)
    {
        using var run = Begin();
        var recording = Assets.Get<SoundRecording>(name);
        // A folder name with letters beyond ASCII must not change what is written.
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(Profile.Folder, "Žofie 日本")).FullName, recording.FileName);
        recording.Save(file);
        Assert.Equal(File.ReadAllBytes(FileOf(recording)), File.ReadAllBytes(file));

        File.Delete(file);
        // On Linux /dev/full refuses each write as if the disk were full. The link needs the name
        // to be free, hence the delete before it.
        File.CreateSymbolicLink(file, "/dev/full");
        Assert.Throws<IOException>(() => recording.Save(file));
    }

    /// <summary>
    /// Sums the products of the wave with itself moved by shift; the sum peaks where the shift is a
    /// whole number of vibrations. It stops early if the moved index would pass the end.
    /// </summary>
    private static double Likeness(float[] samples, int shift)
    {
        var sum = 0.0;
        for (var index = 4000; index < 24000 && index + shift < samples.Length; index++)
        {
            sum += samples[index] * samples[index + shift];
        }

        return sum;
    }

    private static float Loudness(GameRun run) => Hear(run).Left;

    /// <summary>How loud it is in either ear, against the recording at full strength.</summary>
    private static (float Left, float Right) Hear(GameRun run)
    {
        // The step hands new positions and volumes to the mixer. The first buffer is thrown away,
        // so a change still under way in it does not blur the measured second one.
        run.Step();
        var output = new float[8820];
        SoundMixer.Mix(output);
        Array.Clear(output);
        SoundMixer.Mix(output);
        // Divides by the strength of day as rendered, so 1 means unchanged. This suits night as
        // well, which extends day without changes.
        var whole = Strength(Assets.Get<SoundRecording>("day").Render(0).Left);
        return (Strength(output.Where((_, index) => index % 2 == 0)) / whole, Strength(output.Where((_, index) => index % 2 == 1)) / whole);
    }

    /// <summary>Files are read on a thread of their own. Answers how many samples passed.</summary>
    private static int AwaitSound()
    {
        var output = new float[64];
        var tries = 0;
        // The fresh buffer is silent, so at least one mix takes place. Each mixes 32 samples an
        // ear, and the one that first sounds is counted. After 4000 tries, some twenty seconds, it
        // gives up without failing, and the caller's assertion has to notice.
        for (; tries < 4000 && output.All(sample => sample == 0); tries++)
        {
            SoundMixer.Mix(output);
            Thread.Sleep(5);
        }

        return tries * output.Length / 2;
    }

    /// <summary>
    /// Root of the mean square; an empty sequence makes Average throw.
    /// </summary>
    private static float Strength(IEnumerable<float> samples) => MathF.Sqrt(samples.Average(sample => sample * sample));

    private static string FileOf(SoundRecording recording) => Path.Combine(Profile.Folder, "sounds", recording.FileName);

    private static GameRun Begin()
    {
        var run = GameRun.OfEmptyScene();
        var folder = Directory.CreateDirectory(Path.Combine(Profile.Folder, "sounds")).FullName;
        File.WriteAllText(Path.Combine(folder, "sounds.yaml"), Events);
        Assets.Load(Profile.Folder);
        // Comes after Load, which makes the recordings known; playback then reads the files saved
        // here.
        foreach (var recording in Assets.AllOf<SoundRecording>())
        {
            recording.Save(FileOf(recording));
        }

        return run;
    }
}
