/*
 * Runs one line of a talk after another in the same window. DialogueManager fills it through
 * ShowSpeech, DisplayOptions and ShowLeftCharacter or ShowRightCharacter, then calls Show, which
 * measures the hidden contents, fits the panel's height and lets Activate start the typing; when
 * TypedText is done, the answers fade in. A choice goes through Select to CloseDialogue, which
 * ends the line but leaves the window for a few frames. _isOpening covers the time from Show to
 * Activate, _framesSinceClose the time after closing. Initialize has to run before another line,
 * as it makes the window active again and drops the old answers.
 */
namespace Bramblemane.Game;

/// <summary>The window of a talk: who speaks, the line letter by letter, and the player's answers.</summary>
public sealed class DialogueView : Window
{
    /// <summary>How long the window outlives a line, waiting for the next.</summary>
    private const int FramesUntilClosed = 3;

    private readonly List<DialogueOptionView> _answers = [];

    [Authored]
    [Required]
    private Label _header = null!;

    /// <summary>Puts the speaker's name on the speaker's side.</summary>
    [Authored]
    [Required]
    private LayoutGroup _headerRow = null!;

    [Authored]
    [Required]
    private TypedText _body = null!;

    [Authored]
    private Ease _backgroundEasing = Ease.OutCubic;

    [Authored]
    private float _backgroundTweenDuration = 0.3f;

    /// <summary>Seconds into the change of height at which the text shows.</summary>
    [Authored]
    private float _textShowDelay = 0.17f;

    [Authored]
    [Required]
    private Template _answerTemplate = null!;

    [Authored]
    [Required]
    private CanvasGroup _answersCanvas = null!;

    /// <summary>Tells that a tap goes on, where there is no answer to choose.</summary>
    [Authored]
    [Required]
    private SceneObject _goOnMark = null!;

    [Authored]
    [Required]
    private DialoguePortrait _rightCharacter = null!;

    [Authored]
    [Required]
    private DialoguePortrait _leftCharacter = null!;

    [Authored]
    [Required]
    private FriendshipIndicator _friendshipIndicator = null!;

    [Authored]
    [Required]
    private FriendshipDialogueFrame _friendshipFrame = null!;

    [Authored]
    [Required]
    private SceneObject _contentFrame = null!;

    /// <summary>The panel, which follows the height of <see cref="_containerRect"/>.</summary>
    [Authored]
    [Required]
    private RectTransform _animatedRect = null!;

    [Authored]
    [Required]
    private RectTransform _containerRect = null!;

    [Authored]
    [Required]
    private CanvasGroup _animatedBackground = null!;

    [Authored]
    [Required]
    private CanvasGroup _textAndOptionsCanvasGroup = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    private DialoguePortrait? _speaker;
    private Tween? _heightSequence;
    private Tween? _answersAppearing;
    private double _timeout;
    private bool _isOpening;
    /// <summary>
    /// Initialize leaves this true, so a later line in the same window starts from the height of
    /// the one before.
    /// </summary>
    private bool _hasHeight;
    /// <summary>
    /// Null while a line is active. CloseDialogue sets 0, and OnStep counts up from there.
    /// </summary>
    private int? _framesSinceClose;

    public bool IsDialogueActive => _framesSinceClose is null && !HasClosed;

    public override void Initialize()
    {
        (_framesSinceClose, _speaker) = (null, null);
        _answers.Clear();
        _answersCanvas.Transform.ClearChildren();
        // Hidden portraits keep their Actor, so a speaker who goes on talking is shown again
        // without building a new figure.
        HideSpeakers();
    }

    public void ShowSpeech(Speech? speech)
    {
        _header.ShowText(speech?.Header ?? "");
        _body.Text = speech?.Text ?? "";
    }

    /// <summary>
    /// Adds to the answers already there, since only Initialize clears them. An option without a
    /// description still gets an entry, with its button hidden, so that OnClick can choose it.
    /// </summary>
    public void DisplayOptions(IEnumerable<Option> options)
    {
        foreach (var option in options)
        {
            var answer = _answerTemplate.Instantiate(_answersCanvas.Transform).Require<DialogueOptionView>();
            answer.Setup(option.Description ?? "", () => Select(option), option.Icon);
            answer.SceneObject.ActiveSelf = !string.IsNullOrEmpty(option.Description);
            _answers.Add(answer);
        }
    }

    public void ShowRightCharacter(ActorProfile actor, AnimatorAnimationAsset? animation) => ShowSpeaker(_rightCharacter, Alignment.Right, actor, animation);

    public void ShowLeftCharacter(ActorProfile actor, AnimatorAnimationAsset? animation) => ShowSpeaker(_leftCharacter, Alignment.Left, actor, animation);

    /// <summary>Fits the panel to what it holds now, and then shows that.</summary>
    public void Show()
    {
        StopOpening();
        _isOpening = true;
        // Before the first fit the panel has no height, so the background stays hidden until it is
        // measured; later the old panel stays in view while its contents change.
        _animatedBackground.Alpha = _hasHeight ? 1 : 0;
        SetShown(_textAndOptionsCanvasGroup, false);
        // When the window is not active, _isOpening stays true and OnEnable calls Show again.
        if (IsActiveAndEnabled)
        {
            StartRoutine(CoFitHeight());
        }
    }

    /// <summary>A tap beside the answers shows the whole line, or chooses the only answer there is.</summary>
    public void OnClick()
    {
        if (_isOpening || !IsDialogueActive || !_contentFrame.ActiveSelf || Clock.UnscaledTime < _timeout)
        {
            return;
        }

        if (_body.IsTyping)
        {
            _body.Complete();
            // Complete also brings on the answers, so without this pause the second tap of a quick
            // pair would choose the only one.
            _timeout = Clock.UnscaledTime + _dialogueManager.ClickCooldown;
        }
        else if (_answers is [var only])
        {
            only.OnClick();
        }
    }

    /// <summary>Listeners are told at once; the object is destroyed a few frames later.</summary>
    public void CloseDialogue()
    {
        StopOpening();
        _isOpening = false;
        _framesSinceClose = 0;
        SetShown(_textAndOptionsCanvasGroup, false);
        HideSpeakers();
        ShowGiftFrame(false);
        // Comes last because a listener may ask for the next line at once, which takes over this
        // window; any clearing done afterwards would spoil that line.
        DispatchCloseEvent();
    }

    public void SetupGiftFrame()
    {
        ShowGiftFrame(true);
        // The right speaker must have been shown before, as the frame is set up with that Actor.
        _friendshipFrame.Setup(_rightCharacter.Actor!);
        Show();
    }

    public void CloseFriendshipFrame()
    {
        ShowGiftFrame(false);
        // The line is typed again from its first letter, because Activate now finds the content
        // frame visible.
        Show();
    }

    public void UpdateFriendshipIndicator(ActorProfile? actor) => _friendshipIndicator.Show(actor);

    /// <summary>A window that opened above may have cut the opening short.</summary>
    protected override void OnEnable()
    {
        if (_isOpening)
        {
            Show();
        }
    }

    /// <summary>
    /// Leaves _isOpening as it is, which is how OnEnable knows that it has to start over.
    /// </summary>
    protected override void OnDisable() => StopOpening();

    protected override void OnStep()
    {
        // While the count is null, the comparison is false and the count stays null. After a close
        // it compares 0, 1, 2 and 3, so the window goes on the fourth step unless Initialize
        // resets the count first.
        if (_framesSinceClose++ >= FramesUntilClosed)
        {
            CloseSilently();
        }
    }

    private static void SetShown(CanvasGroup group, bool isShown) =>
        (group.Alpha, group.Interactable, group.BlocksRaycasts) = (isShown ? 1 : 0, isShown, isShown);

    private void ShowSpeaker(DialoguePortrait portrait, Alignment side, ActorProfile actor, AnimatorAnimationAsset? animation)
    {
        UpdateFriendshipIndicator(actor);
        _headerRow.Align = side;
        _headerRow.Refresh();
        _speaker = portrait;
        portrait.Show(actor, animation);
    }

    private void HideSpeakers()
    {
        _leftCharacter.Hide();
        _rightCharacter.Hide();
        UpdateFriendshipIndicator(null);
    }

    private void ShowGiftFrame(bool isShown) => (_friendshipFrame.SceneObject.ActiveSelf, _contentFrame.ActiveSelf) = (isShown, !isShown);

    private void Select(Option option)
    {
        // The buttons outlive the line by a few frames, and a second choice must not count.
        if (!IsDialogueActive)
        {
            return;
        }

        if (!option.KeepWindowOpenOnSelection)
        {
            // Closed before the callback runs, so that a line it asks for can use the window at
            // once instead of waiting on the manager's stack.
            CloseDialogue();
        }

        option.OnSelection?.Invoke(this);
    }

    private void StopOpening()
    {
        StopRoutines();
        _heightSequence?.Stop();
    }

    private IEnumerator<Wait?> CoFitHeight()
    {
        yield return Wait.EndOfStep;
        // Text and answers have just changed, so the layout is brought up to date before
        // _containerRect is read.
        LayoutSystem.Force();
        _animatedBackground.Alpha = 1;
        var size = _animatedRect.SizeDelta with { Y = _containerRect.Size.Y };
        // A change of at most 1 is set at once: 200 to 201 snaps, 200 to 240 moves. During a move
        // Activate comes at _textShowDelay, by default 0.17 of 0.3 seconds, so typing starts
        // before the panel is at rest.
        if (!_hasHeight || MathF.Abs(size.Y - _animatedRect.Size.Y) <= 1)
        {
            _hasHeight = true;
            _animatedRect.SizeDelta = size;
            Activate();
            yield break;
        }

        _heightSequence = new TweenSequence(this)
            .Append(Tweens.Move(this, () => _animatedRect.SizeDelta, value => _animatedRect.SizeDelta = value, size, _backgroundTweenDuration)
                .Eased(_backgroundEasing))
            .Call(_textShowDelay, Activate)
            .Unscaled();
    }

    private void Activate()
    {
        _isOpening = false;
        _timeout = Clock.UnscaledTime + _dialogueManager.ClickCooldown;
        SetShown(_textAndOptionsCanvasGroup, true);
        if (_contentFrame.ActiveSelf)
        {
            ShowAnswers(false);
            _body.Begin(() => ShowAnswers(true));
        }
    }

    /// <summary>Answers take no click until they are seen in full, so that nobody who reads on quickly gives one unread.</summary>
    private void ShowAnswers(bool areShown)
    {
        _answersAppearing?.Stop();
        SetShown(_answersCanvas, false);
        if (areShown)
        {
            // BlocksRaycasts stays false during the fade, so taps reach the buttons only once
            // SetShown turns it on at the end.
            _answersCanvas.Interactable = true;
            _answersAppearing = _answersCanvas.FadeTo(1, _dialogueManager.ClickCooldown).Unscaled().OnComplete(() => SetShown(_answersCanvas, true));
        }

        // A single option without a description, as Say makes it, shows the mark; a single
        // described answer, or two of them, does not.
        _goOnMark.ActiveSelf = areShown && _answers is [{ SceneObject.ActiveSelf: false }];
        _speaker?.SetTalking(!areShown);
    }

    /// <summary>One line, and the name over it.</summary>
    public sealed class Speech(string? header = null, string? text = null)
    {
        public string? Header { get; set; } = header;

        public string? Text { get; set; } = text;
    }

    /// <summary>One answer. Without a description it has no button; as the only one, any tap chooses it.</summary>
    public sealed class Option(string? description = null, Action<DialogueView>? onSelection = null, Sprite? icon = null)
    {
        public string? Description { get; set; } = description;

        public Action<DialogueView>? OnSelection { get; set; } = onSelection;

        public Sprite? Icon { get; set; } = icon;

        /// <summary>
        /// When true, the line stays active with its answers, and OnSelection receives a window
        /// that is still open.
        /// </summary>
        public bool KeepWindowOpenOnSelection { get; set; }
    }
}
