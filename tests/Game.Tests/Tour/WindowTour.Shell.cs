/*
 * Plays the chapters around the game itself: main menu, settings, gates, the welcome and riding
 * with friends. MainMenu goes first because the run starts in that scene, and FirstMenu brings the
 * run into Wetfoot Meadow, where the next chapters go on. Friends comes much later and puts a
 * second guest on the run's own server, so that there is somebody to add and join.
 */
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Game.Tests;

/// <summary>Everything before and beside play.</summary>
internal sealed partial class WindowTour
{
    private void MainMenu()
    {
        LegalAge.SetDateOfBirth(1990, 1, 1);
        Do(_run.WaitFor<NewsWindow>()).Leave("news").Look("main menu").Tap(MENU_LEAVE).Leave("leaving");
        Open("Allow letters").Leave("allow letters");
        var letters = Core.Get<PushNotificationManager>()!;
        // Gives no sheet. The title and body are passed as names of keys, not as finished text,
        // and an exception here would be noted by Play.
        letters.ScheduleNotification(letters.GetAllChannels[0], 0, nameof(LETTERS_GEMS_TITLE), nameof(LETTERS_GEMS_BODY), Clock.LocalNow);
        Open<NewVersionAvailableWindow>("New version", window => window.Setup(forceUpdate: false)).Leave("new version");
        Open<NewVersionAvailableWindow>("New version", window => window.Setup(forceUpdate: true)).Leave("version too old");
        Open("Other game").Leave("other game");
    }

    private void Settings()
    {
        Tap(HUD_SETTINGS).Look("settings");
        foreach (var button in (string[])["language", "letters", "faq", "privacy", "terms", "data", "credits"])
        {
            // Back returns to the settings, where the next button has to be found.
            Tap(button).Look($"settings, {button}").Back();
        }

        Tap(SETTINGS_FEEDBACK).Tap(REPORT_SEND).Leave("write to us");
    }

    private void Gates()
    {
        Open("Age gate").Leave("age gate");
        Open("Age keypad").Tap("1").Tap("9").Leave("age keypad");
        Open("Age survey").Tap(SURVEY_CHILD).Leave("age survey");
        Open("Offline").Leave("offline");
        Open("LoadingSpinnerWindow").Leave("waiting", steps: 90);
    }

    private void FirstMenu()
    {
        Enter("First Menu").Leave("welcome gift").Tap(MENU_PLAY).Look("before you go").Tap(MENU_INFO_GO_ON);
        // Pictured with no further steps, since loading could be over after them.
        Do(_run.StepUntil(() => Atlas.Travel.IsLoading, what: "the loading screen")).Look("loading", steps: 0);
        _run.WaitForArea("Wetfoot Meadow").Do(StoryVerbs.ReadThrough());
    }

    private void Friends()
    {
        using var friend = new RoomGuest(_run.Server.Url, "Bo");
        friend.Ask<object>(new Protocol.Request.UpdateDisplayName("3 4 5"));
        Tap(HUD_MENU).Tap(HUD_SETTINGS).Look("settings tab").Tap(FRIENDS_TAB).Look("no friends");
        Tap(FRIENDS_HOW).Look("riding together").Back().Tap(FRIENDS_YOUR_CODE).Look("own code");
        // Reads the code off the screen, so the window with the player's own code must still be
        // open.
        friend.Ask<object>(new Protocol.Request.AddFriend(Verbs.ReadLabel("code")));
        // The friend's room has to exist before the player adds the friend, as it is pictured and
        // joined right after.
        friend.Create();
        Back().Tap(FRIENDS_ADD).Do(_run.Do(Verbs.Type(friend.Code))).Look("adding a friend").Tap("done").Look("friend added");
        Tap(APP_OK).Look("a friend's room").Tap(ROOM_JOIN).Look("in a room").Tap(ROOM_LEAVE).Tap(ROOM_CREATE).Look("room opened");
        Tap(ROOM_YAY).Look("own room").Tap(ROOM_LEAVE).CloseAll();
    }
}
