using Bramblemane.Game;
using Raylib_cs;

namespace Bramblemane.Bench;

/// <summary>
/// What pictures of the first areas cost at 1280 x 720, with six horses or people in view, and how the engine's own work compares
/// with drawing the same meshes by bare calls. Needs a display.
/// </summary>
public sealed class PictureBenchmark : Benchmark
{
    private const int Pictures = 60;
    private const int PropsAcross = 24;

    public override IEnumerable<Figure> Measure()
    {
        if (!OperatingSystem.IsWindows() && Environment.GetEnvironmentVariable("DISPLAY") is null or "")
        {
            Console.WriteLine("  left out: there is no display");
            yield break;
        }

        yield return Measure("gallery herd", "a step and a picture of the meadow with 6 horses");
        yield return Measure("gallery wornstone", "a step and a picture of the village square with 6 people");
        yield return MeasureAgainstBareCalls();
    }

    private static Figure Measure(string scene, string name)
    {
        using var shown = new Shown(scene);
        Detail.Fix(0.5f);
        return new Figure(name, 40, Median(Pictures, () =>
        {
            StepLoop.Step();
            Display.Draw(0.5f);
            Display.Show();
        }));
    }

    /// <summary>Hundreds of props of a few kinds, once as renderers of a scene and once by the window library alone.</summary>
    private static Figure MeasureAgainstBareCalls()
    {
        using var shown = new Shown("gallery props");
        var model = Models.Find("boulder")!.Parts[0].Levels[0];
        var camera = Camera.Main!;
        for (var index = 0; index < PropsAcross * PropsAcross; index++)
        {
            var prop = SceneObject.Create("prop");
            prop.Transform.Position = PlaceOf(index);
            prop.Add<MeshRenderer>().Model = "boulder";
        }

        StepLoop.Step();
        var ours = Median(Pictures, () =>
        {
            Display.Draw(1);
            Display.Show();
        });

        camera.Enabled = false;
        using var bare = new BareMesh(model);
        var eye = new Camera3D(
            camera.Transform.Position * new Vector3(1, 1, -1),
            (camera.Transform.Position + camera.Transform.Forward) * new Vector3(1, 1, -1),
            Vector3.UnitY, camera.FieldOfView, CameraProjection.Perspective);
        var theirs = Median(Pictures, () =>
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Color.Black);
            Raylib.BeginMode3D(eye);
            for (var index = 0; index < PropsAcross * PropsAcross; index++)
            {
                bare.Draw(PlaceOf(index) * new Vector3(1, 1, -1));
            }

            Raylib.EndMode3D();
            Raylib.EndDrawing();
        });
        return new Figure($"{PropsAcross * PropsAcross} props, against the same meshes by bare calls", 1.3, ours / theirs, "x");
    }

    private static Vector3 PlaceOf(int index) =>
        new((index % PropsAcross) - (PropsAcross / 2f), 0, (index / PropsAcross) + 4);

    /// <summary>A run with a window that shows one scene.</summary>
    private sealed class Shown : IDisposable
    {
        private readonly string _profile = Directory.CreateTempSubdirectory("bramblemane-bench-").FullName;
        private readonly GameHost _host;

        public Shown(string scene)
        {
            _host = GameHost.Start(new BramblemaneGame(), new RunOptions { ProfileFolder = _profile, SceneName = scene })!;

            // An area is worked out while steps go on; an empty screen would be quick to draw.
            while (SceneLoader.Find(scene) is null)
            {
                StepLoop.Step();
                Thread.Sleep(1);
            }

            StepLoop.Step();
        }

        public void Dispose()
        {
            _host.Dispose();
            Directory.Delete(_profile, recursive: true);
        }
    }

    /// <summary>The mesh as the window library keeps and draws it by itself.</summary>
    private sealed unsafe class BareMesh : IDisposable
    {
        private readonly Raylib_cs.Material _material = Raylib.LoadMaterialDefault();
        private Mesh _mesh;

        public BareMesh(MeshData data)
        {
            _mesh = new Mesh(data.Vertices.Length, data.Indices.Length / 3);
            _mesh.AllocVertices();
            _mesh.AllocNormals();
            _mesh.AllocColors();
            _mesh.AllocIndices();
            for (var index = 0; index < data.Vertices.Length; index++)
            {
                var vertex = data.Vertices[index];
                _mesh.VerticesAs<Vector3>()[index] = vertex.Position * new Vector3(1, 1, -1);
                _mesh.NormalsAs<Vector3>()[index] = vertex.Normal * new Vector3(1, 1, -1);
                _mesh.ColorsAs<Color>()[index] = new Color(vertex.Paint.X, vertex.Paint.Y, vertex.Paint.Z, (byte)255);
            }

            data.Indices.CopyTo(_mesh.IndicesAs<ushort>());
            Raylib.UploadMesh(ref _mesh, false);
        }

        public void Draw(Vector3 place) => Raylib.DrawMesh(_mesh, _material, Matrix4x4.Transpose(Matrix4x4.CreateTranslation(place)));

        public void Dispose()
        {
            Raylib.UnloadMesh(_mesh);
            Raylib.UnloadMaterial(_material);
        }
    }
}
