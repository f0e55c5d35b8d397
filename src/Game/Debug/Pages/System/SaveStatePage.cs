/*
 * Lists the available snapshots with a toggle each and can capture the running game as a new one.
 * A toggle only stores the selected name. Capturing runs as a routine that waits for the storage,
 * writes the folder and then has the page show where it is.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Chooses the snapshot that the next start plays, and captures new ones.</summary>
public sealed class SaveStatePage : Page
{
    /// <summary>
    /// Empty until a capture has been made from this page; Setup then shows the path.
    /// </summary>
    private string _capturedFolder = "";

    public override string Title => "Stave States";

    public override bool AvailableForTesters => true;

    protected override bool NeedsArea => false;

    protected override void Setup()
    {
        Rows.AddHeading(SaveState.IsPlayingSnapshot ? "You are playing a snapshot" : "You are playing your own game");
        Rows.AddText("A choice counts from the next start with --debug. A snapshot has an account of its own; switch it off to return to yours.");
        foreach (var name in SaveState.AvailableSaves())
        {
            // Only one name is stored, so turning a snapshot on replaces the earlier choice.
            Rows.Add(name).Toggle("Play it", name == SaveState.CurrentSelectedSave, isOn => SaveState.CurrentSelectedSave = isOn ? name : "");
        }

        // Disabled without a loaded user, since the capture is made from that user.
        Rows.Add("This game as a new snapshot").Button("Capture", () => StartRoutine(CoCapture()), User.IsLoaded);
        if (_capturedFolder.Length > 0)
        {
            Rows.AddText($"Move this folder into content/players: {_capturedFolder}");
        }
    }

    private IEnumerator<Wait?> CoCapture()
    {
        // Waits until the storage reports that it is saved, so the capture does not start with a
        // save still pending.
        yield return Wait.Until(() => Core.Require<StorageManager>().IsSaved);
        // Invariant formatting keeps the folder name independent of the machine's language, and
        // the time keeps captures of different seconds apart.
        var name = FormattableString.Invariant($"Save {Clock.LocalNow:yyyyMMdd-HHmmss}");
        _capturedFolder = SaveCapture.Save(User, Path.Combine(Profile.Folder, "captured"), name);
        // The capture ends after the click was handled, so the rows must be marked for the new
        // path to appear.
        Rows.MarkStale();
    }
}
