/*
 * Turns drawn meshes and a camera into raylib's own form once, in the constructor, and draws that
 * fixed picture again with each Draw. Upload keeps one raylib mesh for each MeshData key, so
 * meshes drawn in several places share it and Dispose unloads it once. Raylib's window has to be
 * open before an instance is made, as the material and the meshes go to the graphics card.
 */
using Raylib_cs;

namespace Bramblemane.Bench;

/// <summary>
/// The meshes of one picture as the window library keeps and draws them by itself: one call for each, in plain colours,
/// without light, shadows, bones, sky, smoothing or HUD.
/// </summary>
internal sealed unsafe class BareScene : IDisposable
{
    /// <summary>Our triangles run the other way round than the library's.</summary>
    private const int CullFront = 0, CullBack = 1;

    /// <summary>The library's axes are right-handed.</summary>
    private static readonly Vector3 Mirror = new(1, 1, -1);

    private readonly Raylib_cs.Material _material = Raylib.LoadMaterialDefault();
    private readonly Dictionary<MeshData, Mesh> _meshes = [];
    private readonly (Mesh Mesh, Matrix4x4 World)[] _draws;
    private readonly Camera3D _eye;

    public BareScene(IEnumerable<DrawnMesh> drawn, Camera camera)
    {
        var place = camera.Transform.Position;
        // Position and target are both mirrored: an eye at (1, 2, 3) looking along +z becomes one
        // at (1, 2, -3) looking at (1, 2, -4).
        _eye = new Camera3D(place * Mirror, (place + camera.Transform.Forward) * Mirror, Vector3.UnitY, camera.FieldOfView, CameraProjection.Perspective);
        // The mirror comes after the world matrix, and the transpose turns the row vectors of
        // System.Numerics into raylib's column vectors.
        _draws = [.. drawn
            .Where(one => !one.IsShadow)
            .Select(one => (Upload(one.Mesh), Matrix4x4.Transpose(one.World * Matrix4x4.CreateScale(Mirror))))];
    }

    public void Draw()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        Raylib.BeginMode3D(_eye);
        Rlgl.SetCullFace(CullFront);
        foreach (var (mesh, world) in _draws)
        {
            Raylib.DrawMesh(mesh, _material, world);
        }

        // The cull face is a setting of the library that outlives the frame, so the usual one is
        // put back.
        Rlgl.SetCullFace(CullBack);
        Raylib.EndMode3D();
        Raylib.EndDrawing();
    }

    public void Dispose()
    {
        foreach (var mesh in _meshes.Values)
        {
            Raylib.UnloadMesh(mesh);
        }

        Raylib.UnloadMaterial(_material);
    }

    private Mesh Upload(MeshData data)
    {
        if (_meshes.TryGetValue(data, out var mesh))
        {
            return mesh;
        }

        // Three indices make a triangle: 36 of them give 12.
        mesh = new Mesh(data.Vertices.Length, data.Indices.Length / 3);
        mesh.AllocVertices();
        mesh.AllocColors();
        mesh.AllocIndices();
        for (var index = 0; index < data.Vertices.Length; index++)
        {
            var vertex = data.Vertices[index];
            mesh.VerticesAs<Vector3>()[index] = vertex.Position;
            mesh.ColorsAs<Color>()[index] = new Color(vertex.Paint.X, vertex.Paint.Y, vertex.Paint.Z, (byte)255);
        }

        data.Indices.CopyTo(mesh.IndicesAs<ushort>());
        // Uploading writes the buffer ids into the struct, so the mesh is stored only afterwards;
        // a copy stored earlier would lack them.
        Raylib.UploadMesh(ref mesh, false);
        _meshes.Add(data, mesh);
        return mesh;
    }
}
