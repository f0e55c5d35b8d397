namespace Bramblemane.Game;

/// <summary>Tells above one of the player's horses that somebody asked for it.</summary>
public sealed class HorseOverheadSign : OverheadSignController
{
    private Horse? _horse;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>Stands for whichever horse is the player's main one.</summary>
    [Authored]
    [Required]
    private ActorProfile _activeMountProfile = null!;

    /// <summary>Stands for the horse that was chosen for a task.</summary>
    [Authored]
    [Required]
    private ActorProfile _activeQuestHorseProfile = null!;

    /// <summary>Nobody asks for a wild horse.</summary>
    protected override bool HasSign => Entry is not null;

    private HorseEntry? Entry => _horse?.HorseData.Data?.Entry;

    private bool IsActive => _gameLevel.ActiveHorse == _horse;

    protected override NPCInteractionType FindState() => Highest(
        IsActive ? NPCFriendsManager.GetNPCInteractionType(_activeMountProfile) : NPCInteractionType.None,
        NPCFriendsManager.GetNPCInteractionType(_activeQuestHorseProfile));

    protected override NPCInteractionType FindState(Quest2Asset quest) => Highest(
        IsActive ? Quest2Manager.GetQuestNpcInteractionType(quest, _activeMountProfile) : NPCInteractionType.None,
        quest.Tasks.Exists(task => _userManager.LocalUser.TaskHorses.GetHorseEntryIdBy(task) == Entry!.Id)
            ? Quest2Manager.GetQuestNpcInteractionType(quest, _activeQuestHorseProfile)
            : NPCInteractionType.None);

    protected override void OnWake()
    {
        base.OnWake();
        _horse = Get<Horse>();
        if (_horse is null)
        {
            Log.OE(this, SceneObject.Name, "is not a horse.");
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        ValidateOn<Horse.SetActiveEvent>();
    }

    private static NPCInteractionType Highest(NPCInteractionType one, NPCInteractionType other) => one > other ? one : other;
}
