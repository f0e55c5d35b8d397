using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Finds objects of the loaded scenes by name or path, and puts things into words for the log.</summary>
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

    /// <summary>The first of that name, depth first and <paramref name="from"/> itself included.</summary>
    public static Transform? FindTransform(Transform from, string findName) =>
        from.SceneObject.Descend().FirstOrDefault(candidate => candidate.Name == findName)?.Transform;

    /// <summary>"1023 B", "1.5 KB"</summary>
    public static string GetBytesReadable(long bytes)
    {
        const int BitsPerUnit = 10;
        string[] units = ["B", "KB", "MB", "GB", "TB", "PB", "EB"];
        var unit = (int)Int128.Log2(Int128.Abs(bytes)) / BitsPerUnit;
        var value = unit == 0 ? bytes : (bytes >> ((unit - 1) * BitsPerUnit)) / 1024.0;
        return string.Create(CultureInfo.InvariantCulture, $"{value:0.###} {units[unit]}");
    }

    /// <summary>"Meadow:Willow/Bird"</summary>
    public static string NicifySceneObjectName(SceneObject sceneObject) => $"{sceneObject.Scene.Name}:{sceneObject.Path}";
}
