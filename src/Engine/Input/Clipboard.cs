using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>The system's clipboard, which may hold a picture or nothing; without a window a text that only this run sees.</summary>
public static class Clipboard
{
    private static string _ownText = "";

    static Clipboard() => RunStatics.Register(() => _ownText = "");

    public static string Text
    {
        get => Display.HasWindow ? Raylib.GetClipboardText_() ?? "" : _ownText;
        set
        {
            _ownText = value;
            if (Display.HasWindow)
            {
                Raylib.SetClipboardText(value);
            }
        }
    }
}
