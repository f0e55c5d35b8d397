namespace Bramblemane.Game.Tests;

public class CoreTests
{
    [Fact]
    public void The_run_wide_managers_are_there_from_the_first_step_on()
    {
        using var run = GameRun.OfGame().Step(2);

        Assert.NotNull(Core.Instance);
        Assert.Same(Core.Instance.SceneObject.Get<VendorManager>(), Core.Get<VendorManager>());
        Assert.Same(SceneLoader.WholeRun, Core.Instance.SceneObject.Scene);
    }
}
