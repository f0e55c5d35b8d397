namespace Bramblemane.Game;

/// <summary>The friends tab: outside a room the friends and the rooms they are in, inside one its members.</summary>
[OnRectangle]
public sealed class MultiplayerGameMenu : Component
{
    private const string StatusOffline = "";
    private const string StatusLoading = "...";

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

    /// <summary>Answers to an earlier refresh are dropped.</summary>
    private int _refreshes;

    /// <summary>The same on every device, made of the parts that surnames are made of.</summary>
    public static string GenerateRoomName(PlayerNames names, string id)
    {
        uint second = 0, first = 0;
        for (var index = 0; index < id.Length; index++)
        {
            (second, first) = unchecked(index % 2 == 0 ? (second * id[index], first + id[index]) : (second + id[index], first * id[index]));
        }

        return names.LastNames1[(int)(first % names.LastNames1.Count)] + names.LastNames2[(int)(second % names.LastNames2.Count)];
    }

    public void Refresh()
    {
        if (!this.IsAlive())
        {
            return;
        }

        var refresh = ++_refreshes;
        Clear();
        if (_multiplayerManager.Room is { } room)
        {
            ShowRoom(room);
        }
        else if (_backendManager.IsConnected)
        {
            _backendManager.GetFriends((_, friends) => OnFriends(refresh, friends));
        }
        else
        {
            OnFriends(refresh, friends: null);
        }
    }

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

    public void OnJoinRoom(string room) => _multiplayerManager.JoinRoom(room, AfterSpinner(hasJoined =>
    {
        if (!hasJoined)
        {
            Inform(_texts.Get(LocalizationEnum.ROOM_FAILED), _texts.Get(LocalizationEnum.ROOM_JOIN_FAILED), LocalizationEnum.APP_OK);
        }
    }));

    public void ButtonLeaveRoom() => _multiplayerManager.LeaveRoom();

    public void ButtonAddFriend() => Open(_windowAddFriend);

    public void ButtonYourCode() => Open(_windowYourCode);

    public void ButtonMultiplayerTutorial() => Open(_tutorialButton);

    protected override void OnWake()
    {
        _names = PlayerNames.Get();
        this.Listen<Multiplayer.ChangedColorEvent>(changed => Find(_listPlayers, changed.Player.UserId)?.Color?.Color = changed.Color);
        this.Listen<Multiplayer.PropertiesChangedEvent>(changed => Find(_listPlayers, changed.Player.UserId)?.Name.Text = _names.FullNameFrom(changed.Player.NickName));
        this.Listen<Multiplayer.PlayerEnteredEvent>(_ => Refresh());
        this.Listen<Multiplayer.PlayerLeftEvent>(_ => Refresh());
        this.Listen<Multiplayer.LeftRoomEvent>(_ => Refresh());
    }

    protected override void OnStart() => Refresh();

    private static MultiplayerRow? Find(Transform list, string id) =>
        list.Children.FirstOrDefault(row => row.SceneObject is { ActiveSelf: true } shown && shown.Name == id)?.SceneObject.Get<MultiplayerRow>();

    private static MultiplayerRow AddRow(Template template, Transform list, string id, string name)
    {
        var row = template.Instantiate(list).Require<MultiplayerRow>();
        row.SceneObject.Name = id;
        row.Name.Text = name;
        return row;
    }

    private void Clear()
    {
        foreach (var row in _listRooms.Children.Concat(_listFriends.Children).Concat(_listPlayers.Children).ToArray())
        {
            row.SceneObject.ActiveSelf = false;
            row.SceneObject.Destroy();
        }

        foreach (var part in (SceneObject[])[_txtTutorial, _txtNoConnection, _btnCreateRoom, _headerCurrentRoom.SceneObject, _headerRooms, _headerFriends])
        {
            part.ActiveSelf = false;
        }
    }

    private void ShowRoom(Room room)
    {
        _headerCurrentRoom.SceneObject.ActiveSelf = true;
        _headerCurrentRoom.Name.Text = GenerateRoomName(_names, room.Name);
        foreach (var player in room.Players)
        {
            AddRow(_templatePlayer, _listPlayers, player.UserId, _names.FullNameFrom(player.NickName)).Color?.Color = _multiplayerGameManager.GetPlayerColor(player);
        }
    }

    private void OnFriends(int refresh, IReadOnlyList<FriendEntry>? friends)
    {
        if (!this.IsAlive() || refresh != _refreshes)
        {
            return;
        }

        _txtNoConnection.ActiveSelf = friends is null;
        _txtTutorial.ActiveSelf = friends is { Count: 0 };
        _btnCreateRoom.ActiveSelf = _headerFriends.ActiveSelf = friends is { Count: > 0 };
        List<string> complete = [];
        foreach (var friend in friends ?? [])
        {
            var isComplete = friend.Tags.Contains(BackendManager.FriendTagComplete);
            if (isComplete)
            {
                complete.Add(friend.PlayerId);
            }

            if (isComplete || friend.Tags.Contains(BackendManager.FriendTagRequester))
            {
                var row = AddRow(_templateFriend, _listFriends, friend.PlayerId, _names.FullNameFrom(friend.DisplayName));
                row.Status?.Text = isComplete ? StatusLoading : _texts.Get(LocalizationEnum.FRIEND_PENDING);
            }
        }

        if (complete.Count > 0)
        {
            _multiplayerManager.FindFriends([.. complete], found => OnMultiplayerFriends(refresh, found));
        }
    }

    private void OnMultiplayerFriends(int refresh, IReadOnlyList<FriendInfo>? friends)
    {
        if (!this.IsAlive() || refresh != _refreshes)
        {
            return;
        }

        foreach (var friend in friends ?? [])
        {
            var label = GenerateRoomName(_names, friend.Room);
            Find(_listFriends, friend.UserId)?.Status?.Text = friend.Room.Length == 0 ? StatusOffline : _texts.Get(LocalizationEnum.FRIEND_JOIN, label);
            if (friend.Room.Length > 0 && Find(_listRooms, friend.Room) is null)
            {
                _headerRooms.ActiveSelf = true;
                AddRow(_templateRoom, _listRooms, friend.Room, label).Button?.Clicked.Add(_ => OnJoinRoom(friend.Room));
            }
        }
    }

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

    private void Open(WindowHandle window) => _uiManager.OpenWindow<Window>(window).OnWindowClosed += _ => Refresh();
}
