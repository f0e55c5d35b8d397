using System.Globalization;

namespace Bramblemane.Game.Tests;

/// <summary>Every domain goes through the real save and the real server.</summary>
public class OwnershipTests : PlayerTests
{
    /// <summary>What to do in each domain, and what there is afterwards.</summary>
    private static readonly (string Domain, Action<User> Change, Func<User, string> Read, string Expected)[] Domains =
    [
        ("horses", ChangeHorses, DescribeHorses,
            "1 Barleyboots Given 0 | 2 Mistmane Befriended 25 active new | 4 Ember Bred 0"),
        ("tack", ChangeTack, user => string.Join(", ", user.HorseCustomization.GetItemsOnHorse(user.Horses.GetHorseBy(2)!).Select(ItemName)),
            "Cloth rose, Cloth rose, Iron shoes"),
        ("outfit", user => user.Customization.SetCustomization(Item("Straw hat")),
            user => string.Join(", ", user.Customization.Matrix.Values.OfType<AssetDBEntryAsset>().Select(item => item.Name)),
            "Light build, Round face, Brown eyes, Straw hat, Traveller's jacket, Grey breeches, Brown boots, Ponytail, dark brown"),
        ("companions", ChangeCompanions,
            user => string.Join(" | ", user.Companions.Befriended.Select(pet => $"{pet.Id} {pet.Name} {user.Companions.GetFriendship(pet.Id)}{(user.Companions.IsActive(pet) ? " active" : "")}")),
            "1 Bertrude 10 active"),
        ("animal ids", _ => { },
            user => string.Join(", ", user.Animals.AnimalIds!.Select(id => user.Animals.TryGetAnimal(id, out var type, out var own) ? $"{id} {type} {own}" : "?")),
            "1 Mount 1, 2 Mount 2, 4 Mount 4, 5 Companion 1"),
        ("harmonies", user => user.Harmonies.AddReputation(Hooves, 70), user => $"{user.Harmonies.Level(Hooves)}, {user.Harmonies.Reputation(Hooves)}",
            "1, 20"),
    ];

    private static Harmony Hooves => Assets.Get<Harmony>("Hooves");

    [Fact]
    public void What_the_player_owns_is_there_at_the_next_start_and_on_another_device()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            foreach (var domain in Domains)
            {
                domain.Change(player.User);
            }

            AssertOwned(player.User, "at once");
        }

        using (var player = new PlayerRun(folder))
        {
            AssertOwned(player.User, "at the next start");
            player.Play(15);
        }

        foreach (var save in Directory.GetFiles(folder, "*.sav*"))
        {
            File.Delete(save);
        }

        using var elsewhere = new PlayerRun(folder);
        AssertOwned(elsewhere.User, "on another device");
    }

    private static void AssertOwned(User user, string when) =>
        Assert.Equal(
            Domains.Select(domain => $"{domain.Domain} {when}: {domain.Expected}"),
            Domains.Select(domain => $"{domain.Domain} {when}: {domain.Read(user)}"));

    private static void ChangeHorses(User user)
    {
        var herd = Core.Get<HorseManager>()!;
        HorseModel New(string breed) => herd.GenerateHorseModel(Assets.Get<HorseBreed>(breed));
        var mare = user.Horses.Add(New("Mutterwood Pinto"), "Mistmane", isNew: true, AnimalSourceType.Befriended);
        user.Horses.SetActive(mare);
        user.Horses.AddFriendship(mare, 25, null);
        user.Horses.Remove(user.Horses.Add(New("Lull Cob"), "Brief", isNew: true, AnimalSourceType.Befriended));
        var foal = user.Horses.AddFoal(New("Lull Cob"), 5, new HorseGenealogy(user.Horses.Befriended[0], mare));
        user.Horses.ClaimFoal(foal, "Ember", 7);
    }

    private static string DescribeHorses(User user) => string.Join(" | ", user.Horses.Befriended.Select(horse => string.Create(
        CultureInfo.InvariantCulture,
        $"{horse.Id} {horse.Name} {horse.Source} {user.Horses.GetFriendship(horse)}{(user.Horses.IsActive(horse) ? " active" : "")}{(user.Horses.IsNew(horse) ? " new" : "")}")));

    private static void ChangeTack(User user)
    {
        var horse = user.Horses.Active!;
        foreach (var (item, place) in new[] { ("Cloth rose", "HorseHeadLeftSide"), ("Cloth rose", "HorseHeadRightSide"), ("Iron shoes", "HorseHooves") })
        {
            Assert.True(user.HorseCustomization.SetCustomization(Item(item), Assets.Get<Tag>(place), horse, null!));
        }
    }

    private static void ChangeCompanions(User user)
    {
        var hen = Core.Get<CompanionManager>()!.AddCompanion(Assets.Get<CompanionBreed>("Kitchen hen"), "Bertrude", AnimalSourceType.Given);
        user.Companions.SetActive(hen);
        user.Companions.AddFriendship(hen.Id, 10, emoteIndex: 2, Core.Get<TimeManager>()!.UtcNow());
    }

    private static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    private static string ItemName(string id) => Core.Get<AssetDBManager>()!.GetById(id)!.Name;
}
