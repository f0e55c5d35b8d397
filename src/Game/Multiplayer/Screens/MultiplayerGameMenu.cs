/*
 * Keeps the friends tab in step with the player's situation. Refresh is the centre: OnEnable, room
 * events, closed windows and finished requests all lead to it, and it either draws the members of
 * the room or starts CoFollowFriends, which asks for friends and their rooms again and again. Rows
 * are found by the id that their scene object is named by, so each round updates rows in place,
 * adds missing ones and removes the rest. OnWake has to run before the first Refresh, which needs
 * the names.
 */
namespace Bramblemane.Game;

/// <summary>The friends tab: outside a room the friends and the rooms they are in, inside one its members.</summary>
[OnRectangle]
public sealed class MultiplayerGameMenu : Component
{
    private const string StatusOffline = "";
    private const string StatusLoading = "...";

    /// <summary>
    /// Counted from the end of one round, so the time that the answers take comes on top.
    /// </summary>
    private const float SecondsBetweenQuestions = 3;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private LocalizationManager _texts = null!;

    [Inject]
    private MultiplayerManager _multiplayerManager = null!;

    [Inject]
    private MultiplayerGameManager _multiplayerGameManager = null!;

    [Authored, Required, Opens<AddFriendWindow>]
    private WindowHandle _windowAddFriend = null!;

    [Authored, Required, Opens<YourFriendCodeWindow>]
    private WindowHandle _windowYourCode = null!;

    [Authored, Required, Opens<MultiplayerTutorialWindow>]
    private WindowHandle _tutorialButton = null!;

    [Authored, Required]
    private Template _templateRoom = null!;

    [Authored, Required]
    private Template _templateFriend = null!;

    [Authored, Required]
    private Template _templatePlayer = null!;

    [Authored, Required]
    private SceneObject _btnCreateRoom = null!;

    [Authored, Required]
    private SceneObject _headerRooms = null!;

    [Authored, Required]
    private Transform _listRooms = null!;

    [Authored, Required]
    private SceneObject _headerFriends = null!;

    [Authored, Required]
    private Transform _listFriends = null!;

    [Authored, Required]
    private MultiplayerRow _headerCurrentRoom = null!;

    [Authored, Required]
    private Transform _listPlayers = null!;

    /// <summary>Shown to a player without friends.</summary>
    [Authored, Required]
    private SceneObject _txtTutorial = null!;

    [Authored, Required]
    private SceneObject _txtNoConnection = null!;

    private PlayerNames _names = null!;

    /// <summary>The questions that are asked while friends and their rooms are shown.</summary>
    private Routine? _news;

    /// <summary>The same on every device, made of the parts that surnames are made of.</summary>
    public static string GenerateRoomName(PlayerNames names, string id)
    {
        // Each character is added to one number and multiplied into the other, in turns, wrapping
        // round at 32 bits. For "AB" (65, 66), first goes 0, 65, 4290 and second 0, 0, 66; with 50
        // entries in each list that picks 40 and 16. Being unsigned, the remainders are valid
        // indexes. Different ids can give the same name, so rooms are joined by id. A change to
        // the sum or to the order of the lists changes the names shown.
        uint second = 0, first = 0;
        for (var index = 0; index < id.Length; index++)
        {
            (second, first) = unchecked(index % 2 == 0 ? (second * id[index], first + id[index]) : (second + id[index], first * id[index]));
        }

        return names.LastNames1[(int)(first % names.LastNames1.Count)] + names.LastNames2[(int)(second % names.LastNames2.Count)];
    }

    /// <summary>Shows the room, or asks at once for news of friends. While a larger window hides this page, it waits until it is seen again.</summary>
    public void Refresh()
    {
        // Nothing is lost by returning: OnEnable calls this again.
        if (!IsActiveAndEnabled)
        {
            return;
        }

        var earlier = _news;
        if (_multiplayerManager.Room is { } room)
        {
            _news = null;
            HideFriends();
            ShowRoom(room);
        }
        else
        {
            HideRoom();
            _news = StartRoutine(CoFollowFriends());
        }

        // Only now, so that its connection serves the new questions, too.
        earlier?.Stop();
    }

    /// <summary>
    /// The spinner is up before the request starts, because AfterSpinner runs while the arguments
    /// are evaluated.
    /// </summary>
    public void ButtonCreateRoom() => _multiplayerManager.CreateRoom(AfterSpinner(isCreated =>
    {
        if (!isCreated)
        {
            Inform(_texts.Get(LocalizationEnum.ROOM_FAILED), _texts.Get(LocalizationEnum.ROOM_NO_CONNECTION), LocalizationEnum.APP_OK);
            return;
        }

        var name = GenerateRoomName(_names, _multiplayerManager.Room!.Name);
        Inform(_texts.Get(LocalizationEnum.ROOM_CREATED, name), _texts.Get(LocalizationEnum.ROOM_CREATED_ABOUT, name), LocalizationEnum.ROOM_YAY);
    }));

    /// <summary>
    /// Success needs no message, since AfterSpinner has already refreshed the page to show the
    /// room.
    /// </summary>
    public void OnJoinRoom(string room) => _multiplayerManager.JoinRoom(room, AfterSpinner(hasJoined =>
    {
        if (!hasJoined)
        {
            Inform(_texts.Get(LocalizationEnum.ROOM_FAILED), _texts.Get(LocalizationEnum.ROOM_JOIN_FAILED), LocalizationEnum.APP_OK);
        }
    }));

    /// <summary>
    /// The page is not redrawn here but on LeftRoomEvent.
    /// </summary>
    public void ButtonLeaveRoom() => _multiplayerManager.LeaveRoom();

    public void ButtonAddFriend() => Open(_windowAddFriend);

    public void ButtonYourCode() => Open(_windowYourCode);

    public void ButtonMultiplayerTutorial() => Open(_tutorialButton);

    protected override void OnWake()
    {
        HideFriends();
        _names = PlayerNames.Get();
        // These two changes touch a single row, and a player without one is passed over; whoever
        // comes or goes needs the full Refresh.
        this.Listen<Multiplayer.ChangedColorEvent>(changed => Find(_listPlayers, changed.Player.UserId)?.Color?.Color = changed.Color);
        this.Listen<Multiplayer.PropertiesChangedEvent>(changed => Find(_listPlayers, changed.Player.UserId)?.Name.Text = _names.FullNameFrom(changed.Player.NickName));
        this.Listen<Multiplayer.PlayerEnteredEvent>(_ => Refresh());
        this.Listen<Multiplayer.PlayerLeftEvent>(_ => Refresh());
        this.Listen<Multiplayer.LeftRoomEvent>(_ => Refresh());
    }

    protected override void OnEnable() => Refresh();

    private static bool IsComplete(FriendEntry friend) => friend.Tags.Contains(BackendManager.FriendTagComplete);

    /// <summary>
    /// Only active rows count, so one that RemoveRowsBut has just given up is not found again, even
    /// if it still hangs in the list.
    /// </summary>
    private static MultiplayerRow? Find(Transform list, string id) =>
        list.Children.FirstOrDefault(row => row.SceneObject is { ActiveSelf: true } shown && shown.Name == id)?.SceneObject.Get<MultiplayerRow>();

    private static MultiplayerRow AddRow(Template template, Transform list, string id)
    {
        var row = template.Instantiate(list).Require<MultiplayerRow>();
        row.SceneObject.Name = id;
        row.Status?.Text = StatusLoading;
        return row;
    }

    /// <summary>All other rows stay as they are, so that nothing flickers and no click is lost.</summary>
    private static void RemoveRowsBut(string[] ids, Transform list)
    {
        // Copied to an array first, because destroying rows may change the children that are being
        // walked through.
        foreach (var row in list.Children.Where(row => !ids.Contains(row.SceneObject.Name)).ToArray())
        {
            // Switched off before it is destroyed, as Find tells live rows from removed ones by
            // this alone.
            row.SceneObject.ActiveSelf = false;
            row.SceneObject.Destroy();
        }
    }

    private void HideRoom()
    {
        RemoveRowsBut([], _listPlayers);
        _headerCurrentRoom.SceneObject.ActiveSelf = false;
    }

    private void HideFriends()
    {
        RemoveRowsBut([], _listFriends);
        RemoveRowsBut([], _listRooms);
        Array.ForEach([_txtTutorial, _txtNoConnection, _btnCreateRoom, _headerRooms, _headerFriends], part => part.ActiveSelf = false);
    }

    private void ShowRoom(Room room)
    {
        RemoveRowsBut([.. room.Players.Select(player => player.UserId)], _listPlayers);
        _headerCurrentRoom.SceneObject.ActiveSelf = true;
        _headerCurrentRoom.Name.Text = GenerateRoomName(_names, room.Name);
        foreach (var player in room.Players)
        {
            // A member who already has a row keeps it; name and colour are written anew either
            // way.
            var row = Find(_listPlayers, player.UserId) ?? AddRow(_templatePlayer, _listPlayers, player.UserId);
            row.Name.Text = _names.FullNameFrom(player.NickName);
            row.Color?.Color = _multiplayerGameManager.GetPlayerColor(player);
        }
    }

    /// <summary>Friends come, open rooms and leave them while the player looks on. One connection serves for all questions.</summary>
    private IEnumerator<Wait?> CoFollowFriends()
    {
        // Left before Connect, so there is no Disconnect to match. Without a connection the
        // questions end here, until the next Refresh.
        if (!_backendManager.IsConnected)
        {
            ShowFriends(null);
            yield break;
        }

        _multiplayerManager.Connect();
        try
        {
            while (true)
            {
                // Made afresh each round, so a late answer cannot slip into the next one. The list
                // found starts empty, not null: without complete friends the empty list clears the
                // rooms, while a null answer leaves the rooms shown as they were.
                var (isAnswered, friends, found) = (false, (IReadOnlyList<FriendEntry>?)null, (IReadOnlyList<FriendInfo>?)[]);
                _backendManager.GetFriends((_, answer) => (isAnswered, friends) = (true, answer));
                yield return Wait.Until(() => isAnswered);
                ShowFriends(friends);
                if (friends?.Where(IsComplete).Select(friend => friend.PlayerId).ToArray() is { Length: > 0 } complete)
                {
                    yield return _multiplayerManager.FindFriends(complete, answer => found = answer);
                }

                if (found is not null)
                {
                    ShowRoomsOfFriends(found);
                }

                yield return Wait.RealSeconds(SecondsBetweenQuestions);
            }
        }
        finally
        {
            // The loop has no exit of its own, so this is reached when the routine's enumerator is
            // disposed or a step throws.
            _multiplayerManager.Disconnect();
        }
    }

    /// <param name="friends">Null when nobody could be asked.</param>
    private void ShowFriends(IReadOnlyList<FriendEntry>? friends)
    {
        // Three cases: null shows the missing connection, an empty list the tutorial, and anything
        // else the friends with the button for a new room. The count is of the whole list, before
        // the filter by tags below.
        _txtNoConnection.ActiveSelf = friends is null;
        _txtTutorial.ActiveSelf = friends is { Count: 0 };
        _btnCreateRoom.ActiveSelf = _headerFriends.ActiveSelf = friends is { Count: > 0 };
        var shown = (friends ?? []).Where(friend => IsComplete(friend) || friend.Tags.Contains(BackendManager.FriendTagRequester)).ToArray();
        RemoveRowsBut([.. shown.Select(friend => friend.PlayerId)], _listFriends);
        foreach (var friend in shown)
        {
            var row = Find(_listFriends, friend.PlayerId) ?? AddRow(_templateFriend, _listFriends, friend.PlayerId);
            row.Name.Text = _names.FullNameFrom(friend.DisplayName);
            // Complete friends keep their old status, or the dots of a new row, until
            // ShowRoomsOfFriends fills it in.
            if (!IsComplete(friend))
            {
                row.Status?.Text = _texts.Get(LocalizationEnum.FRIEND_PENDING);
            }
        }
    }

    private void ShowRoomsOfFriends(IReadOnlyList<FriendInfo> friends)
    {
        // Friends in the rooms "a", "a" and "" give a single row, for "a".
        var rooms = friends.Select(friend => friend.Room).Where(room => room.Length > 0).Distinct().ToArray();
        _headerRooms.ActiveSelf = rooms.Length > 0;
        RemoveRowsBut(rooms, _listRooms);
        // Only new rooms get a row and a click handler; adding one to an existing row each round
        // would join several times at one click.
        foreach (var room in rooms.Where(room => Find(_listRooms, room) is null))
        {
            var row = AddRow(_templateRoom, _listRooms, room);
            row.Name.Text = GenerateRoomName(_names, room);
            row.Button?.Clicked.Add(_ => OnJoinRoom(room));
        }

        foreach (var friend in friends)
        {
            Find(_listFriends, friend.UserId)?.Status?.Text =
                friend.Room.Length == 0 ? StatusOffline : _texts.Get(LocalizationEnum.FRIEND_JOIN, GenerateRoomName(_names, friend.Room));
        }
    }

    /// <summary>
    /// Shows the spinner at once and returns the callback that closes it. The spinner is closed
    /// even if this page is gone by then; the rest needs the page alive. Refresh comes before the
    /// given action, which therefore finds the page up to date.
    /// </summary>
    private Action<bool> AfterSpinner(Action<bool> then)
    {
        var spinner = _dialogueManager.ShowLoadingSpinner();
        return success =>
        {
            spinner.OrNone()?.Close();
            if (this.IsAlive())
            {
                Refresh();
                then(success);
            }
        };
    }

    private void Inform(string title, string text, LocalizationEnum button) =>
        _dialogueManager.ShowInformation(title, text, _texts.Get(button), onClose: null, showBackground: false);

    /// <summary>
    /// Friends may have changed in the window, so news is asked for on closing without waiting out
    /// the pause.
    /// </summary>
    private void Open(WindowHandle window) => _uiManager.OpenWindow<Window>(window).OnWindowClosed += _ => Refresh();
}
