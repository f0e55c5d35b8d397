namespace Bramblemane.Game;

/// <summary>
/// Somebody who can speak, be asked for and be a friend: a villager or, for the other kinds of profile, whichever animal
/// or player has that role at the moment.
/// </summary>
public class ActorProfile : IdentifiedAsset
{
    [Authored]
    private LocalizationKey? _firstName;

    [Authored]
    private LocalizationKey? _lastName;

    [Authored]
    private WeakTemplate? _presentationTemplate;

    public BaseScreenshotterAsset? Screenshot;

    /// <summary>Without this only one object in the world plays the part; the others are hidden.</summary>
    public bool MultipleCanExist;

    public NPCFriendLevelAsset? FriendLevel;

    /// <summary>The figure shown in conversations.</summary>
    public Template? PresentationTemplate => _presentationTemplate?.Template;

    public string FirstName => _firstName?.Text ?? "";

    public string LastName => _lastName?.Text ?? "";

    public string FullName => $"{FirstName} {LastName}";

    protected override void Check(ContentCheck check) => check.Require(
        PresentationTemplate?.Pattern.GetInChildren<NavigationAgent>(inactiveToo: true) is null,
        nameof(PresentationTemplate),
        $"Presentation Template can not contain a NavMeshAgent > {Name}");
}

/// <summary>The player's rider.</summary>
public sealed class PlayerActorProfile : ActorProfile;

/// <summary>Whichever horse the player rides when it is asked for.</summary>
public sealed class ActiveHorseActorProfile : ActorProfile;

/// <summary>Whichever companion walks with the player when it is asked for.</summary>
public sealed class ActiveCompanionActorProfile : ActorProfile;
