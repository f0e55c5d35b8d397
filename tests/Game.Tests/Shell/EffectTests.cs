/*
 * Tests particle effects, the sounds and effects called for by animation clips, the volumes of the
 * sound groups, and the handles that name sounds and their parameters. The effect tests visit a
 * real stable and read the result through Playing, which tells effects apart by the X coordinate
 * of the point they keep to. Clip calls are raised by hand with ClipCalls, without playing an
 * animation, except for the horse's own treat at the end of the clip test.
 */
namespace Bramblemane.Game.Tests;

public class EffectTests
{
    [Fact]
    public void Frequent_effects_take_turns_and_outlive_the_point_they_keep_to()
    {
        using var run = PlaceTests.Visit("Stable at Lastgate");
        var particles = Core.Get<ParticlesManager>()!;
        var crumbs = Assets.Get<ParticleEvent>("Crumbs of a treat");
        // Nothing has been played yet, so there is nothing to stop.
        Assert.False(particles.TryStopFromPool(crumbs));
        // The points lie at X from 1 to 4, so an effect's X tells which point it belongs to.
        var mouths = Enumerable.Range(1, 4).Select(number => Stage.Add($"at: [{number}, 0, 0]")).ToArray();
        foreach (var mouth in mouths)
        {
            Assert.True(particles.TryPlayFromPool(crumbs, mouth.Transform));
            run.Step(6);
        }

        mouths[1].Transform.Position = new Vector3(7, 0, 0);
        mouths[2].Destroy();
        run.Step(2);
        // Three effects serve four calls: the fourth takes over the one that played at 1. The one
        // at 2 has followed its point to 7, and the one at 3 stays there though its point is
        // destroyed.
        Assert.Equal([4, 7, 3], Playing("CrumbsEffect"));

        run.StepUntil(() => Playing("CrumbsEffect").Length == 0, 3, "an end of the crumbs");
        Assert.All(Enumerable.Range(0, 3), _ => particles.TryPlayFromPool(crumbs, mouths[0].Transform));
        Assert.Equal([1, 1, 1], Playing("CrumbsEffect"));
        // One call stops the three that are playing, not just the latest.
        Assert.True(particles.TryStopFromPool(crumbs));
        Assert.Empty(Playing("CrumbsEffect"));

        Assert.False(particles.TryPlayFromPool(Assets.Get<ParticleEvent>("Hearts of friends"), mouths[0].Transform), "It has no pool.");
        Assert.Null(particles.PlayOneShot(Assets.Get<ParticleEvent>("Step on wood"), mouths[0].Transform));
        run.ExpectErrors(1);
    }

    [Fact]
    public void Clips_call_for_sounds_and_effects_at_points_of_the_model()
    {
        using var run = PlaceTests.Visit("Stable at Lastgate");
        var model = Stage.Add(
            """
            AnimationEventListener: {audioLookup: Horse sounds, events: [{particleEvent: Crumbs of a treat, audioEvent: Munching, transform: mouth}]},
            children: {mouth: {at: [5, 0, 0]}, bell: {AudioLookupPlayer: {lookups: [Sounds of work, Horse sounds]}}}
            """);
        // The argument of PlayEvent is an index into the events list, and entry 0 brings both a
        // sound and crumbs at the mouth.
        Assert.Equal(1, SoundsOf(model, "PlayEvent", "0"));
        // PlayParticle makes no sound, but its crumbs also appear at the mouth, hence the two at X
        // 5.
        Assert.Equal(0, SoundsOf(model, "PlayParticle", "Crumbs of a treat"));
        Assert.Equal([5, 5], Playing("CrumbsEffect"));
        // Calling is found in the listener's lookup, Horse sounds, and Hammer blow isn't, so it
        // starts nothing.
        Assert.Equal((1, 0), (SoundsOf(model, "PlayAudio", "Calling"), SoundsOf(model, "PlayAudio", "Hammer blow")));
        // Horse sounds is the second of the bell's lookups, so the search has to go beyond the
        // first.
        Assert.Equal(1, SoundsOf(model.Transform.Find("bell")!.SceneObject, "AudioEvent", "Calling"));

        // A single effect is the first to be stopped, whatever the clip names.
        ClipCalls.Raise(model, "PlayParticle", "Hearts of friends");
        ClipCalls.Raise(model, "StopParticle", "Crumbs of a treat");
        run.Step();
        // The hearts are gone although the crumbs were named, and both crumbs play on.
        Assert.Equal((null, 2), (model.Transform.Find("HeartsEffect"), Playing("CrumbsEffect").Length));

        // One that is over stands in nobody's way.
        ClipCalls.Raise(model, "PlayParticle", "Hearts of friends");
        run.StepUntil(() => model.Transform.Find("HeartsEffect") is null, 4, "an end of the hearts");
        ClipCalls.Raise(model, "PlayEvent", "0");
        // With the hearts over, the same call now reaches the crumbs and stops those that are
        // playing.
        ClipCalls.Raise(model, "StopParticle", "Crumbs of a treat");
        Assert.Empty(Playing("CrumbsEffect"));

        // The list has a single entry, so index 1 names nothing, and Hearts of friends served
        // above as an effect, not as a sound.
        ClipCalls.Raise(model, "PlayEvent", "1");
        ClipCalls.Raise(model, "PlayAudio", "Hearts of friends");
        run.ExpectErrors(2);

        const int Treat = 7;
        // No crumbs are left at this point, so the one awaited below must come from the horse's
        // action.
        GameLevel.Instance!.ActiveHorse!.Get<ActionAnims>()!.PlayOneShot(Treat);
        run.StepUntil(() => Playing("CrumbsEffect").Length == 1, 2, "crumbs under the horse's mouth");

        static int SoundsOf(SceneObject target, string operation, string argument)
        {
            // No step of the run lies between the two counts, so the difference is what the call
            // itself started.
            var before = Sounds.PlayingCount;
            ClipCalls.Raise(target, operation, argument);
            return Sounds.PlayingCount - before;
        }
    }

    [Fact]
    public void Steps_raise_no_dust_from_the_next_area_on_when_that_is_asked_for()
    {
        using var run = PlaceTests.Visit("Stable at Lastgate");
        var (first, dust) = (Core.Get<ParticlesManager>()!, Assets.Get<ParticleEvent>("Step on path"));
        Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterBool>("Steps raise no dust"), true);
        // The value is already set, yet the manager of the present area still raises dust; it
        // takes effect with the manager of the next.
        Assert.True(first.TryPlayFootstep(dust, Vector3.Zero));

        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Wornstone"));
        // Waiting for the old manager to go makes sure that the valid level is the new one, and
        // that Core.Get below returns another manager than first.
        run.StepUntil(() => !first.IsAlive() && GameLevel.IsValid, 60).Step(5);
        Assert.False(Core.Get<ParticlesManager>()!.TryPlayFootstep(dust, Vector3.Zero));
    }

    [Fact]
    public void Nothing_is_heard_before_the_volumes_are_known_and_a_change_is_kept_only_when_applied()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Stable at Lastgate" });
        // The run is caught as soon as Core exists, before the level has loaded, while the groups
        // are still silent.
        run.StepUntil(() => Core.Instance is not null);
        var sound = Core.Get<SoundManager>()!;
        Assert.Equal([0, 0, 0], Heard());

        run.StepUntil(() => GameLevel.IsValid, 60);
        var (music, sounds) = (sound.GetVolume(SoundManager.Channel.Music), sound.GetVolume(SoundManager.Channel.Sounds));
        Assert.Equal([sounds, sounds, music], Heard());

        sound.SetVolume(SoundManager.Channel.Sounds, 0.25f);
        // SetVolume is heard at once, but GetVolume goes on returning the old value until
        // ApplyVolume is called.
        Assert.Equal([0.25f, 0.25f, music], Heard());
        Assert.Equal(sounds, sound.GetVolume(SoundManager.Channel.Sounds));
        sound.ApplyVolume();
        Assert.Equal(0.25f, sound.GetVolume(SoundManager.Channel.Sounds));

        // The volumes come in the order of the enum's values: the first two groups follow Sounds,
        // and the last follows Music.
        static float[] Heard() => [.. Enum.GetValues<SoundGroup>().Select(Sounds.GetVolume)];
    }

    [Fact]
    public void Handles_name_the_parameters_of_sounds_and_keep_a_playing_sound_for_others()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "Managers" });
        var handles = AssetIndex.Parse(("handles.yaml", """
            music: {is: SoundInstanceHandle}
            night: {is: SoundParameterHandle, parameterName: Night}
            night of the meadow: {is: SoundLocalParameterHandle, eventHandle: {eventName: "event:/Music/Meadow"}, parameterName: Night}
            nameless: {is: SoundParameterHandle}
            soundless: {is: SoundLocalParameterHandle, parameterName: Night}
            """));
        // Faults from parsing and from the rules are joined and sorted by name; nameless lacks its
        // parameter and soundless its event, while an instance handle needs neither.
        Assert.Equal(["nameless", "soundless"], handles.Problems.Concat(handles.CheckRules()).Select(problem => problem.Entry).Order());

        var (own, shared) = (Find<SoundLocalParameterHandle>("night of the meadow"), Find<SoundParameterHandle>("night"));
        var music = Find<SoundInstanceHandle>("music").Instance = Sounds.Create(own.EventHandle.EventName)!;
        music.Start();
        // The value is set on this one sound, so the shared parameter of the same name stays at 0.
        music.SetParameter(own.ParameterName, 1);
        Assert.Equal((true, 1, 0), (music.IsPlaying, music.GetParameter(Sounds.Night), Sounds.GetParameter(shared.ParameterName)));

        // The sound is stopped through the handle, looked up anew, which shows that the handle
        // keeps the very instance that was started.
        Find<SoundInstanceHandle>("music").Instance!.Stop(fadeOut: false);
        Assert.False(music.IsPlaying);

        T Find<T>(string name) where T : DataAsset => (T)handles.Find(name, typeof(T))[0];
    }

    /// <summary>
    /// Effects that are present but not playing are left out, and the order is that in which the
    /// scene lists them, not the order of their starts.
    /// </summary>
    private static float[] Playing(string name) =>
    [
        .. SceneLoader.FindAll<ParticleSystemWrapper>()
            .Where(effect => effect.IsPlaying && effect.SceneObject.Name == name)
            .Select(effect => effect.Transform.Position.X),
    ];
}
