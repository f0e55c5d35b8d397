/*
 * Prints version, seed and profile, then the entries of the build manifest, if there is one in the
 * assets folder. It only reads, and Add turns each pair into a line of text.
 */
using System.Text.Json.Nodes;

namespace Bramblemane.Game.DebugMenu;

/// <summary>Tells which build this is, for reports of faults.</summary>
public sealed class BuildPage : Page
{
    public override string Title => "Build";

    /// <summary>
    /// The page reads nothing from an area, so it does not ask for one.
    /// </summary>
    protected override bool NeedsArea => false;

    protected override void Setup()
    {
        Add("Version", Core.Version);
        Add("Build number", Core.BuildNumber);
        Add("Build date", Core.BuildVersion?.BuildDate);
        Add("Seed", Chance.Seed);
        Add("Profile", Profile.AccountFolder);

        Rows.AddHeading("Manifest");
        var manifest = Path.Combine(Assets.Folder, "BuildManifest.json");
        if (!File.Exists(manifest))
        {
            Add("No build data found", "");
            return;
        }

        // The manifest's root must be a JSON object; another kind makes AsObject throw.
        foreach (var (name, value) in JsonNode.Parse(File.ReadAllText(manifest))!.AsObject())
        {
            Add(name, value);
        }
    }

    /// <summary>
    /// A null value leaves the part after the colon empty.
    /// </summary>
    private void Add(string name, object? value) => Rows.AddText($"{name}: {value}");
}
