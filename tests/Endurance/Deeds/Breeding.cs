/*
 * Takes one of two ways at each call: a foal that waits unclaimed is named, otherwise two parents
 * and a blanket are chosen in the corner to make one. Making and naming thus fall to separate
 * calls.
 */
using Bramblemane.Game;
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Endurance;

/// <summary>Makes a foal of two horses and a blanket, or names the one that waits.</summary>
internal sealed class Breeding() : Deed("foals", Stable)
{
    public const string Stable = "Stable at Lastgate";

    private const string Corner = "straw corner";
    private const string Blanket = "Shared blanket";

    public override int Count => User.Horses.Befriended.Count(horse => horse.Bred is not null);

    /// <summary>
    /// A foal costs one blanket: 3 foals put -3 in the books.
    /// </summary>
    public override IEnumerable<Entry> Entries => [new(Blanket, -Count)];

    public override bool CanDo => GameLevel.Instance!.Get<BefriendingManager>()!.EmptyHorseSlots > 0;

    public override IEnumerable<string> Do()
    {
        if (User.Horses.GetUnclaimedFoal() is not null)
        {
            var time = Core.Get<TimeManager>()!;
            // The clock is set one minute past the time that a foal needs, so naming does not have
            // to wait for it.
            time.Setup(time.UtcNow().AddMinutes(Core.Get<HorseManager>()!.FetusToFoalTime + 1));
            return Look().Concat(Verbs.TalkTo(Corner)).Concat(Look()).Concat(BefriendingVerbs.Name());
        }

        var choose = Text(HERD_CHOOSE);
        return Verbs.TalkTo(Corner).Concat(Look())
            .Concat(Tap("first parent", "Dam", choose, "second parent", "Sire", choose, "blanket", Item(Blanket).HumanName, "make"));
    }
}
