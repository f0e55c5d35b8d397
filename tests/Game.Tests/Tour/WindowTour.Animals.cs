/*
 * Plays the chapters about animals, from meeting wild ones to awaiting a foal. Take hands them to
 * Play, which runs them in its listed order on one player, so what a chapter leaves in the herd or
 * bag is there for later ones. Their steps return the tour and can be chained: reach a window,
 * Look to picture and check it, or Leave to do the same and then close all windows. Do stores the
 * run that verbs give back in the shared _run.
 */
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Game.Tests;

/// <summary>Winning animals, keeping them and dressing them.</summary>
internal sealed partial class WindowTour
{
    /// <summary>
    /// TapOnCard takes these with a horse's name. This one is used while the horse is at home, the
    /// next once it has been sent out.
    /// </summary>
    private const string SendForaging = "animal/trips/send foraging";
    private const string OnATrip = "animal/trips/on a trip";

    private void Wild()
    {
        Wilderness.Clear();
        Wilderness.ReturnToTheClearing();
        var wild = Wilderness.Meet("Lull Cob");
        Do(_run.Do(BefriendingVerbs.Approach(wild)).Do(BefriendingVerbs.LookForTreats())).Leave("treats to throw");
        wild.SceneObject.Destroy();
        var tame = Wilderness.Meet("Tidings Pony", ahead: 3, HorseFSM.AIStates.Docile);
        Do(_run.Step(60).TalkTo(tame.SceneObject)).Leave("new friend");
        tame.SceneObject.Destroy();
        Open<ConfirmationWindow>("Purchase of a place failed", window => window.Setup(Text(WILD_BUY_FAILED), Text(WILD_BUY_FAILED_ABOUT)))
            .Leave("no place bought");
    }

    private void Care()
    {
        // Raises the long press as an event on the horse, with no pointer involved; the wheel
        // pictured next is the answer to it.
        EventManager<Player.LongPressEvent>.Invoke(new(Meadow.OwnHorse.SceneObject));
        Look("wheel").Do(CareTests.Choose(_run, "carrot")).Leave("treats from the hand");
        Tap(HUD_EMOJIS).Leave("emojis").Tap(HUD_EMOTES).Leave("emotes");
        Open<AnimalFriendshipRewardWindow>("AnimalFriendshipRewardWindow", window => window.Setup(4, Meadow.OwnHorse.Transform))
            .Leave("friendship reward", steps: 120);
    }

    private void Herd()
    {
        // C# evaluates an argument only after the calls before it in the chain, so Cards() is read
        // when the companions are already on the screen. The same holds for _run inside a chained
        // Do.
        Tap(MENU_HERD).Tap(HERD_COMPANIONS).Look("companions").Tap(Herding.Cards()[0]).Look("a companion").Tap(HERD_RENAME).Leave("naming a companion");
        Tap(MENU_HERD).Tap(HERD_HORSES).Look("herd").Tap("Saltskip").Look("a horse").Tap(HERD_RELEASE).Look("releasing").Back();
        Tap(HERD_RENAME).Leave("naming a horse");
    }

    private void Foraging()
    {
        var area = Named<SceneAsset>("The Withers").HumanName;
        Tap(MENU_HERD).Do(_run.Step(30).TapOnCard("Frostdrift", SendForaging)).Look("who may forage", steps: 0).Back();
        Do(_run.TapOnCard("Saltskip", SendForaging)).Look("where to forage", steps: 0).Tap(area).Look("herd with a horse away");
        // Back leaves the horse on its trip, which the next tap on its card relies on.
        Do(_run.TapOnCard("Saltskip", OnATrip)).Look("calling back", steps: 0).Back();
        // The asking window below names 30 minutes for the same area; with 31 gone by, the horse
        // can be pictured as back.
        Meadow.PassMinutes(31);
        Do(_run.Step(70).TapOnCard("Saltskip", OnATrip)).Look("back from foraging", steps: 0).Tap("collect").Do(_run.Step(40)).Back()
            .Leave("loot", steps: 120);
        Open("Too many are foraging").Leave("too many away").Open("Nothing was foraged").Leave("no loot");
        Open<ForageConfirmWindow>("Asking about a trip", window => window.Setup("Saltskip", area, new LocalizationKey(FORAGE_MINUTES).Format(30)))
            .Leave("asking about a trip");
    }

    private void Tack()
    {
        Array.ForEach(["Cloth rose", "Sea plait", "Brass shoes", "Heather ribbon"], piece => Owner.Items.AddItem(Item(piece)));
        Tap(HUD_MENU).Tap(MENU_TACK).Look("tack tab", steps: 60).Tap(TACK_CLEAR).Leave("taking all off");
        // All tack has just been taken off, so a second horse is dressed to give the two windows a
        // wearer. With no horse but the active one, First throws and Play notes a lost way.
        var other = Owner.Horses.Befriended.First(horse => horse != Owner.Horses.Active);
        Owner.HorseCustomization.SetCustomization(Item("Brass shoes"), Named<Tag>("HorseHooves"), other, null);
        Open<CustomizedAnimalCollectionWindow>("Who wears it", window => window.Setup(Item("Brass shoes"))).Leave("who wears it");
        Open<CustomizedAnimalCollectionWindow>("What the wearers wear", window => window.Setup(Item("Brass shoes"))).Leave("what the wearers wear");
    }

    private void Book()
    {
        Tap(HUD_BOOK).Tap(HERD_HORSES).Look("book of horses");
        // Clicks the first tile through its button, so the tour needs no horse's name here.
        Shown<CollectionBookWindow>().SceneObject.GetInChildren<CollectionBookTile>()!.Get<Button>()!.Click();
        Look("page of a horse").Back().Tap(HERD_COMPANIONS).Look("book of companions").Tap(BOOK_INGREDIENTS).Look("book of ingredients");
        Tap(BOOK_TREATS).Look("book of treats").Tap(Item("Carrot").HumanName).Leave("page of a treat");
    }

    private void Breeding()
    {
        Owner.Items.AddItem(Item("Shared blanket"), 2);
        Enter("Stable at Lastgate").CloseAll().Do(_run.TalkTo("straw corner")).Look("breeding");
        Tap("first parent").Look("choosing a parent").Tap("Mistmane").Tap(HERD_CHOOSE).Tap("second parent").Tap("Saltskip").Tap(HERD_CHOOSE);
        Tap("blanket").Look("choosing a blanket").Tap(Item("Shared blanket").HumanName).Look("ready to breed");
        // Going back asks whether to leave. Answering no keeps the chosen parents and blanket,
        // without which there would be nothing to make.
        Back().Look("leaving the straw corner").Tap(APP_NO).Tap("make").Leave("foal awaited");
    }
}
