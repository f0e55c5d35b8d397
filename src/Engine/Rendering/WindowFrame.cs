using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>What the desktop shows of the window: its icon, its size, and whether it fills the screen.</summary>
public static class WindowFrame
{
    /// <summary>On a screen of usual dots that has room for it.</summary>
    public static readonly (int Width, int Height) UsualSize = (1280, 720);

    private const string Preference = "full_screen";
    private const int IconSize = 128;
    private const double MostSecondsOfAlt = 2;
    private const int PicturesBetweenLooks = 60;

    private static double _altPressed = double.NegativeInfinity;
    private static (Vector2 Corner, int Width, int Height) _screen;

    /// <summary>The place that full screen would go back to may be out of sight.</summary>
    private static bool _isElsewhere;

    /// <summary>As large to the eye on every screen; a small one has room left for the window's title and the desktop's own bar.</summary>
    /// <param name="fineness">1 for usual dots, 2 where there are twice as many to a side.</param>
    public static (int Width, int Height) FindSize(int screenWidth, int screenHeight, float fineness)
    {
        const float ShareOfScreen = 0.9f;
        var most = ShareOfScreen * MathF.Min(screenWidth / (float)UsualSize.Width, screenHeight / (float)UsualSize.Height);
        var scale = MathF.Min(fineness, most);
        return ((int)MathF.Round(UsualSize.Width * scale), (int)MathF.Round(UsualSize.Height * scale));
    }

    /// <summary>
    /// Asked for every key that goes down: F11 and Alt+Enter never reach the game. Alt soon counts no more, since the desktop may
    /// have kept its release to itself, as after Alt+Tab.
    /// </summary>
    internal static bool TogglesFullScreen(KeyboardKey key)
    {
        var now = Raylib.GetTime();
        if (key is KeyboardKey.LeftAlt or KeyboardKey.RightAlt)
        {
            _altPressed = now;
        }

        var isAltDown = now - _altPressed < MostSecondsOfAlt && (Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt));
        return key == KeyboardKey.F11 || (key == KeyboardKey.Enter && isAltDown);
    }

    internal static void ToggleFullScreen()
    {
        var monitor = Raylib.GetCurrentMonitor();
        _screen = FindPlace(monitor);
        Raylib.ToggleBorderlessWindowed();
        if (_isElsewhere)
        {
            _isElsewhere = false;
            SuitScreen(monitor);
        }

        MindFocus();
        Preferences.Set(Preference, Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode) ? 1 : 0);
        Preferences.Flush();
    }

    internal static void Restore()
    {
        if (Preferences.GetInt(Preference) == 1)
        {
            Raylib.ToggleBorderlessWindowed();
            MindFocus();
        }
    }

    /// <summary>
    /// Raylib keeps a window that fills the screen above all others. On Linux that hides the desktop's bar, and is right while
    /// the player looks at it; it must not hide what the player then turns to.
    /// </summary>
    internal static void MindFocus()
    {
        if (OperatingSystem.IsLinux() && Raylib.IsWindowFocused() && Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
        {
            Raylib.SetWindowState(ConfigFlags.TopmostWindow);
        }
        else
        {
            Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        }
    }

    /// <summary>A screen that the game fills can be unplugged or get another size; the window would stay as it was, partly out of sight.</summary>
    internal static void FollowScreen()
    {
        if (Display.FrameCount % PicturesBetweenLooks != 0 || Raylib.IsWindowMinimized())
        {
            return;
        }

        var screen = FindPlace(Raylib.GetCurrentMonitor());
        if (screen == _screen)
        {
            return;
        }

        _screen = screen;

        // It has no size while the only screen is switched off.
        if (screen.Width > 0 && Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
        {
            Raylib.SetWindowSize(screen.Width, screen.Height);
            Raylib.SetWindowPosition((int)screen.Corner.X, (int)screen.Corner.Y);
            _isElsewhere = true;
        }
    }

    /// <summary>
    /// Usually the driver waits for the screen. Where its settings forbid that, or nobody sees the window, hundreds of pictures a
    /// second would only heat the machine.
    /// </summary>
    internal static void LimitPictures()
    {
        // Too close to the screen's own pace, a picture would miss its turn now and then.
        const int UsualRate = 60;
        const float Slack = 1.1f;
        var fastest = Enumerable.Range(0, Raylib.GetMonitorCount()).Select(Raylib.GetMonitorRefreshRate).Append(UsualRate).Max();
        Raylib.SetTargetFPS((int)(fastest * Slack));
    }

    /// <summary>Until the player chooses another size.</summary>
    internal static void SuitScreen(int monitor)
    {
        var (corner, screenWidth, screenHeight) = FindPlace(monitor);

        // There, sizes are counted in points, however fine the dots are.
        var fineness = OperatingSystem.IsMacOS() ? 1 : Raylib.GetWindowScaleDPI().X;
        var (width, height) = FindSize(screenWidth, screenHeight, fineness);
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((int)corner.X + ((screenWidth - width) / 2), (int)corner.Y + ((screenHeight - height) / 2));
    }

    internal static unsafe void SetIcon(string svgFile)
    {
        if (SvgPicture.Load(svgFile) is not { } picture)
        {
            return;
        }

        using var bitmap = new SKBitmap(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(IconSize / picture.Size.Y);
        canvas.DrawPicture(picture.Drawing);
        Raylib.SetWindowIcon(new Raylib_cs.Image
        {
            Data = (void*)bitmap.GetPixels(),
            Width = IconSize,
            Height = IconSize,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
    }

    private static (Vector2 Corner, int Width, int Height) FindPlace(int monitor) =>
        (Raylib.GetMonitorPosition(monitor), Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
}
