/*
 * Runs the game's real windows, HUD and menu and checks them by what the scene holds after taps,
 * key presses and steps. Tests of the world go through Start, which loads the "Screens" scene,
 * waits for its area and lets 60 steps pass; the galleries of dialogs and widgets load scenes of
 * their own. Many tests tap elements by state name or localized text and compare cameras, HUD
 * visibility or positions before and after. LookAt takes a picture and fails when an active label
 * has outgrown its rectangle, so layouts are checked in the languages that were set beforehand.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The real dialogs, HUD and menu, in each language.</summary>
public sealed class ScreenTests
{
    /// <summary>
    /// Arabic comes last, so code after a loop over these languages still runs in Arabic, as the
    /// picture name "ar hud riding" relies on.
    /// </summary>
    private static readonly string[] Languages = ["en", "de", "ar"];

    /// <summary>
    /// Looked up on every access, because each test starts a run of its own and a kept reference
    /// would outlive it.
    /// </summary>
    private static UIManager Manager => Core.Get<UIManager>()!;

    private static HUD Hud => Manager.GetHUD(Assets.Get<HUDHandle>("MainHUD"))!;

    [Fact]
    public void Every_dialog_has_room_for_its_words()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery windows" }).Step(5);
        string[] dialogs =
        [
            "confirmation", "question", "notice", "new item", "special item", "spinner", "item details", "horse portrait",
            "horse naming", "person naming", "name confirmation", "survey", "widgets", "cells", "clothes",
        ];
        foreach (var language in Languages)
        {
            // The language is set before the dialogs load, so each of them is opened with it
            // already in force.
            Core.Get<LocalizationManager>()!.ChangeLanguage(language);
            foreach (var dialog in dialogs)
            {
                SceneLoader.Load($"gallery {dialog}");
                LookAt(run.Step(60), $"{language} {dialog}");
            }
        }
    }

    [Fact]
    public void The_world_HUD_shows_the_buttons_of_each_state()
    {
        using var run = Start();
        (string State, string Buttons)[] states =
        [
            ("Empty", ""), ("OnlyRidingbuttons", "interact whistle"), ("OnlyRidingButtonsHamburger", "menu interact whistle"),
            ("BefriendHorse", "breed"), ("BefriendHorseNoBreed", ""), ("OnlyHorseDex", "collection book herd"), ("OnlyMap", "level map travel"),
            ("OnlyMapAndHamburger", "menu level map travel"), ("OnlySettings", "settings"), ("Main", "menu interact whistle"),
        ];
        foreach (var language in Languages)
        {
            Core.Get<LocalizationManager>()!.ChangeLanguage(language);
            foreach (var (state, buttons) in states)
            {
                LookAt(run.Tap(state).Step(40), $"{language} hud {state}");
                // The pick-up list is left out of the comparison. The query is lazy and runs at
                // the assertion below, so no step may come between the two.
                var shown = Hud.SceneObject.GetAllInChildren<HUDComponent>()
                    .Where(element => element is not PickedUpItemList && element.VisualComponent!.IsActive)
                    .Select(element => element.Transform.Parent!.SceneObject.Name);

                // The main state has room for everybody's elements; the others show these and no more.
                Assert.Equal(buttons, string.Join(' ', state == "Main" ? shown.Intersect(buttons.Split(' ')) : shown));
            }

            LookAt(run.Tap("Flash").Tap("Bubble").Step(30), $"{language} hud news");
            Assert.NotNull(Hud.SceneObject.GetInChildren<HUDNotification>());
            Assert.Equal(1, Hud.SceneObject.GetInChildren<HUDInteractButton>()!.Get<CanvasGroup>()!.Alpha);
        }

        // Riding swaps two buttons: the one for dismounting appears and the whistle goes.
        GameLevel.Instance!.Player!.Horse.Mount(GameLevel.Instance.ActiveHorse!);
        LookAt(run.Step(120), "ar hud riding");
        Assert.True(Hud.SceneObject.GetInChildren<HUDUnmountHorseButton>()!.Visible);
        Assert.False(Hud.SceneObject.GetInChildren<HUDWhistleHorseButton>()!.Visible);
    }

    [Theory]
    [InlineData(HUD.State.LevelMap, "LevelMapHUD")]
    [InlineData(HUD.State.OverworldMap, "OverworldMapHUD")]
    public void The_HUD_of_a_map_takes_the_place_of_the_world_HUD_until_its_button_closes_the_map(HUD.State state, string name)
    {
        using var run = Start();
        var handle = Assets.Get<HUDHandle>(name);
        foreach (var language in Languages)
        {
            Core.Get<LocalizationManager>()!.ChangeLanguage(language);
            // The state's own name is the text to tap, so the enum values and the labels in the
            // "Screens" scene have to agree.
            run.Tap($"{state}").StepUntil(() => Manager.IsHudOpen(handle));
            LookAt(run.Step(90), $"{language} hud {state}");
            // An open map hides the world HUD and also keeps the screen from counting as free,
            // which is why the way back can be awaited through IsScreenFree.
            Assert.Equal((false, false), (Hud.IsVisible, Manager.IsScreenFree));

            // The first button found under the map's HUD is tapped at its centre, so the check
            // needs no text that changes with the language.
            run.Tap(Manager.GetHUD(handle)!.SceneObject.GetInChildren<Button>()!.Get<Image>()!.Rectangle.WorldRect.Center);
            run.StepUntil(() => Manager.IsScreenFree, 2, "the way back");
            Assert.Equal((true, false), (Hud.IsVisible, Manager.IsHudOpen(handle)));
        }
    }

    [Fact]
    public void The_menu_button_flashes_until_it_is_pressed_whatever_hides_it_meanwhile()
    {
        using var run = Start();
        var ring = Hud.SceneObject.GetInChildren<HUDHamburgerButton>()!.Get<UIStandardButton>()!;
        // Going by the table of states above, Empty and OnlyMap show no menu button. The flash
        // thus begins while the button is hidden, and has to outlast a second hiding before Main
        // brings it back.
        run.Tap("Empty").Tap("Flash").Tap("OnlyMap").Tap("Main").Step(40);
        Assert.True(ring.Flashing);

        // A window opened over the HUD is another way to cover the button; closing it must not end
        // the flash either.
        Manager.OpenWindow(Assets.Get<WindowHandle>("TextAndOkButtonWindow"));
        run.Tap(LocalizationEnum.APP_OK).Step(40);
        Assert.True(ring.Flashing);

        // Only this tap presses the button itself. Escape then closes the menu, so the ring is
        // checked with the HUD in view again.
        run.Tap(LocalizationEnum.HUD_MENU).Press(Key.Escape).Step(40);
        Assert.True(Manager.IsScreenFree);
        Assert.False(ring.Flashing);
    }

    [Fact]
    public void The_menu_stands_before_a_still_of_the_world_and_turns_round_with_the_language()
    {
        using var run = Start();
        // Kept before the menu opens, because Camera.Main is then another camera, one that holds a
        // still, while this one is switched off.
        var world = Camera.Main!;
        LookAt(run.Tap(LocalizationEnum.HUD_MENU).Tap(LocalizationEnum.HUD_SETTINGS).Step(30), "en menu");
        Assert.NotNull(Camera.Main!.Still);
        Assert.False(world.IsActiveAndEnabled);

        var version = SceneLoader.FindAll<UIBuildVersionText>().Single().Get<Label>()!;
        // Tapping the version label puts the build details on the clipboard; only their beginning
        // is compared.
        run.Tap(version.Rectangle.WorldRect.Center).Step(20).Picture("en menu copied");
        Assert.StartsWith($"B: {Core.Version}", Clipboard.Text, StringComparison.Ordinal);

        var close = Manager.GetWindow(Assets.Get<WindowHandle>("Game menu"))!.Transform.Find("window/header/close")!;
        // Arabic mirrors the window, so the button moves to the width less this value: at 900 of
        // 1000 it would go to 100. German has to bring it back to where English had it.
        var place = close.Position.X;
        LookAt(run.Tap(LocalizationEnum.SETTINGS_LANGUAGE).Tap("العربية").Step(20), "ar languages");
        var languages = Manager.GetWindow(Assets.Get<WindowHandle>("Languages"))!.Transform.Find("window/page")!.Children;
        // Each entry is named after its language code, and Single also fails if two entries are
        // ticked.
        Assert.Equal("ar", languages.Single(language => language.Find("tick")!.SceneObject.ActiveSelf).SceneObject.Name);
        LookAt(run.Press(Key.Escape).Step(20), "ar menu");
        Assert.Equal(Display.Width - place, close.Position.X, 0.01f);
        // Here the language changes while the menu is open, so the open window has to turn round
        // within two steps.
        Core.Get<LocalizationManager>()!.ChangeLanguage("de");
        LookAt(run.Step(2), "de menu");
        Assert.Equal(place, close.Position.X, 0.01f);

        run.Press(Key.Escape);
        Assert.Same(world, Camera.Main);
    }

    [Fact]
    public void Clothes_are_shown_on_the_player_and_figures_within_their_frames()
    {
        using var run = Start();
        var world = Camera.Main!;
        run.Tap(LocalizationEnum.ITEM_WAXED_COAT).Step(30).Picture("tried on");
        var preview = SceneLoader.FindAll<RTRawImageRenderer>().Single();
        // The figure is reached through the subject of the preview's camera, since the clothes are
        // to appear on that figure.
        var figure = preview.Camera.Subject!.SceneObject.GetInChildren<PlayerCustomization>()!.Transform;
        Assert.Equal("Waxed coat shape", figure.Find("model/shirt")!.Children.Single().SceneObject.Name);
        Assert.NotEmpty(figure.Find("model/head")!.Children);

        // Who looks at the player looks to the right when pulled there.
        var middle = ((RectTransform)preview.Transform).WorldRect.Center;
        run.Drag(middle, middle + new Vector2(60, 0)).Picture("tried on, turned");
        // If Forward has length 1 and the figure turns about its upright axis, 0.4 to 0.8 means a
        // turn of about 24 to 53 degrees for a drag of 60 pixels.
        Assert.InRange(figure.Forward.X, 0.4f, 0.8f);

        // Hidden, the preview draws nothing.
        var stage = preview.Camera;
        Manager.OpenWindow(Assets.Get<WindowHandle>("Camera layers"));
        run.Step(30).Picture("camera layers");
        Assert.False(stage.IsActiveAndEnabled);
        Assert.Same(world, Camera.Main);
        var layers = Camera.All.Where(camera => camera.Get<UI3DCameraLayer>() is not null).ToArray();
        // The first layer holds a still and is passed over below; the other two are live and must
        // fit their subjects.
        Assert.Equal([true, false, false], layers.Select(camera => camera.Still is not null));
        foreach (var camera in layers[1..])
        {
            var bounds = CameraFraming.FindBounds(camera.Subject!.SceneObject)!.Value;
            var frame = camera.Get<UI3DCameraLayer>()!.ViewPort!.WorldRect;
            // The top and bottom of the subject's bounds may miss the edges of its frame by up to
            // 25 pixels.
            Assert.Equal(frame.YMax, camera.WorldToScreen(bounds.Max).Y, 25f);
            Assert.Equal(frame.YMin, camera.WorldToScreen(bounds.Min).Y, 25f);
        }
    }

    [Fact]
    public void A_preview_in_perspective_fits_each_frame_it_is_moved_to_while_the_world_is_not_drawn()
    {
        using var run = Start();
        var world = Camera.Main!;
        run.Tap("Perspective").Step(30);
        // This window differs from the menu: the world's camera is off here too, but the main
        // camera has no still to show instead.
        Assert.Equal((false, null), (world.IsActiveAndEnabled, Camera.Main!.Still));

        var preview = SceneLoader.FindAll<RTRawImageRenderer>().Single();
        foreach (var name in (string[])["tall", "wide"])
        {
            var frame = ((RectTransform)preview.Transform.Parent!.Find(name)!).WorldRect;
            run.Picture($"perspective {name}");
            Assert.Equal(frame, ((RectTransform)preview.Transform).WorldRect);
            // The camera takes on the shape of the frame, so a frame of 300 by 400 needs an aspect
            // of 0.75. Its position and projection stay as they are for both frames.
            Assert.Equal(frame.Size.X / frame.Size.Y, preview.Camera.Aspect, 0.01f);
            Assert.Equal((false, new Vector3(0, 2.3f, -5.4f)), (preview.Camera.IsOrthographic, preview.Camera.Transform.LocalPosition));
            // Moves the preview on, so the loop meets the frames in the order tall, wide.
            run.Tap("Other frame").Step(2);
        }

        run.Press(Key.Escape);
        Assert.Same(world, Camera.Main);
    }

    [Fact]
    public void Details_show_a_picture_from_the_server_when_it_has_come_unless_they_were_closed_meanwhile()
    {
        // The pictures come from the server, so the connection must stand before a window asks for
        // one.
        using var run = Start().StepUntil(() => Core.Get<BackendManager>()!.IsConnected);
        var handle = Assets.Get<WindowHandle>("ItemAndDescriptionWindow");
        // Opened and closed without a step between, so this window is gone before its picture can
        // be shown. The next one, with the same address, must still start hidden and get its
        // picture.
        Manager.OpenWindow<ItemAndDescriptionWindow>(handle, details => details!.ThumbnailUrl = "news/lastgate.png")!.Close();

        var picture = Manager.OpenWindow<ItemAndDescriptionWindow>(handle, details => details!.ThumbnailUrl = "news/lastgate.png")!
            .Transform.Find("window/page/stage/picture")!.SceneObject;
        Assert.False(picture.IsActive);
        run.StepUntil(() => picture.IsActive, what: "the picture");
        Assert.IsType<TextureSprite>(picture.Get<Image>()!.Sprite);
        run.Press(Key.Escape).Tap("Thumbnail").Step(30).Picture("thumbnail");
    }

    [Fact]
    public void Befriending_clears_the_HUD_and_gives_it_back()
    {
        using var run = Start();
        var horse = GameLevel.Instance!.ActiveHorse!;
        horse.HorseData.Data!.Breed = Assets.Get<HorseBreed>("Lastgate Cob");
        // A state other than Main is chosen, so going back to a fixed state would not pass.
        run.Tap("OnlySettings");
        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: true, Animal: horse));
        // Befriending a horse of this breed leads to the state whose row in the table above is
        // empty. No step is needed, as the state changes while the event is being raised.
        Assert.Equal(HUD.State.BefriendHorseNoBreed, Hud.CurrentState!.State);
        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: false, Animal: horse));
        Assert.Equal(HUD.State.OnlySettings, Hud.CurrentState!.State);
    }

    [Fact]
    public void Rings_show_where_the_world_is_touched_and_how_long_a_horse_was_pressed()
    {
        using var run = Start();
        // Aims one unit above the horse's position, so that the press lands on its body and not at
        // its feet.
        var horse = Camera.Main!.WorldToScreen(GameLevel.Instance!.ActiveHorse!.Transform.Position + Vector3.UnitY);
        // The ring is inactive until a press has lasted a while, hence the search among inactive
        // objects too.
        var pressed = SceneLoader.FindAll<LongPressAnimationHandler>(inactiveToo: true).Single().SceneObject;
        run.Hold(new Vector2(horse.X, horse.Y)).Step(8).Picture("tap ring");
        Assert.Equal(horse.X, SceneLoader.FindAll<TapAnimationHandler>().Single().Transform.Position.X, 0.01f);
        Assert.False(pressed.ActiveSelf);

        // The finger has now been down for 24 steps, and the bar must be part full. It has another
        // 0.3 seconds to fill.
        run.Step(16).Picture("long press ring");
        Assert.InRange(pressed.Transform.Find("bar")!.SceneObject.Get<Image>()!.FillAmount, 0.3f, 0.8f);
        run.StepUntil(() => pressed.ActiveSelf && pressed.Transform.Find("bar")!.SceneObject.Get<Image>()!.FillAmount == 1, mostSeconds: 0.3f, what: "a full ring");
        run.LetGo().Step(8);
        Assert.False(pressed.ActiveSelf);
        // The tap ring outlasts the finger a little, but must be gone after these further steps.
        run.Step(30);
        Assert.Empty(SceneLoader.FindAll<TapAnimationHandler>());
    }

    [Fact]
    public void Coins_fly_to_their_counter()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery widgets" }).Step(30).Tap(LocalizationEnum.WINDOW_BUY).Step(50).Picture("coins fly");
        // ToArray settles which coins are followed; a lazy query would search the scene again when
        // they are compared after landing.
        var coins = SceneLoader.FindAll<Image>().Where(image => image.SceneObject.Name == "Flying coin").ToArray();
        var counter = SceneLoader.FindAll<GalleryWidgets>().Single().Transform.Find("window/header/coins/icon")!;
        Assert.NotEmpty(coins);
        // The screen stays blocked while coins are in flight, so its being free marks the last
        // landing.
        run.StepUntil(() => Manager.IsScreenFree, 2, "the last landing");
        Assert.All(coins, coin => Assert.Equal(0, Vector3.Distance(counter.Position, coin.Transform.Position), 0.1f));
    }

    private static GameRun Start() => GameRun.OfStart(new RunOptions { SceneName = "Screens" })
        .WaitForArea()
        .Step(60);

    internal static void LookAt(GameRun run, string name)
    {
        // The picture is taken first, so there is one to look at even when the assertion below
        // fails.
        run.Picture(name);
        var cramped = SceneLoader.FindAll<Label>().Where(label => label.IsActiveAndEnabled && label.Text.Length > 0).Where(label =>
            label.Layout.Size.X > label.Rectangle.Size.X + 1 || (label.LineCount > 1 && label.Layout.Size.Y > label.Rectangle.Size.Y + 4));
        Assert.False(cramped.Any(), $"{name}: {string.Join("; ", cramped.Select(label => $"{label.SceneObject.Path} has no room for {label.Text}"))}");
    }
}
