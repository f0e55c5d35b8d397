using Raylib_cs;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>What the desktop shows of the window: its icon, and whether it fills the screen.</summary>
internal static class WindowFrame
{
    private const string Preference = "full_screen";
    private const int IconSize = 128;

    /// <summary>F11 and Alt+Enter, which never reach the game.</summary>
    public static bool TogglesFullScreen(KeyboardKey key) =>
        key == KeyboardKey.F11 || (key == KeyboardKey.Enter && (Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt)));

    public static void ToggleFullScreen()
    {
        Raylib.ToggleBorderlessWindowed();
        Preferences.Set(Preference, Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode) ? 1 : 0);
        Preferences.Flush();
    }

    public static void Restore()
    {
        if (Preferences.GetInt(Preference) == 1)
        {
            Raylib.ToggleBorderlessWindowed();
        }
    }

    public static unsafe void SetIcon(string svgFile)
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
}
