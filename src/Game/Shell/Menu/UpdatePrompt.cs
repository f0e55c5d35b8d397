/*
 * Compares the running version with two numbers from the server's title data and, when it is
 * behind, queues a window that tells the player. Without a connection, or with data that cannot be
 * read, it does nothing. The comparison itself is static and depends on its two arguments alone.
 */
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>Tells players of a newer version, and stops those whose version the server no longer understands.</summary>
public sealed class UpdatePrompt : Component
{
    private const string TitleDataKey = "versions";

    /// <summary>Before this one nobody needs to be told: the game is not out yet.</summary>
    private static readonly Version FirstRelease = new(1, 0, 0);

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    [Required]
    [Authored]
    [Opens<NewVersionAvailableWindow>]
    private WindowHandle? _windowNewVersionAvailable;

    public enum Need
    {
        None,
        Optional,
        Forced,
    }

    /// <summary>What the server's versions, <c>{"android_min": "1.4.0", "android_latest": "1.5.2"}</c>, ask of an installed one.</summary>
    public static Need Compare(string installed, string? versions)
    {
        // With the numbers above, 1.3.0 gives Forced, 1.4.0 gives Optional and 1.5.2 gives None.
        // Parts compare as numbers, so 1.10.0 is newer than 1.9.0, while "1.5" counts as older
        // than "1.5.0".
        if (!Version.TryParse(installed, out var own) || own < FirstRelease || ReadVersions(versions) is not var (least, latest) || own >= latest)
        {
            return Need.None;
        }

        return own < least ? Need.Forced : Need.Optional;
    }

    public void CheckForNewVersion()
    {
        if (!_backendManager.IsConnected || Compare(Core.Version, _backendManager.TitleData.GetValueOrDefault(TitleDataKey)) is not (not Need.None and var need))
        {
            return;
        }

        _sequenceManager.Enqueue(SequenceOrderType.HUD_Notification, step =>
        {
            var window = _uiManager.OpenWindow<NewVersionAvailableWindow>(_windowNewVersionAvailable!, window => window.Setup(need == Need.Forced));
            // The step stays open until the window closes, and is finished from there.
            window?.OnWindowClosed += _ => _sequenceManager.Finish(step);
        });
    }

    /// <summary>
    /// Null unless both numbers are there and parse; one alone is not enough, and Compare then
    /// answers None.
    /// </summary>
    private static (Version Least, Version Latest)? ReadVersions(string? text)
    {
        try
        {
            var versions = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text ?? "{}") ?? [];
            return Version.TryParse(versions.GetValueOrDefault("android_min").ToString(), out var least)
                && Version.TryParse(versions.GetValueOrDefault("android_latest").ToString(), out var latest) ? (least, latest) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
