namespace Bramblemane.Game.Tests;

public class ContentTests
{
    [Fact]
    public void Content_has_no_mistakes()
    {
        using var run = GameRun.OfGame();
        Assert.Empty(Assets.Index.Problems.Concat(Assets.Index.CheckRules()));
    }
}
