/*
 * Gathers textured quads in memory and sends them to the graphics card in batches through Raylib's
 * rlgl layer. The caller picks a texture with Use, fills the four corners that Add returns, and
 * calls Flush at the end. A change of texture or a full buffer also flushes, so quads are drawn in
 * the order they were added. Grey, silhouette and tint travel with each corner, so they do not
 * break a batch. The constructor and Dispose need a live graphics context.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>A corner of a quad: its place as the graphics card wants it, a point of the texture, a tint and a treatment.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct CanvasVertex(Vector4 Position, Vector2 Texture, uint Color, uint Treatment);

/// <summary>Collects quads and draws as many as possible in one call, whatever they show.</summary>
internal sealed unsafe class QuadBuffer : IDisposable
{
    /// <summary>
    /// Indices are 16 bits wide, so the 64,000 corners must stay below 65,536; more than 16,384
    /// quads would overflow them.
    /// </summary>
    private const int MostQuads = 16_000;
    private const int Float = 0x1406;
    private const int UnsignedByte = 0x1401;

    /// <summary>
    /// Positions pass through without a matrix, so they must already be in clip space. The
    /// treatment bytes travel under the name vertexTangent.
    /// </summary>
    private const string VertexCode = """
        #version 330
        in vec4 vertexPosition;
        in vec2 vertexTexCoord;
        in vec4 vertexColor;
        in vec4 vertexTangent;
        out vec2 place;
        out vec4 tint;
        out vec3 treatment;
        void main()
        {
            place = vertexTexCoord;
            tint = vertexColor;
            treatment = vertexTangent.xyz;
            gl_Position = vertexPosition;
        }
        """;

    /// <summary>
    /// The blending values are premultiplied by alpha. Treatment z does that for a texture that is
    /// not: red at alpha 0.5 becomes 0.5. Then x mixes towards grey, and y towards white at the
    /// same alpha, which the tint colours into a silhouette.
    /// </summary>
    private const string FragmentCode = """
        #version 330
        in vec2 place;
        in vec4 tint;
        in vec3 treatment;
        uniform sampler2D texture0;
        out vec4 result;
        void main()
        {
            vec4 shown = texture(texture0, place);
            shown.rgb *= mix(1.0, shown.a, treatment.z);
            float grey = dot(shown.rgb, vec3(0.299, 0.587, 0.114));
            shown.rgb = mix(shown.rgb, vec3(grey), treatment.x);
            shown.rgb = mix(shown.rgb, vec3(shown.a), treatment.y);
            result = shown * tint;
        }
        """;

    private readonly CanvasVertex[] _vertices = new CanvasVertex[MostQuads * 4];
    private readonly Shader _shader = Raylib.LoadShaderFromMemory(VertexCode, FragmentCode);
    private readonly uint _array;
    private readonly uint _buffer;
    private readonly uint _indices;
    private readonly Action _beforeDrawing;
    private uint _texture;
    private int _count;

    /// <summary>The textures in use must be up to date when <paramref name="beforeDrawing"/> returns.</summary>
    public QuadBuffer(Action beforeDrawing)
    {
        _beforeDrawing = beforeDrawing;
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (CanvasVertex* vertices = _vertices)
        {
            _buffer = Rlgl.LoadVertexBuffer(vertices, _vertices.Length * sizeof(CanvasVertex), true);
        }

        // The offsets follow the fields of CanvasVertex, 32 bytes in all; a change to that struct
        // must be repeated here and in the shader.
        AddAttribute("vertexPosition", 4, Float, 0);
        AddAttribute("vertexTexCoord", 2, Float, 16);
        AddAttribute("vertexColor", 4, UnsignedByte, 24);
        AddAttribute("vertexTangent", 4, UnsignedByte, 28);
        var indices = new ushort[MostQuads * 6];
        for (var quad = 0; quad < MostQuads; quad++)
        {
            // Two triangles that share the diagonal from 0 to 2, so corners must be written in
            // order around the quad. Quad 1 gets 4, 5, 6, 4, 6, 7.
            ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
            for (var corner = 0; corner < corners.Length; corner++)
            {
                indices[(quad * 6) + corner] = (ushort)((quad * 4) + corners[corner]);
            }
        }

        fixed (ushort* first = indices)
        {
            // Loaded while the vertex array is bound, which makes the array remember these indices
            // for each draw.
            _indices = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);
        }

        Rlgl.DisableVertexArray();
    }

    /// <summary>Everything added from now on shows this texture.</summary>
    public void Use(uint texture)
    {
        if (texture != _texture)
        {
            // Waiting quads belong to the old texture and must be drawn before it is replaced.
            Flush();
            _texture = texture;
        }
    }

    /// <summary>
    /// The span still holds corners of an earlier batch, so all four must be written, and before
    /// the next call to Add, Use or Flush.
    /// </summary>
    public Span<CanvasVertex> Add()
    {
        if (_count == MostQuads)
        {
            Flush();
        }

        return _vertices.AsSpan(_count++ * 4, 4);
    }

    public void Flush()
    {
        if (_count == 0)
        {
            return;
        }

        // Runs before anything is bound, so it may bind textures of its own. It must not call
        // Flush, as the count is not yet 0 and the two would call each other without end.
        _beforeDrawing();
        Rlgl.EnableShader(_shader.Id);
        // Nothing sets texture0, and an unset sampler reads slot 0.
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(_texture);
        Rlgl.EnableVertexArray(_array);
        fixed (CanvasVertex* vertices = _vertices)
        {
            // Sends just the part in use: 10 quads are 40 corners, or 1,280 bytes.
            Rlgl.UpdateVertexBuffer(_buffer, vertices, _count * 4 * sizeof(CanvasVertex), 0);
        }

        Rlgl.DrawVertexArrayElements(0, _count * 6, null);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        _count = 0;
    }

    /// <summary>
    /// Quads still waiting are dropped, not drawn.
    /// </summary>
    public void Dispose()
    {
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_buffer);
        Rlgl.UnloadVertexBuffer(_indices);
        Raylib.UnloadShader(_shader);
    }

    private void AddAttribute(string name, int count, int type, int offset)
    {
        var place = (uint)Raylib.GetShaderLocationAttrib(_shader, name);
        // Bytes are normalised, so 255 arrives in the shader as 1.
        Rlgl.SetVertexAttribute(place, count, type, type == UnsignedByte, sizeof(CanvasVertex), offset);
        Rlgl.EnableVertexAttribute(place);
    }
}
