using Bramblemane.Engine;
using Bramblemane.Game;

namespace Bramblemane.Desktop;

/// <summary>Draws an area for those who lay it out: its scene with everything in it, or bare land that has no scene yet.</summary>
internal static class AreaMap
{
    /// <summary>Answers the program's exit code.</summary>
    public static int Draw(string area, string file)
    {
        string[] scenes = Assets.Find<SceneAsset>(area) is { } place ? [.. place.Scenes.OfType<SceneLinkAsset>().Select(link => link.SceneName)] : [area];
        foreach (var loading in scenes.Select(SceneLoader.LoadAdditive))
        {
            while (loading is { IsDone: false })
            {
                StepLoop.Step();
            }
        }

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
        var spawners = SceneLoader.FindAll<SpawnerBase>();
        LandMap.Save(terrain, file, spawners.SelectMany(spawner => spawner.SpawnPoints.Select(point => (point.Transform.Position, spawner.GizmoColor))));
        Console.WriteLine(Path.GetFullPath(file));
        return 0;
    }
}
