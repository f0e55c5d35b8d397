using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>A mesh in video memory, drawn once or as many instances as there are in the buffer it keeps for them.</summary>
internal sealed unsafe class GpuMesh(MeshData data)
{
    private const int FloatType = 0x1406;
    private const int ByteType = 0x1401;
    private const int FirstInstanceAttribute = 7;

    /// <summary>Beginning an instance costs drivers more than drawing so few points; such meshes are drawn in bundles.</summary>
    private const int MostBundledVertices = 32;

    /// <summary>Every kind of plant keeps a bundle for the whole run: larger ones are no quicker, and add up to a hundred megabytes.</summary>
    private const int VerticesInBundle = 2048;

    private static readonly byte[] Repeated = new byte[VerticesInBundle * 8 * sizeof(Vector4)];

    private GpuHandle _array;
    private uint _vertices;
    private uint _indices;
    private uint _items;
    private int _capacity;
    private GpuMesh? _bundle;

    public MeshData Data { get; private set; } = data;

    /// <summary>Gives its video memory back; it is loaded anew if it is drawn again.</summary>
    public void Release()
    {
        if (_array.IsAlive)
        {
            // The driver ignores the number 0.
            Rlgl.UnloadVertexArray(_array.Id);
            Rlgl.UnloadVertexBuffer(_vertices);
            Rlgl.UnloadVertexBuffer(_indices);
            Rlgl.UnloadVertexBuffer(_capacity > 0 ? _items : 0);
        }

        _array = default;
        _bundle?.Release();
    }

    public void Draw()
    {
        Rlgl.EnableVertexArray(Array());
        if (Data.Indices.Length > 0)
        {
            Rlgl.DrawVertexArrayElements(0, Data.Indices.Length, null);
        }
        else
        {
            Rlgl.DrawVertexArray(0, Data.Vertices.Length);
        }
    }

    /// <summary>Draws one for each item; an item is up to eight vectors, which the shader reads from attribute 7 on.</summary>
    public void DrawInstances<T>(ReadOnlySpan<T> items)
        where T : unmanaged
    {
        if (items.IsEmpty || Data.Vertices.Length == 0)
        {
            return;
        }

        if (Data.Indices.Length == 0)
        {
            SetItems(items, isOneForEachVertex: false);
            Rlgl.DrawVertexArrayInstanced(0, Data.Vertices.Length, items.Length);
        }
        else if (Data.Vertices.Length > MostBundledVertices || items.Length == 1)
        {
            SetItems(items, isOneForEachVertex: false);
            Rlgl.DrawVertexArrayElementsInstanced(0, Data.Indices.Length, null, items.Length);
        }
        else
        {
            DrawBundled(items);
        }
    }

    /// <summary>Draws copies that lie side by side in one mesh, each of whose points is told its item.</summary>
    private void DrawBundled<T>(ReadOnlySpan<T> items)
        where T : unmanaged
    {
        var points = Data.Vertices.Length;
        var copies = VerticesInBundle / points;
        if (_bundle is not { _array.IsAlive: true })
        {
            _bundle = Bundle(copies);
        }

        var repeated = MemoryMarshal.Cast<byte, T>(Repeated.AsSpan());
        for (var first = 0; first < items.Length; first += copies)
        {
            var count = Math.Min(copies, items.Length - first);
            for (var copy = 0; copy < count; copy++)
            {
                repeated.Slice(copy * points, points).Fill(items[first + copy]);
            }

            _bundle.SetItems<T>(repeated[..(count * points)], isOneForEachVertex: true);
            Rlgl.DrawVertexArrayElements(0, count * Data.Indices.Length, null);
        }
    }

    private GpuMesh Bundle(int copies)
    {
        var (points, corners) = (Data.Vertices.Length, Data.Indices.Length);
        var bundle = new MeshData(new MeshVertex[copies * points], new ushort[copies * corners]);
        for (var copy = 0; copy < copies; copy++)
        {
            Data.Vertices.CopyTo(bundle.Vertices, copy * points);
            for (var corner = 0; corner < corners; corner++)
            {
                bundle.Indices[(copy * corners) + corner] = (ushort)((copy * points) + Data.Indices[corner]);
            }
        }

        // There are hundreds of them, and the driver's copy is all that is ever drawn.
        var mesh = new GpuMesh(bundle);
        mesh.Array();
        mesh.Data = new MeshData([], []);
        return mesh;
    }

    private void SetItems<T>(ReadOnlySpan<T> items, bool isOneForEachVertex)
        where T : unmanaged
    {
        Rlgl.EnableVertexArray(Array());
        var bytes = items.Length * sizeof(T);
        if (bytes > _capacity)
        {
            GrowItems(bytes, sizeof(T), isOneForEachVertex);
        }

        fixed (T* start = items)
        {
            Rlgl.UpdateVertexBuffer(_items, start, bytes, 0);
        }
    }

    private uint Array()
    {
        if (_array.IsAlive)
        {
            return _array.Id;
        }

        _capacity = 0;
        _array = new GpuHandle(Rlgl.LoadVertexArray());
        Rlgl.EnableVertexArray(_array.Id);
        fixed (MeshVertex* vertices = Data.Vertices)
        {
            _vertices = Rlgl.LoadVertexBuffer(vertices, Data.Vertices.Length * sizeof(MeshVertex), false);
        }

        Describe(0, 3, FloatType, false, nameof(MeshVertex.Position));
        Describe(1, 3, FloatType, false, nameof(MeshVertex.Normal));
        Describe(2, 3, FloatType, false, nameof(MeshVertex.Rest));
        Describe(3, 2, FloatType, false, nameof(MeshVertex.Texture));
        Describe(4, 4, ByteType, true, nameof(MeshVertex.Paint));
        Describe(5, 4, ByteType, false, nameof(MeshVertex.Bones));
        Describe(6, 4, ByteType, true, nameof(MeshVertex.Weights));
        if (Data.Indices.Length > 0)
        {
            fixed (ushort* indices = Data.Indices)
            {
                _indices = Rlgl.LoadVertexBufferElement(indices, Data.Indices.Length * sizeof(ushort), false);
            }
        }

        return _array.Id;
    }

    private static void Describe(uint attribute, int count, int type, bool isShare, string field)
    {
        Rlgl.SetVertexAttribute(attribute, count, type, isShare, sizeof(MeshVertex), (int)Marshal.OffsetOf<MeshVertex>(field));
        Rlgl.EnableVertexAttribute(attribute);
    }

    private void GrowItems(int bytes, int itemSize, bool isOneForEachVertex)
    {
        if (_capacity > 0)
        {
            Rlgl.UnloadVertexBuffer(_items);
        }

        _capacity = (int)BitOperations.RoundUpToPowerOf2((uint)bytes);
        _items = Rlgl.LoadVertexBuffer(null, _capacity, true);
        for (var vector = 0; vector * sizeof(Vector4) < itemSize; vector++)
        {
            var attribute = (uint)(FirstInstanceAttribute + vector);
            Rlgl.SetVertexAttribute(attribute, 4, FloatType, false, itemSize, vector * sizeof(Vector4));
            Rlgl.EnableVertexAttribute(attribute);
            Rlgl.SetVertexAttributeDivisor(attribute, isOneForEachVertex ? 0 : 1);
        }
    }
}
