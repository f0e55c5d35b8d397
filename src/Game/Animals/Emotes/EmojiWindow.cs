/*
 * Lays out icons in a circle and reports the chosen one through a callback, then closes.
 * Initialize either offers the menu of types or, with SkipTypeMenu, goes straight to FillItems, so
 * the properties must be set before it. FillItems copies the template for each sprite; when
 * EmoteFriendship is set, ShowCare adds badge, timer or refusal and decides whether the icon can
 * be chosen. The friendship, cooldown and level arrays are read by an icon's place, so their order
 * must match EmoteIcons.
 */
namespace Bramblemane.Game;

/// <summary>
/// A wheel of emojis, of emotes, or of what can be done with a horse. For a horse it also shows what gives friendship now,
/// what has to wait, and what is not yet allowed.
/// </summary>
[OnRectangle]
public sealed class EmojiWindow : Window, IPointerClick
{
    /// <summary>
    /// Multiplied by the place: the icon at place 10 begins to fade in after 0.1 s.
    /// </summary>
    private const float SecondsBetweenIcons = 0.01f;

    private static readonly Rgba GreyedOutColor = new(0.3f, 0.3f, 0.3f, 1);
    private static readonly Vector2 BadgePlace = new(45, 45);
    private static readonly Vector2 BubblePlace = new(54, 0);

    /// <summary>Asks what the wheel is to show.</summary>
    [Authored]
    [Required]
    private SceneObject _menu = null!;

    [Authored]
    [Required]
    private SceneObject _emojiIcon = null!;

    [Authored]
    [Required]
    private SceneObject _emoteIcon = null!;

    [Authored]
    [Required]
    private SceneObject _talkIcon = null!;

    [Authored]
    [Required]
    private Transform _content = null!;

    /// <summary>Copied for every icon; its distance from the middle is the wheel's radius.</summary>
    [Authored]
    [Required]
    private EmojiIcon _itemTemplate = null!;

    [Authored]
    [Required]
    private EmojiIcon _contentTalkIcon = null!;

    /// <summary>In radians: where the first icon stands, and how much of a turn the icons share.</summary>
    [Authored]
    private float _circleOffset = MathF.PI;

    [Authored]
    private float _circle = MathF.Tau;

    [Authored]
    [Required]
    private Template _friendshipGainTemplate = null!;

    [Authored]
    [Required]
    private Template _textDescriptionTemplate = null!;

    [Authored]
    [Required]
    private Template _friendshipTimerTemplate = null!;

    /// <summary>One for each place of the horse's wheel; the last is for talking.</summary>
    [Authored]
    private FindMeAsset[] _findMes = [];

    [Inject]
    private BoostManager _boostManager = null!;

    [Inject]
    private AnimalFriendshipManager _friendshipManager = null!;

    public Sprite[] EmojiIcons { get; set; } = [];

    public Sprite[] EmoteIcons { get; set; } = [];

    /// <summary>For each emote, and last for talking: whether it would give friendship now. Null where no horse is meant.</summary>
    public bool[]? EmoteFriendship { get; set; }

    /// <summary>In the same order: how long it takes until it does again.</summary>
    public string[] EmoteCooldowns { get; set; } = [];

    /// <summary>
    /// The friendship level each emote needs, by place. Read only when EmoteFriendship is set, and
    /// not for talking.
    /// </summary>
    public int[] EmoteLevelRestricted { get; set; } = [];

    public int CurrentFriendshipLevel { get; set; }

    /// <summary>Mount quests begin in another area.</summary>
    public bool WrongSceneFriendship { get; set; }

    /// <summary>One horse is ridden out at a time; the next one keeps its wish for later.</summary>
    public bool IsRidingOut { get; set; }

    public bool ShowTalkInEmoteWindow { get; set; }

    public bool SkipTypeMenu { get; set; }

    public Action<Sprite>? OnSelectedEmoji { get; set; }

    public Action<Sprite>? OnSelectedEmote { get; set; }

    public Action? OnSelectedTalk { get; set; }

    /// <summary>
    /// At the highest level there is nothing left to gain, so no gain badges appear and talking
    /// shows no timer.
    /// </summary>
    private bool CanGrow => CurrentFriendshipLevel < _friendshipManager.MaxLevel;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _content.SceneObject.ActiveSelf = false;
        if (SkipTypeMenu)
        {
            // Emojis take precedence; emotes are shown only if there are no emojis.
            FillItems(isEmoji: EmojiIcons.Length > 0);
            return;
        }

        _emojiIcon.ActiveSelf = EmojiIcons.Length > 0;
        _emoteIcon.ActiveSelf = EmoteIcons.Length > 0;
        // Talking is offered only if a handler is set.
        _talkIcon.ActiveSelf = OnSelectedTalk is not null;
    }

    public void OnEmoji() => FillItems(isEmoji: true);

    public void OnEmote() => FillItems(isEmoji: false);

    public void OnTalk()
    {
        OnSelectedTalk?.Invoke();
        Close();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        // Only a press on the window itself closes it, not one on an object inside it.
        if (pointer.RawPressed == SceneObject)
        {
            Close();
        }
    }

    /// <summary>
    /// Goes clockwise from _circleOffset. With the default half turn and full circle, four icons at
    /// distance 100 start at (-100, 0), and place 1 is at (0, 100), a quarter turn on. The count
    /// must be above zero.
    /// </summary>
    public Vector2 GetPositionInCircle(int positionIndex, int positionCount, float distance)
    {
        var (sin, cos) = MathF.SinCos((-_circle / positionCount * positionIndex) - _circleOffset);
        return new Vector2(cos, sin) * distance;
    }

    private static void Mark(EmojiIcon icon, FindMeAsset? identifier)
    {
        if (identifier is not null)
        {
            icon.SceneObject.Add(new FindMeBehaviour { Identifier = identifier });
        }
    }

    private static SceneObject Attach(Template template, EmojiIcon icon, Vector2 place)
    {
        // Hung beside the icon, not under it, so that it can lie over neighbouring icons too. The
        // icon must therefore already be in its place, which is added to the offset.
        var attached = template.Instantiate(icon.Transform.Parent);
        ((RectTransform)attached.Transform).AnchoredPosition = icon.Rectangle.AnchoredPosition + place;
        return attached;
    }

    /// <summary>
    /// Can run only once for a window, because it destroys the template at the end.
    /// </summary>
    private void FillItems(bool isEmoji)
    {
        var (sprites, onSelected) = isEmoji ? (EmojiIcons, OnSelectedEmoji) : (EmoteIcons, OnSelectedEmote);
        var hasTalk = !isEmoji && ShowTalkInEmoteWindow;
        // Talking takes a place of its own after the emotes: five emotes and talking share the
        // circle in six parts, with talking at place 5.
        var count = sprites.Length + (hasTalk ? 1 : 0);
        var radius = _itemTemplate.Rectangle.AnchoredPosition.Length();
        _menu.ActiveSelf = false;
        _content.SceneObject.ActiveSelf = true;
        for (var place = sprites.Length - 1; place >= 0; place--)
        {
            var sprite = sprites[place];
            var icon = Template.Copy(_itemTemplate.SceneObject, _content).Require<EmojiIcon>();
            icon.SceneObject.Name = sprite.Name;
            icon.Image.Sprite = sprite;
            Show(icon, place);
            // For emojis, or without a horse, the icon can be chosen without further checks. When
            // ShowCare refuses, this handler is left out and a click only toggles the explanation.
            if (isEmoji || EmoteFriendship is null || ShowCare(icon, place, EmoteFriendship[place]))
            {
                icon.Require<Button>().Clicked.Add(_ =>
                {
                    onSelected?.Invoke(sprite);
                    Close();
                });
            }
        }

        if (hasTalk)
        {
            Show(_contentTalkIcon, sprites.Length);
            ShowTalk();
        }

        // Has to wait until all icons are placed, since Show reads the template's sibling index.
        _itemTemplate.SceneObject.Destroy();

        void Show(EmojiIcon icon, int place)
        {
            icon.Delay = place * SecondsBetweenIcons;
            icon.Rectangle.AnchoredPosition = GetPositionInCircle(place, count, radius);
            icon.SceneObject.ActiveSelf = true;

            // Badges and bubbles lie over all icons.
            icon.Transform.SiblingIndex = _itemTemplate.Transform.SiblingIndex;
        }
    }

    /// <summary>False when it cannot be chosen now.</summary>
    private bool ShowCare(EmojiIcon icon, int place, bool givesPoints)
    {
        Mark(icon, _findMes.ElementAtOrDefault(place));
        var refusal = FindRefusal(place, givesPoints);
        // A refused emote that would give friendship still shows its badge, but grey and without
        // boost. One needing level 3 at level 2, for example, gets a grey badge and a bubble
        // naming 3.
        if (givesPoints && CanGrow)
        {
            ShowGain(icon, isGrey: refusal is not null, isBoosted: refusal is null && _boostManager.FriendshipMultiplier > 1);
        }
        else if (!givesPoints && !IsLocked(place))
        {
            // A locked emote gets no timer, as its bubble already names the level it needs.
            EmoteTimer(icon, EmoteCooldowns[place]);
        }

        if (refusal is not null)
        {
            EmoteNotAvailable(icon, refusal);
        }

        return refusal is null;
    }

    /// <summary>
    /// Reaching the level is enough: an emote for level 3 is open at level 3.
    /// </summary>
    private bool IsLocked(int place) => EmoteLevelRestricted[place] > CurrentFriendshipLevel;

    /// <summary>
    /// Reads the place as an EmotePlayerHorseType, so the icons must follow that enum's order. The
    /// first match wins: a missing level hides the other reasons, and a used-up ride is reported
    /// before a wrong area. Other emotes that give nothing now are not refused; they only get a
    /// timer.
    /// </summary>
    private string? FindRefusal(int place, bool givesPoints) => (EmotePlayerHorseType)place switch
    {
        _ when IsLocked(place) => new LocalizationKey(LocalizationEnum.WHEEL_LOCKED).Format(EmoteLevelRestricted[place]),
        EmotePlayerHorseType.Treat when !givesPoints => new LocalizationKey(LocalizationEnum.WHEEL_TREAT_TOMORROW).Text,
        EmotePlayerHorseType.MountQuest when !givesPoints => new LocalizationKey(LocalizationEnum.WHEEL_RIDE_TOMORROW).Text,
        EmotePlayerHorseType.MountQuest when WrongSceneFriendship => new LocalizationKey(LocalizationEnum.WHEEL_RIDE_ELSEWHERE).Text,
        EmotePlayerHorseType.MountQuest when IsRidingOut => new LocalizationKey(LocalizationEnum.WHEEL_RIDE_UNDER_WAY).Text,
        _ => null,
    };

    private void ShowTalk()
    {
        Mark(_contentTalkIcon, _findMes.LastOrDefault());
        if (EmoteFriendship is null || !CanGrow)
        {
            return;
        }

        // Talking has the last entry of both arrays, whatever the number of emotes.
        if (EmoteFriendship[^1])
        {
            // Talking plays the boost animation whatever the multiplier is.
            ShowGain(_contentTalkIcon, isGrey: false, isBoosted: true);
        }
        else
        {
            EmoteTimer(_contentTalkIcon, EmoteCooldowns[^1]);
        }
    }

    private void ShowGain(EmojiIcon icon, bool isGrey, bool isBoosted)
    {
        var marker = Attach(_friendshipGainTemplate, icon, BadgePlace);
        if (isGrey)
        {
            marker.Require<Image>().Color = GreyedOutColor;
        }

        if (isBoosted)
        {
            icon.ShowBoostAnimation();
        }
    }

    private void EmoteTimer(EmojiIcon icon, string text) => Attach(_friendshipTimerTemplate, icon, BadgePlace).RequireInChildren<Label>().Text = text;

    private void EmoteNotAvailable(EmojiIcon icon, string text)
    {
        icon.Image.Color = GreyedOutColor;
        var bubble = Attach(_textDescriptionTemplate, icon, BubblePlace);
        bubble.RequireInChildren<Label>().Text = text;
        // Takes the place of the choosing handler, so the click neither invokes the callback nor
        // closes the window.
        icon.Require<Button>().Clicked.Add(_ =>
        {
            // The last sibling is drawn on top, so the bubble is not covered by badges or other
            // bubbles.
            bubble.Transform.SiblingIndex = _content.Children.Count - 1;
            bubble.Require<UIToggleAnimation>().ToggleVisibility();
        });
    }
}
