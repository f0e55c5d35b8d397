/*
 * Checks what the screen shows because of wild animals: the pointer to one out of view, the emote
 * buttons, the marks over horses at a gate, and the boost window. Tests that need an empty meadow
 * start with Enter, which removes the other wild animals, so that the one from Meet decides the
 * outcome. They then step the run and read the result from active scene objects or from the place
 * of a localized text, which is null while it is not shown.
 */
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Wilderness;

namespace Bramblemane.Game.Tests;

public class WildHudTests
{
    /// <summary>
    /// Only the first case earns a pointer: about 26 away and well to the side. At 20 straight
    /// ahead the animal is in view, at -20 it is behind the player, and at 55 to the right it is
    /// too far.
    /// </summary>
    [Theory]
    [InlineData(25, 8, "alpaca")]
    [InlineData(0, 20, null)]
    [InlineData(0, -20, null)]
    [InlineData(55, 8, null)]
    public void An_animal_gets_a_pointer_when_it_is_near_ahead_and_out_of_view(float right, float ahead, string? icon)
    {
        using var run = Enter();
        var animal = (Horse)Meet("Hum Alpaca");
        animal.Mover.TeleportTo(Beside(right, ahead), out _);
        // Meet has put the animal 8 ahead, so it is moved first and announced afterwards;
        // listeners then find it at the place under test.
        EventManager<Animal.SpawnedEvent>.Invoke(new(animal));
        var pointer = SceneLoader.FindAll<WhereIndicators>().Single().Transform.Children[0];
        string? Shown() => pointer.SceneObject.IsActive ? pointer.Children[^1].SceneObject.Get<Image>()!.Sprite!.Name : null;
        run.Step(30).Picture($"pointer {right} {ahead}");
        Assert.Equal(icon, Shown());

        animal.SceneObject.Destroy();
        run.Step(2);
        Assert.Null(Shown());
    }

    [Fact]
    public void The_emote_buttons_make_way_for_an_animal_and_a_stranger_smiles_back()
    {
        using var run = Enter();
        (bool, bool) Shown() => (IsShown(LocalizationEnum.HUD_EMOJIS), IsShown(LocalizationEnum.HUD_EMOTES));
        var horse = Meet("Lull Cob");
        run.Step(60);
        Assert.Equal((false, false), Shown());

        horse.SceneObject.Destroy();
        run.Step(60);
        Assert.Equal((true, true), Shown());

        var (near, far) = (Stranger(3), Stranger(7));
        // One smile need not be answered, so up to five are sent, 120 steps apart, until the near
        // stranger shows an emitter. The far one, at 7, hears the same smiles and must stay
        // without.
        for (var smile = 0; smile < 5 && near.GetInChildren<EmojiEmitter>() is null; smile++)
        {
            EventManager<Player.EmojiEvent>.Invoke(new(EmojiType.Smily));
            run.Step(120);
        }

        Assert.Equal((true, false), (near.GetInChildren<EmojiEmitter>() is not null, far.GetInChildren<EmojiEmitter>() is not null));
        Rider.Horse.Mount(OwnHorse);
        run.Step(60);
        Assert.Equal((true, false), Shown());

        SceneObject Stranger(float ahead)
        {
            var stranger = Assets.Get<Template>("Passer-by").Instantiate(Beside(0, ahead), Quaternion.Identity);
            run.Step(2);
            return stranger;
        }
    }

    [Fact]
    public void What_a_gate_asks_is_not_shown_over_a_horse_that_was_left_before_it_nor_a_rune_while_its_horse_is_befriended()
    {
        using var run = Begin();
        var gate = SceneLoader.FindAll<HorseChallenge>(inactiveToo: true).First();
        Herd.SetActive(Own(NewHorse(breed: "Nightjar")).Entry!);
        MountIfAllowed(run.Step(30));
        var wild = Meet("Hum Alpaca");
        run.Step(2);
        var (mark, rune) = (MarkOf(OwnHorse.SceneObject), MarkOf(wild.SceneObject));
        EventManager<Player.PlayerInSkillGateToggleEvent>.Invoke(new(gate, InSkillGate: true));
        Assert.Equal((true, true), (mark.ActiveSelf, rune.ActiveSelf));
        // The rider leaves the horse while the gate is still on, so the closing event arrives when
        // nobody is mounted and must clear the mark all the same. The befriended animal must have
        // lost its rune too.
        Rider.Horse.Dismount();
        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: true, wild));
        EventManager<Player.PlayerInSkillGateToggleEvent>.Invoke(new(gate, InSkillGate: false));
        Assert.Equal((false, false), (mark.ActiveSelf, rune.ActiveSelf));

        static SceneObject MarkOf(SceneObject horse) => horse.GetInChildren<AnimalSkillIndicator>()!.Transform.Find("mark")!.SceneObject;
    }

    [Fact]
    public void The_boost_window_names_only_what_counts_more()
    {
        using var run = Enter();
        var window = Screens.OpenWindow<BoostInfoWindow>(Assets.Get<WindowHandle>("BoostInfoWindow"));
        run.Step(30).Picture("boost");
        // Exactly one multiplier may be listed: any further label starting with x, such as an x1
        // for something that counts as usual, would fail the comparison.
        Assert.Equal(["x1.5"], window.SceneObject.GetAllInChildren<Label>().Select(label => label.Text).Where(text => text.StartsWith('x')));
    }

    private static bool IsShown(LocalizationEnum key) => Widget.FindPlace(new LocalizationKey(key).Text) is not null;
}
