/*
 * Checks that the level of detail settles where pictures are drawn fast enough, by feeding
 * Detail.Follow times that depend on the level it has just chosen.
 */
namespace Bramblemane.Engine.Tests;

public class DetailTests
{
    [Theory]
    [InlineData(5, 10, 1, 1)]
    [InlineData(24, 44, 0.25, 0.37)]
    [InlineData(60, 120, 0, 0)]
    public void Detail_settles_where_the_machine_keeps_up_and_outlasts_a_long_wait(double leastMilliseconds, double mostMilliseconds, float low, float high)
    {
        using var run = GameRun.OfEmptyScene();
        for (var picture = 1; picture <= 400; picture++)
        {
            // Seconds per picture: between 24 and 44 ms, a level of 0.3 costs 30 ms. Picture 350
            // takes two seconds, leaving 50 pictures to recover.
            Detail.Follow(picture == 350 ? 2 : double.Lerp(leastMilliseconds, mostMilliseconds, Detail.Level) / 1000);
        }

        Assert.InRange(Detail.Level, low, high);
    }
}
