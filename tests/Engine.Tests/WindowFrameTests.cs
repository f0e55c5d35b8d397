/*
 * Checks that a window measures 1280 by 720 times the screen's fineness, but at most nine tenths
 * of the screen: at fineness 1.5, 1920 is cut to 0.9 * 1920 = 1728.
 */
namespace Bramblemane.Engine.Tests;

public class WindowFrameTests
{
    [Theory]
    [InlineData(1920, 1080, 1, 1280, 720)]
    [InlineData(3840, 2160, 2, 2560, 1440)]
    [InlineData(1920, 1080, 1.5f, 1728, 972)]
    [InlineData(1366, 768, 1, 1229, 691)]
    public void A_window_is_as_large_to_the_eye_on_every_screen_and_leaves_room_for_the_desktop(
        int screenWidth, int screenHeight, float fineness, int width, int height)
    {
        var size = WindowFrame.FindSize(screenWidth, screenHeight, fineness);
        Assert.Equal((width, height), (size.Width, size.Height));
    }
}
