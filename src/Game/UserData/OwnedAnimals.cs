using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>How an animal came to the player.</summary>
public enum AnimalSourceType
{
    None,
    Befriended,
    Bred,
    Bought,
    Given,
}

/// <summary>How an animal talks, without words.</summary>
public enum PersonalityType
{
    NotSet,
    Positive,
    Shy,
    Jokester,
    Adventurer,
    Academic,
    BonVivant,
}

/// <summary>From when on something done with an animal makes friends again, by the number of the emote.</summary>
public sealed class FriendshipTimeDictionary : SerializableDictionary<int, long>;

/// <summary>What horses and companions of the player have in common.</summary>
internal static class OwnedAnimals
{
    public static int RandomPersonality() => Chance.Source.Next((int)PersonalityType.Positive, (int)PersonalityType.BonVivant + 1);

    /// <summary>Hours and minutes between two moments; whole days are left out.</summary>
    public static string FormatWait(long untilTicks, long nowTicks) =>
        new TimeSpan(Math.Abs(untilTicks - nowTicks)).ToString(@"hh\:mm", CultureInfo.InvariantCulture);

    public static void Report(string name, string type, string breedId, AnimalBreed? breed, int friendshipLevel, AssetDBEntryAsset? asset) =>
        AnalyticsHelper.Event(
            name,
            (Keys.Type, type),
            (Keys.Id, breedId),
            (Keys.Tier, breed is null ? -1 : (int)breed.SpeciesTier),
            (Keys.FriendshipLevel, friendshipLevel),
            (Keys.Rarity, (asset?.Rarity ?? ItemRarityType.Undefined).ToString()));
}
