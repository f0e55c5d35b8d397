using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>Four bytes that the renderer reads as four numbers.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public readonly record struct Byte4(byte X, byte Y, byte Z, byte W)
{
    public static Byte4 FromShares(Vector4 shares) => new(ToByte(shares.X), ToByte(shares.Y), ToByte(shares.Z), ToByte(shares.W));

    private static byte ToByte(float share) => (byte)Math.Clamp((share * 255) + 0.5f, 0, 255);
}

/// <summary>
/// One corner of a mesh as it lies in a model file and in video memory. Paint holds what the material makes of it
/// (for animals: shade, occlusion, hoof, bare skin); Rest is the place in the unposed model, from which markings are drawn.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct MeshVertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector3 Rest;
    public Vector2 Texture;
    public Byte4 Paint;
    public Byte4 Bones;
    public Byte4 Weights;
}
