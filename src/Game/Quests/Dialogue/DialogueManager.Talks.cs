namespace Bramblemane.Game;

public sealed partial class DialogueManager
{
    private readonly Stack<CharacterDialogueRequest> _characterDialogueRequests = [];

    /// <summary>Only where people can be met.</summary>
    [Opens<DialogueView>]
    [Authored]
    private WindowHandle? _dialogueCharacterOptions;

    [Authored]
    private ActorProfile? _defaultCharacterLeftSide;

    [Authored]
    private LocalizationKey? _defaultHeaderLeftSide;

    /// <summary>Hold the ids of horses that texts name by <c>{horseReference=NAME}</c>.</summary>
    [Authored]
    private StorageParameterInt[] _horseStorageParameters = [];

    /// <summary>What texts name by <c>{stringStorageParameter=GUID}</c>.</summary>
    [Authored]
    private StorageParameterString[] _stringStorageParameters = [];

    private DialogueView? _cachedCharacterDialogue;
    private TextPlaceholders? _placeholders;

    public bool IsCharacterDialogueShowing => _cachedCharacterDialogue.OrNone() is { IsDialogueActive: true };

    /// <summary>Also true between two lines.</summary>
    public bool IsInTalk => _cachedCharacterDialogue.OrNone() is { HasClosed: false };

    /// <summary>
    /// A line of somebody the player talks to. Lines that have to wait for another are shown newest first. <paramref name="onClosed"/>
    /// is called also when no answer was given, because something closed all windows.
    /// </summary>
    public void CreateCharacterDialogue(
        DialogueView.Speech? speech,
        IEnumerable<DialogueView.Option>? options,
        ActorProfile? actor,
        AnimatorAnimationAsset? animation = null,
        Action? onClosed = null) =>
        Request(new(IsPlayerCharacter: false, speech, options, actor, animation, onClosed));

    /// <summary>A line of the player's side; without header or actor it is the player's own.</summary>
    public void CreatePlayerDialogue(
        DialogueView.Speech speech, IEnumerable<DialogueView.Option>? options, ActorProfile? actor, AnimatorAnimationAsset? animation = null)
    {
        if (string.IsNullOrEmpty(speech.Header))
        {
            speech.Header = FilterReplaceKeys(_defaultHeaderLeftSide?.Text ?? "");
        }

        Request(new(IsPlayerCharacter: true, speech, options, actor ?? _defaultCharacterLeftSide, animation, OnClosed: null));
    }

    /// <summary>Lines that need no answer, a tap for each.</summary>
    public void Say(ActorProfile actor, IReadOnlyList<string> lines, Action onSaid)
    {
        if (lines.Count == 0)
        {
            onSaid();
            return;
        }

        var name = actor is ActiveHorseActorProfile ? "{activeHorseName}" : actor.FullName.Trim();
        var speech = new DialogueView.Speech(FilterReplaceKeys(name), FilterReplaceKeys(lines[0]));
        DialogueView.Option[] goOn = [new() { OnSelection = _ => Say(actor, [.. lines.Skip(1)], onSaid) }];
        if (actor is PlayerActorProfile)
        {
            CreatePlayerDialogue(speech, goOn, actor);
        }
        else
        {
            CreateCharacterDialogue(speech, goOn, actor);
        }
    }

    /// <summary>Puts names in place of <c>{playerName}</c> and its like.</summary>
    public string FilterReplaceKeys(string text) => (_placeholders ??= new(_horseStorageParameters, _stringStorageParameters)).Fill(text);

    protected override void OnLateStep() => ShowNext();

    private void Request(CharacterDialogueRequest request)
    {
        _characterDialogueRequests.Push(request);
        ShowNext();
    }

    private void ShowNext()
    {
        if (IsCharacterDialogueShowing || !_characterDialogueRequests.TryPop(out var request))
        {
            return;
        }

        var view = OpenDialogueView();
        view.OnWindowClosed += _ => request.OnClosed?.Invoke();
        view.ShowSpeech(request.Speech);
        view.DisplayOptions(request.Options ?? []);
        if (request is { Actor: { } player, IsPlayerCharacter: true })
        {
            view.ShowLeftCharacter(player, request.Animation);
        }
        else if (request.Actor is { } actor)
        {
            view.ShowRightCharacter(actor, request.Animation);
        }

        view.Show();
    }

    /// <summary>
    /// The window stays open for a few frames after a line, so that the next line can use it with the speaker already in
    /// place.
    /// </summary>
    private DialogueView OpenDialogueView()
    {
        var handle = _dialogueCharacterOptions ?? throw new InvalidOperationException($"{this} has no dialogueCharacterOptions.");
        if (_cachedCharacterDialogue.OrNone() is { HasClosed: false } view)
        {
            _uiManager.OpenInstantiatedWindow(view, handle);
            return view;
        }

        return _cachedCharacterDialogue = _uiManager.OpenWindow<DialogueView>(handle);
    }

    private sealed record CharacterDialogueRequest(
        bool IsPlayerCharacter,
        DialogueView.Speech? Speech,
        IEnumerable<DialogueView.Option>? Options,
        ActorProfile? Actor,
        AnimatorAnimationAsset? Animation,
        Action? OnClosed);
}
