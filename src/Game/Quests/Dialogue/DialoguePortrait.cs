namespace Bramblemane.Game;

/// <summary>A speaker as a live figure beside the line. It stays for as long as the same actor speaks on its side.</summary>
[OnRectangle]
public sealed class DialoguePortrait : Component
{
    /// <summary>Of a person's height, from the crown down: near enough to read the face, with the hands in view.</summary>
    private const float ShownOfPerson = 0.38f;

    /// <summary>Of the height at which a horse carries its head.</summary>
    private const float ShownOfHorse = 0.5f;

    /// <summary>Anything lower is shown whole.</summary>
    private const float SmallestPerson = 1;

    [Authored]
    [Required]
    private RTRawImageRenderer _renderer = null!;

    /// <summary>Takes the colour that is behind the speaker on every other picture.</summary>
    [Authored]
    [Required]
    private Image _ground = null!;

    /// <summary>For horses, companions and the player, who have none of their own.</summary>
    [Authored]
    private Rgba _usualGround = Rgba.Parse("F6E7D2");

    /// <summary>In degrees; 180 faces the viewer.</summary>
    [Authored]
    private float _yaw = 180;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _talking = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    private SceneObject? _stand;
    private ActionAnims? _anims;
    private bool _isPerson;
    private bool _movesWhileTalking;

    public ActorProfile? Actor { get; private set; }

    /// <summary>The figure that is shown; null for an actor who has none.</summary>
    public SceneObject? Figure { get; private set; }

    internal static HorseEntry? FindHorse(ActorProfile actor, User user) => actor switch
    {
        HorseIdActorProfile horse => user.Horses.GetHorseBy(horse.HorseId),
        ActiveHorseActorProfile => user.Horses.Active,
        _ => null,
    };

    public void Show(ActorProfile actor, AnimatorAnimationAsset? animation)
    {
        SceneObject.ActiveSelf = true;
        if (actor != Actor)
        {
            Actor = actor;
            _ground.Color = actor.Screenshot?.BackgroundSprite is Panel own ? own.Fill.Top : _usualGround;
            Replace(GetCharacter(actor));
        }

        _movesWhileTalking = animation is null && _isPerson;
        if (animation is { Type: >= AnimationType.Integer } && Figure?.GetInChildren<Animator>() is { } animator)
        {
            animation.Activate(animator);
        }
        else if (animation is not null)
        {
            _anims?.PlayAnimation(animation);
        }
    }

    public void Hide()
    {
        SetTalking(false);
        SceneObject.ActiveSelf = false;
    }

    /// <summary>A speaker without a gesture of their own moves the hands while the line appears.</summary>
    public void SetTalking(bool isTalking)
    {
        if (_movesWhileTalking)
        {
            _anims?.PlayLooping(isTalking ? _talking.Value : 0);
        }
    }

    private SceneObject? GetCharacter(ActorProfile actor)
    {
        var user = _userManager.LocalUser;
        if (FindHorse(actor, user) is { } horse)
        {
            return _horseFactoryManager.CreateDisplayHorse(_horseManager.GenerateHorseDataInstance(horse), Vector3.Zero, Quaternion.Identity, parent: null);
        }

        return actor is ActiveCompanionActorProfile && user.Companions.Active is { } companion
            ? _companionManager.GenerateDataInstance(companion).Breed.DisplayTemplate?.Instantiate()
            : actor.PresentationTemplate?.Instantiate();
    }

    private void Replace(SceneObject? figure)
    {
        _stand?.ActiveSelf = false;
        _stand?.Destroy();
        (Figure, _stand, _anims, _isPerson) = (figure, null, null, false);
        if (figure is null)
        {
            return;
        }

        _anims = figure.GetInChildren<ActionAnims>() ?? figure.Add<FigureAnims>();
        _stand = SceneObject.Create("Speaker");
        figure.Transform.SetParent(_stand.Transform, keepWorld: false);
        var bounds = CameraFraming.FindBounds(figure) ?? default;
        var isTall = bounds.Max.Y > SmallestPerson;
        var isHorse = FindHorse(Actor!, _userManager.LocalUser) is not null;
        _isPerson = isTall && !isHorse;

        // Animals have their eyes at the sides.
        figure.Transform.LocalRotation = Turn.Yaw(_isPerson ? _yaw : 180 + (1.6f * (_yaw - 180)));
        if (isHorse)
        {
            // Head and neck, whatever the horse wears.
            var head = figure.GetInChildren<SkeletonPose>()!.PointOf("Head")!.Position;
            ShowOnly(head * new Vector3(0.85f, 0.87f, 0.7f), head.Y * ShownOfHorse, depth: head.Y * 0.4f);
        }
        else if (isTall)
        {
            var shown = bounds.Max.Y * ShownOfPerson;
            ShowOnly(new Vector3(0, bounds.Max.Y - (shown * 0.6f), 0), shown, bounds.Size.Z);
        }

        _renderer.EncapsulateDisplayObjectHeightOnly = isTall;
        _renderer.SetDisplayObject(_stand);
    }

    private void ShowOnly(Vector3 middle, float height, float depth) =>
        _stand!.Add<BoxBounds>().Bounds = Bounds.Around(middle, new Vector3(height / 2) with { Z = depth });
}
