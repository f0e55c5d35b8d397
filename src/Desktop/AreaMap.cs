using Bramblemane.Engine;

namespace Bramblemane.Desktop;

/// <summary>Draws an area for those who lay it out: its scene with everything in it, or bare land that has no scene yet.</summary>
internal static class AreaMap
{
    /// <summary>Answers the program's exit code.</summary>
    public static int Draw(string area, string file)
    {
        StepLoop.Step();
        if (Terrain.Current is null && Assets.Find<Landscape>(area) is { } landscape)
        {
            Terrain.Create(landscape);
        }

        if (Terrain.Current is not { } terrain)
        {
            Console.Error.WriteLine($"There is no land called \"{area}\".");
            return 1;
        }

        StepLoop.Step();
        LandMap.Save(terrain, file);
        Console.WriteLine(Path.GetFullPath(file));
        return 0;
    }
}
