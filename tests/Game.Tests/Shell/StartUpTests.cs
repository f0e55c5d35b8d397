namespace Bramblemane.Game.Tests;

public class StartUpTests
{
    [Fact]
    public void A_new_player_comes_from_the_first_picture_into_the_world_by_mouse_alone()
    {
        using var run = GameRun.OfStart();
        run.Tap("Ride out").StepUntil(() => GameLevel.IsValid && !Core.Get<SceneManager>()!.IsLoading, what: "the first area");

        Assert.Equal("springfields", GameLevel.Instance!.SceneInformation!.AnalyticsName);
    }
}
