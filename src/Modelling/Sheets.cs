/*
 * Turns baked models into numbered PNG pages, each a grid of 8 by 4 cells. Draw links the needed
 * content into a temporary folder, starts a host on it and has DrawModels and then DrawMoves fill
 * page after page. Both place bodies with Stand and finish a page with Save, which takes the
 * picture and clears the scene. A cell's number, row * 8 + column, ties the two halves together:
 * Stand derives a body's place from it, and the drawer set up in Begin uses it as the index into
 * _labels.
 */
using Raylib_cs;

namespace Bramblemane.Modelling;

/// <summary>
/// Draws contact sheets with the game's own renderer: every model from three sides, and every movement in eight frames,
/// so that each is looked at before it is used.
/// </summary>
public sealed class Sheets : IGame
{
    private const int Columns = 8;
    private const int Rows = 4;
    private const int Width = 1920;

    /// <summary>The picture's height in cells; what is left over is room for the labels.</summary>
    private const float Height = Columns * (float)Display.Height / Display.Width;

    /// <summary>What moving bodies wear on their sheets.</summary>
    private static readonly Dictionary<string, string[]> Dress = new()
    {
        ["Horse"] = ["HorseBody", "HorseEyes", "HorseManeLong", "HorseTailFull"],
        ["Foal"] = ["HorseBody", "HorseEyes", "HorseManeShort", "HorseTailSlim"],
        ["Alpaca"] = ["AlpacaBody", "AlpacaEyes"],
        ["Person"] = ["PersonBody", "PersonHead", "PersonEyes", "HairPonytail", "Jacket", "Breeches", "Boots"],
    };

    /// <summary>
    /// One entry per cell of the current page, in cell order. The drawer reads it whenever it
    /// draws, so it has to be complete before Save and is cleared for each page.
    /// </summary>
    private readonly List<string> _labels = [];

    public string Title => "Contact sheets";

    /// <param name="modelFolder">Where the build puts the models that it has baked.</param>
    public static int Draw(string contentFolder, string modelFolder, string outputFolder)
    {
        // The game's own kinds of entry are unknown here; only looks and light are needed.
        var work = Directory.CreateTempSubdirectory("bramblemane-sheets-").FullName;
        Directory.CreateSymbolicLink(Path.Combine(work, "engine"), Path.GetFullPath(Path.Combine(contentFolder, "engine")));
        Directory.CreateSymbolicLink(Path.Combine(work, "looks"), Path.GetFullPath(Path.Combine(contentFolder, "looks")));
        Directory.CreateSymbolicLink(Path.Combine(work, "models"), Path.GetFullPath(modelFolder));

        Directory.CreateDirectory(outputFolder);
        var sheets = new Sheets();
        using (var host = GameHost.Start(sheets, new RunOptions
        {
            ContentFolder = work,
            ProfileFolder = Path.Combine(work, "profile"),
            WindowSize = (Width, Width * Display.Height / Display.Width),
        }))
        {
            var names = Directory.GetFiles(Path.Combine(work, "models"), "*" + ModelFile.Extension)
                .Select(file => Path.GetFileNameWithoutExtension(file)!).Order(StringComparer.Ordinal).ToArray();
            sheets.DrawModels(host!, names, outputFolder);
            sheets.DrawMoves(host!, outputFolder);
        }

        // Deleting without recursion removes a link and leaves the folder it leads to. By now the
        // host is disposed, and what remains in the work folder is its own.
        foreach (var folder in (ReadOnlySpan<string>)["engine", "looks", "models"])
        {
            Directory.Delete(Path.Combine(work, folder));
        }

        Directory.Delete(work, recursive: true);
        return 0;
    }

    public void Begin(RunOptions options)
    {
        SceneLoader.Create("Sheet");
        var camera = SceneObject.Create("camera");
        camera.Transform.Position = new Vector3(0, 0, -1.5f);
        var view = camera.Add<Camera>();
        view.IsOrthographic = true;
        // Half the picture's height in cells, so that one unit of the scene is one cell's width
        // and x runs from -4 to 4.
        view.OrthographicSize = Height / 2;
        view.ShowsSky = false;
        view.Background = Rgba.Parse("CFDCDC");
        Display.AddDrawer(100, _ =>
        {
            for (var label = 0; label < _labels.Count; label++)
            {
                var (column, row) = (label % Columns, label / Columns);
                Raylib.DrawText(
                    _labels[label], 6 + (column * Width / Columns), 4 + (int)(row * Height / Rows * Width / Columns), 20, new Color(40, 50, 50, 255));
            }
        });
    }

    public void End()
    {
    }

    private void DrawModels(GameHost host, string[] names, string folder)
    {
        // Three sides of two models fill a row.
        var shown = names.Where(name => Models.Find(name)!.Parts.Length > 0).ToArray();
        // Eight models fill a page, so 17 models make pages 01, 02 and 03, the last with one
        // model.
        foreach (var (page, models) in shown.Chunk(Rows * 2).Index())
        {
            var things = new List<SceneObject>();
            _labels.Clear();
            foreach (var (index, name) in models.Index())
            {
                for (var side = 0; side < 4; side++)
                {
                    // The fourth cell stays empty but still gets a label, or the names after it
                    // would slip to the wrong cells.
                    _labels.Add(side == 0 ? name : "");
                    var file = Models.Find(name)!;
                    if (side < 3)
                    {
                        things.Add(Stand([name], file, null, 0, (index * 4) + side, 215 - (side * 90)));
                    }
                }
            }

            Save(host, things, Path.Combine(folder, $"models-{page + 1:00}.png"));
        }
    }

    private void DrawMoves(GameHost host, string folder)
    {
        foreach (var (body, dress) in Dress)
        {
            // The body's own file gives the clips and the skeleton, while the meshes come from the
            // dress; so the foal moves by its own clips in the horse's skin.
            var file = Models.Find(body)!;
            foreach (var (page, clips) in file.Clips.Chunk(Rows).Index())
            {
                var things = new List<SceneObject>();
                _labels.Clear();
                foreach (var (row, clip) in clips.Index())
                {
                    for (var step = 0; step < Columns; step++)
                    {
                        _labels.Add(step == 0 ? $"{body} {clip.Name}" : "");
                        // A loop's frames leave out the end, which equals the start, so its eight
                        // pictures divide the whole: 40 frames show 0, 5, 10 and so on to 35.
                        // Other clips include their end, and dividing by 7 makes the last picture
                        // show the last frame.
                        var frame = (int)(step / (clip.IsLoop ? 8f : 7f) * (clip.IsLoop ? clip.Frames.Count : clip.Frames.Count - 1));
                        things.Add(Stand(dress, file, clip, frame, (row * Columns) + step, 118));
                    }
                }

                Save(host, things, Path.Combine(folder, $"moves-{body}-{page + 1:00}.png"));
            }
        }
    }

    private static void Save(GameHost host, List<SceneObject> things, string path)
    {
        // The host must run between placing the things and taking the picture, and they are
        // destroyed only afterwards, which leaves the scene empty for the next page.
        host.Run(Clock.Step + 2);
        Display.SaveScreenshot(path);
        Console.WriteLine(path);
        foreach (var thing in things)
        {
            thing.Destroy();
        }
    }

    private static SceneObject Stand(string[] models, ModelFile body, ClipData? clip, int frame, int cell, float turn)
    {
        var low = new Vector3(float.PositiveInfinity);
        var high = new Vector3(float.NegativeInfinity);
        // The box is measured on the finest meshes at rest, not on the posed frame. Size and place
        // therefore stay the same through all frames of a clip, and a jump or a step shows as
        // movement within the cells.
        foreach (var vertex in models.SelectMany(model => Models.Find(model)!.Parts).SelectMany(part => part.Levels[0].Vertices))
        {
            low = Vector3.Min(low, vertex.Position);
            high = Vector3.Max(high, vertex.Position);
        }

        var size = high - low;
        // A still model is scaled by the diagonal of its box, so no turn makes it wider than a
        // cell. A moving one is scaled by height or depth: 2 high and 2.4 deep compares 2 with 1.8
        // and gives 0.36.
        var scale = clip is null ? 1 / size.Length() : 0.72f / MathF.Max(size.Y, 0.75f * size.Z);
        // The yaw applies first and the tilt second, so the tilt towards the camera is the same
        // from every side.
        var spin = Turn.FromDegrees(new Vector3(-14, 0, 0)) * Turn.Yaw(turn);
        var thing = SceneObject.Create("thing");
        var place = new Vector3(
            (cell % Columns) + 0.5f - (Columns / 2f), (Height / 2) - (((cell / Columns) + 0.53f) * Height / Rows), 0);
        thing.Transform.LocalRotation = spin;
        thing.Transform.LocalScale = new Vector3(scale);
        // Takes off the box's centre, turned and scaled like the body, so that this centre and not
        // the model's origin lands on the cell's place.
        thing.Transform.Position = place - (Vector3.Transform((low + high) / 2, spin) * scale);
        if (clip is not null)
        {
            var pose = thing.Add<SkeletonPose>();
            // Sculpture.Bake gives clips only to files with a rig, so a body with a clip has a
            // skeleton. The frame must come from that same body, as its poses follow the order of
            // the skeleton's bones.
            pose.Use(body.Skeleton!);
            clip.Frames[frame].CopyTo(pose.Bones);
            pose.Changed();
        }

        foreach (var model in models)
        {
            var part = SceneObject.Create(model, thing.Transform);
            if (Models.Find(model)!.Skeleton is null)
            {
                part.Add<MeshRenderer>().Model = model;
            }
            else
            {
                part.Add<SkinnedRenderer>().Model = model;
            }
        }

        return thing;
    }
}
