namespace Bramblemane.Game.Tests;

/// <summary>What no eye would notice on a picture of a model, but every player on a moving one.</summary>
public class ModelTests
{
    /// <summary>Surfaces that are open on purpose: nobody sees their undersides.</summary>
    private static readonly string[] OpenParts = ["eyes", "mane", "tail", "hair"];

    private static readonly Dictionary<string, ModelFile> Models = Directory
        .GetFiles(Path.Combine(new RunOptions().ContentFolder, "models"), "*" + ModelFile.Extension)
        .ToDictionary(file => Path.GetFileNameWithoutExtension(file)!, ModelFile.Load);

    [Fact]
    public void Skins_are_closed_and_turned_outwards()
    {
        var faults = new List<string>();
        foreach (var (place, mesh) in Meshes(part => !OpenParts.Contains(part.Name)))
        {
            var edges = new Dictionary<(int, int), int>();
            var volume = 0.0;
            for (var corner = 0; corner < mesh.Indices.Length; corner += 3)
            {
                var (first, second, third) = (mesh.Indices[corner], mesh.Indices[corner + 1], mesh.Indices[corner + 2]);
                foreach (var edge in (ReadOnlySpan<(int, int)>)[(first, second), (second, third), (third, first)])
                {
                    edges[edge] = edges.GetValueOrDefault(edge) + 1;
                }

                volume += Vector3.Dot(
                    mesh.Vertices[first].Position,
                    Vector3.Cross(mesh.Vertices[second].Position, mesh.Vertices[third].Position));
            }

            var open = edges.Count(edge => edges.GetValueOrDefault((edge.Key.Item2, edge.Key.Item1)) != edge.Value);
            if (open > 0 || volume <= 0)
            {
                faults.Add($"{place}: {open} open edges, volume {volume / 6:F4}");
            }
        }

        Assert.Empty(faults);
    }

    [Fact]
    public void Weights_add_up_to_one()
    {
        var faults = Meshes(_ => true).Where(entry => entry.Mesh.Vertices.Any(vertex =>
            vertex.Weights.X + vertex.Weights.Y + vertex.Weights.Z + vertex.Weights.W != 255));
        Assert.Empty(faults.Select(entry => entry.Place));
    }

    private static IEnumerable<(string Place, MeshData Mesh)> Meshes(Func<ModelPart, bool> isWanted) =>
        from model in Models
        from part in model.Value.Parts
        where isWanted(part)
        from level in part.Levels.Index()
        select ($"{model.Key} {part.Name} level {level.Index}", level.Item);
}
