/*
 * Dresses horses by dragging tack from the list onto the stage, and checks what is worn and when
 * the lesson gives a hint. Dress does one drag from start to end; the outcome is then read from
 * the player's horse customization and not from the picture. The tests lean on the order of
 * events, since the hint depends on what is owned and worn when the screen opens.
 */
using static Bramblemane.Game.Tests.Herding;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Shopping;

namespace Bramblemane.Game.Tests;

public sealed class TackTests
{
    private static Tag[] Places => Assets.Get<ItemCategoryAsset>("Tabs of tack").Order;

    private static RectTransform Stage => (RectTransform)Shown<DragAccessoryHelper>().Transform;

    [Fact]
    public void Every_place_is_dressed_by_dragging_and_bared_again()
    {
        using var run = Arrive();
        var horse = Owner.Horses.Active!;
        // For each place this takes the first item that fits there and nowhere else, so a drop on
        // the stage cannot fill another place. A place without such an item ends the test here.
        var outfit = Places.ToDictionary(
            place => place,
            place => Assets.AllOf<AssetDBEntryAsset>().First(item => item.GetComponent<AssetDBHorseCustomizationComponent>()?.SlotCategories is [var only] && only == place));
        outfit.Values.ToList().ForEach(item => Owner.Items.AddItem(item));
        run.Open(LocalizationEnum.HUD_MENU).Open(LocalizationEnum.MENU_TACK).Step(40).Picture("tack lesson");
        Assert.NotNull(Shown<TackLesson>().Hint);
        outfit.Values.ToList().ForEach(item => Dress(run, item));
        run.Step(60).Picture("tack");
        Assert.Null(Shown<TackLesson>().Hint);
        Assert.All(outfit, worn => Assert.Equal(worn.Value, Owner.HorseCustomization.GetCustomization(horse, worn.Key)));

        // Nobody is asked to take off all the tack there is.
        ComeBack();
        Assert.Null(Shown<TackLesson>().Hint);

        // The viewport point is a share of the stage, so it is scaled by the stage's size and
        // added to its lowest corner: (0.5, 0.5) would be the centre.
        var hoof = Stage.WorldRect.Min + (Shown<DragAccessoryHelper>().ViewportPointOf(Places[^1]) * Stage.Size);
        run.Drag(hoof, new Vector2(1000, 300));
        Assert.Equal((null, 7), (Owner.HorseCustomization.GetCustomization(horse, Places[^1]), Owner.HorseCustomization.GetItemsOnHorse(horse).Count));
        ComeBack();
        // One owned item is now off the horse, so there is something to teach again.
        Assert.NotNull(Shown<TackLesson>().Hint);
        run.Open(LocalizationEnum.TACK_CLEAR).Open(LocalizationEnum.APP_YES);
        Assert.Empty(Owner.HorseCustomization.GetItemsOnHorse(horse));
        Assert.Null(Shown<TackLesson>().Hint);

        void ComeBack() => run.Press(Key.Escape).Step(20).Open(LocalizationEnum.HUD_MENU).Open(LocalizationEnum.MENU_TACK).Step(40);
    }

    [Fact]
    public void What_another_horse_wears_has_to_be_taken_off_it_first()
    {
        using var run = Arrive();
        var (rose, other) = (Item("Cloth rose"), AddHorse("Vain"));
        Owner.Items.AddItem(rose);
        Owner.HorseCustomization.SetCustomization(rose, Places[1], other, null);
        run.Open(LocalizationEnum.HUD_MENU).Open(LocalizationEnum.MENU_TACK).Step(10);
        // The only item is on another horse, so there is nothing to drag yet and no hint.
        Assert.Null(Shown<TackLesson>().Hint);
        Dress(run, rose);
        Assert.Empty(Owner.HorseCustomization.GetItemsOnHorse(Owner.Horses.Active!));

        // The first argument is worked out before Dress runs, so the rose is taken off Vain before
        // it is dragged again.
        Dress(run.Step(60).Choose("Cloth rose").Picture("wearers").Open("Vain"), rose);
        Assert.Equal([Owner.Horses.Active!.Id], Owner.HorseCustomization.GetHorsesWithItem(rose));
    }

    /// <summary>
    /// The pointer rests on the item for ten steps before it moves, so that the hold is noticed as
    /// the start of a drag. An item that is not on screen fails at the lookup.
    /// </summary>
    private static void Dress(GameRun run, AssetDBEntryAsset item) => run.Hold(Widget.FindPlace(item.HumanName)!.Value).Step(10).MoveTo(Stage.WorldRect.Center).LetGo();
}
