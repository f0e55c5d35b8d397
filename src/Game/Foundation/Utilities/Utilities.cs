namespace Bramblemane.Game;

/// <summary>Names objects of the loaded scenes by the path to them, and finds them again.</summary>
public static class Utilities
{
    /// <summary>The first name is that of an object at the top of any loaded scene, unless <paramref name="root"/> is given.</summary>
    public static SceneObject? FindSceneObjectByPath(string path, SceneObject? root = null)
    {
        var names = path.Split('/').AsSpan();
        if (root is null)
        {
            var first = names[0];
            names = names[1..];
            root = SceneLoader.Loaded.SelectMany(scene => scene.Roots).FirstOrDefault(candidate => candidate.Name == first);
        }

        foreach (var name in names)
        {
            root = root?.Transform.Children.FirstOrDefault(child => child.SceneObject.Name == name)?.SceneObject;
        }

        return root;
    }

    /// <summary>"Meadow:Willow/Bird"</summary>
    public static string NicifySceneObjectName(SceneObject sceneObject) => $"{sceneObject.Scene.Name}:{sceneObject.Path}";
}
