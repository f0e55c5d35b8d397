/*
 * Checks the rows that tell the player what was picked up, by raising pick-up events on the static
 * event bus and stepping the run before reading them as text. PickUp feeds one item in, and Shown
 * joins the rows in list order as name and label.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class PickedUpListTests
{
    private static IReadOnlyList<PickedUpItemListItem> Rows => SceneLoader.FindAll<PickedUpItemList>().Single().PickedUpItems;

    private static string Shown =>
        string.Join(", ", Rows.Select(row => $"{row.Item?.Name ?? row.CurrencyType.ToString()} {row.SceneObject.GetInChildren<Label>()!.Text}"));

    [Fact]
    public void Each_kind_gets_one_row_and_the_rows_leave_a_second_apart()
    {
        using var run = Begin().Step(60);
        PickUp("Carrot");
        // Neither this item nor a currency amount of 0 gets a row.
        PickUp("Nothing");
        EventManager<Player.PickedUpCurrencyEvent>.Invoke(new(CurrencyType.Hard, 0));
        Owner.Currency.PickupSoft(12);
        PickUp("Daisy");
        run.Step(30);
        PickUp("Carrot");
        run.Step(20).Picture("picked up");
        Assert.Equal("Carrot +2, Soft +12, Daisy +1", Shown);

        run.Step(50);
        // Both selects are lazy, so each Shown is read straight after its own 60 steps.
        Assert.Equal(["Soft +12, Daisy +1", "Daisy +1", ""], Enumerable.Range(0, 3).Select(_ => run.Step(60)).Select(_ => Shown));
    }

    [Fact]
    public void More_of_the_same_fetches_a_fading_row_back()
    {
        using var run = Begin().Step(60);
        PickUp("Carrot");
        // The second carrot arrives ten steps into the fade, and the row must return to alpha 1.
        run.StepUntil(() => Rows[0].IsFadingOut).Step(10);
        PickUp("Carrot");
        run.Step(55);
        Assert.Equal(("Carrot +2", 1), (Shown, Rows[0].SceneObject.GetInChildren<CanvasGroup>()!.Alpha));
        run.StepUntil(() => Rows.Count == 0, mostSeconds: 1);
    }

    private static void PickUp(string item) =>
        EventManager<Player.PickedUpItemEvent>.Invoke(new(Assets.Get<AssetDBEntryAsset>(item), 1, FirstTimePickedUp: false));
}
