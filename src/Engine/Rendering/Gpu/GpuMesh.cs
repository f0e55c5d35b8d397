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

    private GpuHandle _array;
    private uint _instances;
    private int _capacity;

    /// <summary>How many triangles and vertices all draws since the last reset had, for those who measure.</summary>
    public static (long Triangles, long Vertices) Drawn { get; set; }

    public MeshData Data => data;

    private int CornerCount => data.Indices.Length > 0 ? data.Indices.Length : data.Vertices.Length;

    public void Draw()
    {
        Rlgl.EnableVertexArray(Array());
        if (data.Indices.Length > 0)
        {
            Rlgl.DrawVertexArrayElements(0, data.Indices.Length, null);
        }
        else
        {
            Rlgl.DrawVertexArray(0, data.Vertices.Length);
        }

        Count(1);
    }

    /// <summary>Draws one for each item; an item is a number of vectors, which the shader reads from attribute 7 on.</summary>
    public void DrawInstances<T>(ReadOnlySpan<T> items)
        where T : unmanaged
    {
        if (items.IsEmpty)
        {
            return;
        }

        Rlgl.EnableVertexArray(Array());
        var size = sizeof(T);
        if (items.Length * size > _capacity)
        {
            GrowInstances(items.Length * size, size);
        }

        fixed (T* start = items)
        {
            Rlgl.UpdateVertexBuffer(_instances, start, items.Length * size, 0);
        }

        if (data.Indices.Length > 0)
        {
            Rlgl.DrawVertexArrayElementsInstanced(0, data.Indices.Length, null, items.Length);
        }
        else
        {
            Rlgl.DrawVertexArrayInstanced(0, data.Vertices.Length, items.Length);
        }

        Count(items.Length);
    }

    private void Count(int times) => Drawn = (Drawn.Triangles + (CornerCount / 3 * times), Drawn.Vertices + (data.Vertices.Length * times));

    private uint Array()
    {
        if (_array.IsAlive)
        {
            return _array.Id;
        }

        _capacity = 0;
        _array = new GpuHandle(Rlgl.LoadVertexArray());
        Rlgl.EnableVertexArray(_array.Id);
        fixed (MeshVertex* vertices = data.Vertices)
        {
            Rlgl.LoadVertexBuffer(vertices, data.Vertices.Length * sizeof(MeshVertex), false);
        }

        Describe(0, 3, FloatType, false, nameof(MeshVertex.Position));
        Describe(1, 3, FloatType, false, nameof(MeshVertex.Normal));
        Describe(2, 3, FloatType, false, nameof(MeshVertex.Rest));
        Describe(3, 2, FloatType, false, nameof(MeshVertex.Texture));
        Describe(4, 4, ByteType, true, nameof(MeshVertex.Paint));
        Describe(5, 4, ByteType, false, nameof(MeshVertex.Bones));
        Describe(6, 4, ByteType, true, nameof(MeshVertex.Weights));
        if (data.Indices.Length > 0)
        {
            fixed (ushort* indices = data.Indices)
            {
                Rlgl.LoadVertexBufferElement(indices, data.Indices.Length * sizeof(ushort), false);
            }
        }

        return _array.Id;
    }

    private static void Describe(uint attribute, int count, int type, bool isShare, string field)
    {
        Rlgl.SetVertexAttribute(attribute, count, type, isShare, sizeof(MeshVertex), (int)Marshal.OffsetOf<MeshVertex>(field));
        Rlgl.EnableVertexAttribute(attribute);
    }

    private void GrowInstances(int bytes, int itemSize)
    {
        if (_capacity > 0)
        {
            Rlgl.UnloadVertexBuffer(_instances);
        }

        _capacity = (int)BitOperations.RoundUpToPowerOf2((uint)bytes);
        _instances = Rlgl.LoadVertexBuffer(null, _capacity, true);
        for (var vector = 0; vector * sizeof(Vector4) < itemSize; vector++)
        {
            var attribute = (uint)(FirstInstanceAttribute + vector);
            Rlgl.SetVertexAttribute(attribute, 4, FloatType, false, itemSize, vector * sizeof(Vector4));
            Rlgl.EnableVertexAttribute(attribute);
            Rlgl.SetVertexAttributeDivisor(attribute, 1);
        }
    }
}
