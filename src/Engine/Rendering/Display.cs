using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Bramblemane.Engine;

public enum ScreenOrientation
{
    LandscapeLeft,
    LandscapeRight,
    Portrait,
}

/// <summary>
/// The window and the logical screen of 1334 x 750 units inside it. The picture keeps its shape and is drawn at the
/// window's real resolution. Without a window the same numbers hold and nothing is drawn.
/// </summary>
public static class Display
{
    public const int Width = 1334;
    public const int Height = 750;

    private static readonly SortedList<int, List<Action<float>>> Drawers = [];

    public static bool HasWindow { get; private set; }

    /// <summary>Counts the windows of this process; what was loaded into the video memory of one is gone with it.</summary>
    internal static int WindowNumber { get; private set; }

    /// <summary>How many frames have been drawn; without a window none ever is.</summary>
    public static long FrameCount { get; private set; }

    /// <summary>Real pixels per unit.</summary>
    public static float Scale { get; private set; } = 1;

    /// <summary>The picture's place in the window, in real pixels from its upper left corner.</summary>
    public static (int X, int Y, int Width, int Height) Picture { get; private set; } = (0, 0, Width, Height);

    /// <summary>Dots per inch as sizes in touches count them; the same everywhere, since the logical screen is.</summary>
    public static float Density => 160;

    /// <summary>The part of the logical screen that no cut-out covers: all of it, unless somebody tries out another device.</summary>
    public static Rect SafeArea { get; set; } = new(0, 0, Width, Height);

    /// <summary>The side that a cut-out would be on.</summary>
    public static ScreenOrientation Orientation { get; set; } = ScreenOrientation.LandscapeLeft;

    /// <summary>
    /// Adds a part of the picture for this run; low orders are drawn first. The drawer gets how far the moment to be
    /// shown lies between the last two steps, from 0 to 1.
    /// </summary>
    public static void AddDrawer(int order, Action<float> draw)
    {
        if (!Drawers.TryGetValue(order, out var sameOrder))
        {
            Drawers.Add(order, sameOrder = []);
        }

        sameOrder.Add(draw);
    }

    /// <summary>Draws one frame of everything, without showing it yet.</summary>
    public static void Draw(float blend)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        foreach (var drawers in Drawers.Values)
        {
            foreach (var draw in drawers)
            {
                Guard.Run(draw.Target, () => draw(blend));
            }
        }

        FrameCount++;
    }

    public static void Show() => Raylib.EndDrawing();

    /// <summary>Until another picture is drawn; over at once without a window.</summary>
    public static Wait NextPicture()
    {
        var drawn = FrameCount;
        return Wait.Until(() => FrameCount > drawn || !HasWindow);
    }

    /// <summary>Does at a quiet moment what would hold up a later picture; without a window there is none to hold up.</summary>
    public static void Rehearse(Action work)
    {
        if (HasWindow)
        {
            work();
        }
    }

    /// <summary>Saves what a player would see now as a PNG file.</summary>
    public static unsafe void SaveScreenshot(string file)
    {
        Draw(1);
        Rlgl.DrawRenderBatchActive();

        // Raylib's own would read beyond the window where the desktop enlarges everything, and write only where the old code page of Windows
        // can spell the path.
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var pixels = Rlgl.ReadScreenPixels(width, height);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using (var picture = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul), (nint)pixels))
        using (var stream = File.Create(file))
        {
            picture.Encode(stream, SKEncodedImageFormat.Png, 100);
        }

        Raylib.MemFree(pixels);
        Show();
    }

    internal static void Open(string title, (int Width, int Height)? size)
    {
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        var (width, height) = size ?? WindowFrame.UsualSize;
        WindowFailure.EndProcessIfAny(() => Raylib.InitWindow(width, height, title));
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(Width / 2, Height / 2);
        HasWindow = true;
        WindowNumber++;
        if (size is null)
        {
            WindowFrame.SuitScreen(Raylib.GetCurrentMonitor());
        }

        WindowFrame.FollowScreen();
        WindowFrame.Restore();
        FitPicture();
    }

    internal static void Close()
    {
        if (HasWindow)
        {
            Raylib.CloseWindow();
        }

        HasWindow = false;
        Drawers.Clear();
        Scale = 1;
        Picture = (0, 0, Width, Height);
        SafeArea = new Rect(0, 0, Width, Height);
        Orientation = ScreenOrientation.LandscapeLeft;
    }

    /// <summary>Rests until something happens to the window. Raylib's own rest while it is minimised would not end when it shall close.</summary>
    internal static void WaitForEvent()
    {
        Raylib.EnableEventWaiting();
        Raylib.PollInputEvents();
        Raylib.DisableEventWaiting();
    }

    /// <summary>Hands what the player did since the last call to the input queue.</summary>
    internal static void ReadDevices()
    {
        WindowFrame.FollowScreen();
        FitPicture();
        if (Input.IsScripted)
        {
            return;
        }

        if (Raylib.IsWindowFocused() != Input.HasFocus)
        {
            Input.Post(new InputEvent.FocusChanged(Raylib.IsWindowFocused()));
            WindowFrame.MindFocus();
        }

        // A fast hand has moved on since it pressed or let go, and that counts where it was.
        var (mouse, move) = (Raylib.GetMousePosition(), WindowButtons.MoveSinceChange);
        if (ToUnits(mouse - move) is var changed && changed != Input.MousePosition)
        {
            Input.Post(new InputEvent.MouseMoved(changed));
        }

        WindowButtons.Read();
        if (move != Vector2.Zero)
        {
            Input.Post(new InputEvent.MouseMoved(ToUnits(mouse)));
        }

        if (Raylib.GetMouseWheelMoveV() is var wheel && wheel != Vector2.Zero)
        {
            Input.Post(new InputEvent.WheelTurned(wheel.Y, wheel.X));
        }
    }

    /// <param name="mouse">In pixels, but on macOS in points, which are larger on a fine screen.</param>
    private static Vector2 ToUnits(Vector2 mouse)
    {
        var pixels = OperatingSystem.IsMacOS() ? mouse * Raylib.GetWindowScaleDPI() : mouse;
        return new((pixels.X - Picture.X) / Scale, Height - ((pixels.Y - Picture.Y) / Scale));
    }

    private static void FitPicture()
    {
        if (Raylib.IsWindowMinimized())
        {
            // On Windows it has no size then.
            return;
        }

        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Scale = MathF.Min(width / (float)Width, height / (float)Height);
        var (shownWidth, shownHeight) = ((int)MathF.Round(Width * Scale), (int)MathF.Round(Height * Scale));
        Picture = ((width - shownWidth) / 2, (height - shownHeight) / 2, shownWidth, shownHeight);
    }
}
