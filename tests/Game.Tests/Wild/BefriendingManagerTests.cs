/*
 * Tests the befriending manager without wild animals: how many places a player gets, and which
 * animal in range counts as the current one. Places are handed out in OnBindComplete, so each test
 * fills in the manager's settings before calling it. The range test uses Beast objects that do
 * nothing by themselves and records the raised events as short texts, whose order is then compared
 * with the whole expected list.
 */
namespace Bramblemane.Game.Tests;

public class BefriendingManagerTests : PlayerTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so the list starts empty.
    /// </summary>
    private readonly List<string> _raised = [];

    [Fact]
    public void A_new_player_has_room_for_ten_animals_given_once()
    {
        using var player = new PlayerRun(NewFolder());
        var manager = AddManager();
        manager.OnBindComplete();
        // A second manager is bound to the same player, as after a change of scene. The amounts
        // below stay at five and five, so nothing was given twice. One horse place is taken by the
        // horse a new player starts with, hence 4 empty.
        AddManager().OnBindComplete();

        Assert.Equal((5, 4, 5, 5), (manager.UnlockedHorseSlots, manager.EmptyHorseSlots, manager.TotalCompanionSlots, manager.EmptyCompanionSlots));
        manager.AddMountSlot();
        Assert.Equal((5, true), (manager.EmptyHorseSlots, manager.HasEmptyHorseSlots));
    }

    [Fact]
    public void A_player_from_before_places_were_counted_gets_the_old_amounts()
    {
        using var player = new PlayerRun(NewFolder());
        var manager = AddManager();
        (manager.OldFreeMountSlotAmount, manager.OldFreeCompanionSlotAmount) = (8, 7);
        // The finished tutorial marks the player as an old one. It has to be set before binding,
        // which then gives 8 and 7 places instead of five each.
        manager.HasFinishedTutorial = Assets.Get<StorageParameterBool>("Has got off the cart");
        Core.Get<StorageParametersManager>()!.SetValue(manager.HasFinishedTutorial, true);
        manager.OnBindComplete();
        Assert.Equal((8, 7), (manager.UnlockedHorseSlots, manager.TotalCompanionSlots));

        // As those did who had bought a cat when the herd was full.
        var companions = Core.Get<CompanionManager>()!;
        // Eight companions in seven places. Binding again raises the total to 8, so the number of
        // empty places comes out as 0 and not as -1.
        Enumerable.Range(0, 8).ToList().ForEach(_ => companions.AddCompanion(companions.Breeds[0], "", AnimalSourceType.Bought));
        manager.OnBindComplete();
        Assert.Equal((8, 0), (manager.TotalCompanionSlots, manager.EmptyCompanionSlots));
    }

    [Fact]
    public void The_first_animal_in_range_counts_until_it_is_out_of_range_or_gone()
    {
        using var player = new PlayerRun(NewFolder());
        var manager = AddManager();
        EventManager<Player.PlayerInAnimalSphereEvent>.Subscribe(Note);
        EventManager<Animal.ToggleBefriending>.Subscribe(Note);
        var (mare, pony) = (SceneObject.Create("mare").Add<Beast>(), SceneObject.Create("pony").Add<Beast>());

        // Nothing is in range yet, so this raises no event; the first entry in the list is "mare
        // near".
        manager.StartBefriending();
        manager.PlayerEnterBefriendingSphere(mare);
        // The mare came first and stays current, so the pony's coming and going leaves no trace in
        // the list.
        manager.PlayerEnterBefriendingSphere(pony);
        manager.PlayerExitBefriendingSphere(pony);
        manager.StartBefriending();
        Assert.Equal(BefriendingManager.BefriendingState.InsideTriggerBefriending, manager.State);
        manager.PlayerExitBefriendingSphere(mare);
        manager.PlayerEnterBefriendingSphere(pony);
        // Destroyed without leaving the range first. The manager has to notice by itself within
        // the next frames and raise "pony far"; there is no "pony ends", since befriending it
        // never began.
        pony.SceneObject.Destroy();
        player.Play(0.1f);

        Assert.Equal(["mare near", "mare begins", "mare far", "mare ends", "pony near", "pony far"], _raised);
        Assert.Equal((null, BefriendingManager.BefriendingState.OutsideOfTrigger), (manager.ActiveBefriendingAnimal, manager.State));
        // Subscriptions belong to the static event class and not to this run, so they would
        // otherwise outlive the test.
        EventManager<Player.PlayerInAnimalSphereEvent>.Unsubscribe(Note);
        EventManager<Animal.ToggleBefriending>.Unsubscribe(Note);
    }

    /// <summary>
    /// Supplies the variable that HasReceivedSlots refers to, which must be there before
    /// OnBindComplete. Each call creates another manager; the player's data behind them is shared.
    /// </summary>
    private static BefriendingManager AddManager()
    {
        var manager = SceneObject.Create("Befriending").Add<BefriendingManager>();
        manager.HasReceivedSlots = Assets.Get<StorageParameterBool>("Has places for animals");
        return manager;
    }

    /// <summary>
    /// Prints the animal by Beast's ToString, which is the name of its scene object.
    /// </summary>
    private void Note(Player.PlayerInAnimalSphereEvent raised) => _raised.Add($"{raised.Animal} {(raised.HasEntered ? "near" : "far")}");

    private void Note(Animal.ToggleBefriending raised) => _raised.Add($"{raised.Animal} {(raised.Befriending ? "begins" : "ends")}");
}
