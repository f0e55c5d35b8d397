/*
 * Runs one of three build commands, chosen by the first argument and the exact number of
 * arguments. Each branch returns its own exit code; a call that matches none of them prints the
 * usage to the error stream and returns 2.
 */
using Bramblemane.Modelling;

if (args is ["bake", var described, var baked])
{
    ContentTypes.AddFrom(typeof(Sculpture).Assembly);
    string[] reading = ["/Engine/Content/", "/Engine/Mathematics/"];
    var modelBakery = new Bakery<Sculpture>(
        "models", sculpture => sculpture.Name + ModelFile.Extension, [.. reading, "/Engine/Models/", "/Modelling/"], (sculpture, file) => sculpture.Bake().Save(file));
    var soundBakery = new Bakery<SoundRecording>(
        "sounds", recording => recording.FileName, [.. reading, "/Engine/Audio/Synthesis/"], (recording, file) => recording.Save(file));
    // Sounds are baked only once the models have succeeded, as && stops at the first false; either
    // failure gives exit code 1.
    return modelBakery.Bake(described, baked) && soundBakery.Bake(described, baked) ? 0 : 1;
}

if (args is ["pack", var entries, var pack])
{
    return Packing.Pack(entries, pack);
}

if (args is ["sheets", var content, var models, var pictures])
{
    return Sheets.Draw(content, models, pictures);
}

Console.Error.WriteLine("""
    Bramblemane.Modelling
      bake CONTENT OUTPUT        makes the files of models and sounds whose descriptions changed
      pack CONTENT OUTPUT        puts all entries but those of the models into one file, which the game reads at once
      sheets CONTENT MODELS OUTPUT
                                 draws every model from three sides and every movement in eight frames
    """);
return 2;
