/*
 * Checks when the icon manager hands out a picture it already has and when it makes a new one, and
 * that a waiting cell gets its icon in the end. Both tests compare sprites or cells from a running
 * game, reached through Icons.
 */
namespace Bramblemane.Game.Tests;

/// <summary>Which picture answers which request.</summary>
public sealed class IconTests
{
    private static ObjectScreenshotterManager Icons => Core.Get<ObjectScreenshotterManager>()!;

    [Fact]
    public void A_picture_is_taken_once_for_each_subject_framing_and_size()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Screens" });
        run.WaitForArea();
        var hair = Assets.Get<AssetDBEntryAsset>("Top bun, red");
        Assert.Same(Icons.GetSprite(hair), Icons.GetSprite(hair));
        Assert.NotSame(Icons.GetSprite(hair), Icons.GetSpriteWithSize(hair, 64, 64));
        // Of makes a new request each time, and the pictures differ although the template is the
        // same: they are kept by request, not by what is shown.
        Assert.NotSame(Icons.GetSprite(ObjectScreenshotterAsset.Of(hair.TemplateWorld!)), Icons.GetSprite(ObjectScreenshotterAsset.Of(hair.TemplateWorld!)));

        var sitter = hair.Screenshot!.GetTemplate()!;
        Assert.Equal(3, sitter.Transform.Find("Head/Hair Attachment")!.Children.Count);
        sitter.Destroy();

        var horses = Core.Get<UserManager>()!.LocalUser.Horses;
        var active = Assets.Get<BaseScreenshotterAsset>("Active horse portrait");
        var (first, picture) = (horses.Active!, Icons.GetSprite(active));
        Assert.Same(picture, Icons.GetSprite(Icons.GetCreateCachedBy(Assets.Get<HorseScreenshotterAsset>("Horse portrait"), first)));
        // The twin has the same model, yet the portrait must change, because it belongs to the
        // horse and not to its looks.
        horses.SetActive(horses.Add(first.HorseModel, "Twin", isNew: false, AnimalSourceType.Given));
        Assert.NotSame(picture, Icons.GetSprite(active));
    }

    [Fact]
    public void A_cell_that_was_hidden_while_it_waited_still_gets_its_icon()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery windows" }).Step(5);

        // Somebody else uses up this step's time.
        for (var size = 1; Icons.QueueLength == 0; size++)
        {
            Icons.GetAsyncSpriteWithSize(Assets.Get<AssetDBEntryAsset>("Carrot"), size, size, _ => { });
        }

        var cell = Assets.Get<Template>("ItemCell").Instantiate().Get<UIItemController>()!;
        cell.Setup(Assets.Get<AssetDBEntryAsset>("Beet"));
        cell.SceneObject.ActiveSelf = false;
        run.Step(5);
        Assert.False(cell.IsImageLoaded);
        cell.SceneObject.ActiveSelf = true;
        run.StepUntil(() => cell.IsImageLoaded, 1, "the icon");
    }
}
