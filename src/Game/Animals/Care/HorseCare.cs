using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>
/// The player's dealings with one horse: each kind gives friendship once a day. Kinds are counted as
/// <see cref="EmotePlayerHorseType"/> does, and talking comes last. The horse may leave the world meanwhile.
/// </summary>
internal sealed class HorseCare(Horse horse, HorseEntry entry)
{
    public const int Talk = (int)EmotePlayerHorseType.MountQuest + 1;

    private readonly Injected<UserManager> _userManager = new();
    private readonly Injected<AnimalFriendshipManager> _friendshipManager = new();
    private HorseFSM.AIStates _interrupted = HorseFSM.AIStates.Tame;

    public Horse Horse => horse;

    public string BreedId => entry.HorseModel.BreedId;

    public int Level => Horses.GetFriendshipLevelAndPercent(entry).Level;

    public bool IsAtHighestLevel => Level == _friendshipManager.Required.MaxLevel;

    public PersonalityType Personality => Horses.GetPersonality(entry);

    private HorsesController Horses => _userManager.Required.LocalUser.Horses;

    public bool CanGain(int index) => Horses.EmoteFriendshipable(entry, index);

    public string Cooldown(int index) => Horses.CooldownFriendship(entry, index);

    public void StartCooldown(int index) => Horses.SetLastTimeEmote(entry, index);

    public void Announce(int index) => EventManager<Horse.InteractionEvent>.Invoke(new(TypeOf(index), horse));

    /// <summary>Makes the horse stand until <see cref="LetGo"/>.</summary>
    public void HoldStill()
    {
        _interrupted = horse.FSM.CurrentState;
        horse.FSM.SetState(HorseFSM.AIStates.Tame);
    }

    /// <summary>Lets the horse go on with what it was doing.</summary>
    public void LetGo(Player player)
    {
        if (horse.IsAlive() && _interrupted is not (HorseFSM.AIStates.Tame or HorseFSM.AIStates.Docile or HorseFSM.AIStates.None))
        {
            horse.FSM.SetState(_interrupted, _interrupted == HorseFSM.AIStates.TameWhistle ? player : null);
        }

        _interrupted = HorseFSM.AIStates.Tame;
    }

    /// <summary>Tells of something that was done, and gives its points if it is the first time today.</summary>
    public void Complete(int index)
    {
        Announce(index);
        if (CanGain(index))
        {
            StartCooldown(index);
            AddFriendshipPoints(index);
        }
        else if (IsAtHighestLevel)
        {
            ReportHighestLevel(index);
        }
        else
        {
            ReportNoScore(index);
        }
    }

    public void AddFriendshipPoints(int index)
    {
        if (IsAtHighestLevel)
        {
            ReportHighestLevel(index);
            return;
        }

        // During a ride, the player may have changed to another horse and back.
        var inWorld = horse.OrNone() ?? HorseFactoryManager.FindInWorld(entry).FirstOrDefault();
        Report(Events.AnimalFriendship.FriendshipScore, index);
        Horses.AddFriendship(entry, _friendshipManager.Required.AnimalFriendshipInteractionPoints(index), inWorld?.SceneObject);
    }

    public void ReportNoScore(int index) => Report(Events.AnimalFriendship.FriendshipNoScore, index);

    private static Horse.InteractionEvent.EventType TypeOf(int index) => Horse.InteractionEvent.GetEventTypeByInt(index);

    private void ReportHighestLevel(int index) =>
        AnalyticsHelper.Event(Events.AnimalFriendship.FriendshipHighestLevel, (Keys.Name, BreedId), (Keys.Type, TypeOf(index).ToString()));

    private void Report(string name, int index) =>
        AnalyticsHelper.Event(name, (Keys.Name, BreedId), (Keys.Type, TypeOf(index).ToString()), (Keys.Level, Level));
}
