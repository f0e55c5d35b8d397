/*
 * Puts a wild horse down near the player and returns the steps that win it with treats and adopt
 * it. The count takes in only horses whose Bred is null, so foals stay out of it and are left to
 * Breeding.
 */
using Bramblemane.Game;

namespace Bramblemane.Endurance;

/// <summary>Wins a wild horse by treats and stop and go, and takes it home.</summary>
internal sealed class Befriending() : Deed("horses", "Wetfoot Meadow")
{
    private const float MetresAhead = 8;

    public static AssetDBEntryAsset Treat => Item("Windfall apple");

    public override int Count => User.Horses.Befriended.Count(horse => horse.Bred is null);

    public override bool CanDo => GameLevel.Instance!.Get<BefriendingManager>()!.EmptyHorseSlots > 0;

    public override IEnumerable<string> Do()
    {
        // Do is not an iterator, so the horse stands in the herd as soon as Do is called, before
        // the first step is taken.
        var (herd, player) = (Core.Get<HorseManager>()!, GameLevel.Instance!.Player!.Transform);
        Navigation.TryFindNearest(player.Position + (player.Forward * MetresAhead), MetresAhead, out var place);
        var data = herd.GenerateHorseDataInstance(herd.GenerateHorseModel(Assets.Get<HorseBreed>("Lull Cob")));
        var horse = GameLevel.Instance.Get<HorseFactoryManager>()!.CreateWildHorse(data, place, player.Rotation, HorseFSM.AIStates.Gracing);
        return BefriendingVerbs.Befriend(horse, Treat).Then(StoryVerbs.ReadThrough).Then(() => StoryVerbs.Adopt(horse));
    }
}
