using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Bramblemane.Engine;

/// <summary>A closed or open surface of triangles, clockwise seen from outside in the engine's left-handed axes.</summary>
public sealed record MeshData(MeshVertex[] Vertices, ushort[] Indices);

/// <summary>
/// One separately coloured or swapped piece of a model. <paramref name="Material"/> names the kind of surface;
/// <paramref name="Levels"/> go from the finest mesh to the coarsest.
/// </summary>
public sealed record ModelPart(string Name, string Material, MeshData[] Levels);

/// <summary>Place, turn and size of a bone relative to its parent.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public record struct BonePose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static BonePose Identity { get; } = new(Vector3.Zero, Quaternion.Identity, Vector3.One);

    /// <summary>Where a child of this bone stands, seen from where this bone is seen from.</summary>
    public readonly BonePose Carry(in BonePose child) => new(
        Position + Vector3.Transform(child.Position * Scale, Rotation),
        Quaternion.Concatenate(child.Rotation, Rotation),
        child.Scale * Scale);

    public readonly Matrix4x4 ToMatrix()
    {
        var matrix = Matrix4x4.CreateFromQuaternion(Rotation);
        return new Matrix4x4(
            matrix.M11 * Scale.X, matrix.M12 * Scale.X, matrix.M13 * Scale.X, 0,
            matrix.M21 * Scale.Y, matrix.M22 * Scale.Y, matrix.M23 * Scale.Y, 0,
            matrix.M31 * Scale.Z, matrix.M32 * Scale.Z, matrix.M33 * Scale.Z, 0,
            Position.X, Position.Y, Position.Z, 1);
    }
}

/// <summary>Bones by index, parents before their children; a root's parent is -1.</summary>
public sealed record Skeleton(string[] Names, int[] Parents, BonePose[] Rest)
{
    public int Count => Names.Length;

    public int IndexOf(string boneName) => Array.IndexOf(Names, boneName);
}

/// <summary>Something a clip announces at a moment, such as a hoof touching the ground.</summary>
public sealed record ClipEvent(float Seconds, string Operation, string Argument);

/// <summary>A movement of a skeleton.</summary>
public sealed record ClipData(string Name, float FramesPerSecond, bool IsLoop, ClipFrames Frames, ClipEvent[] Events) : IClip
{
    /// <summary>Metres a second that the feet cover; 0 for movements on the spot.</summary>
    public float Pace { get; init; }

    public float Seconds => (IsLoop ? Frames.Count : Math.Max(0, Frames.Count - 1)) / FramesPerSecond;

    IReadOnlyList<ClipEvent> IClip.Events => Events;
}

/// <summary>What the modelling kit bakes and the game loads: meshes, bones and movements of one model.</summary>
public sealed record ModelFile(ModelPart[] Parts, Skeleton? Skeleton, ClipData[] Clips)
{
    public const string Extension = ".model";

    private const uint Signature = 0x334D4D42;

    public static ModelFile Load(string path)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        if (reader.ReadUInt32() != Signature)
        {
            throw new InvalidDataException($"{path} is no model of this version; build the models again.");
        }

        var parts = ReadMany(reader, () => new ModelPart(
            reader.ReadString(),
            reader.ReadString(),
            ReadMany(reader, () => new MeshData(ReadBlock<MeshVertex>(reader), ReadBlock<ushort>(reader)))));
        var skeleton = reader.ReadBoolean()
            ? new Skeleton(ReadMany(reader, reader.ReadString), ReadBlock<int>(reader), ReadBlock<BonePose>(reader))
            : null;
        var clips = ReadMany(reader, () => new ClipData(
            reader.ReadString(),
            reader.ReadSingle(),
            reader.ReadBoolean(),
            ClipFrames.Load(reader),
            ReadMany(reader, () => new ClipEvent(reader.ReadSingle(), reader.ReadString(), reader.ReadString())))
        {
            Pace = reader.ReadSingle(),
        });
        return new ModelFile(parts, skeleton, clips);
    }

    public void Save(string path)
    {
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true))
        {
            writer.Write(Signature);
            WriteMany(writer, Parts, part =>
            {
                writer.Write(part.Name);
                writer.Write(part.Material);
                WriteMany(writer, part.Levels, level =>
                {
                    WriteBlock(writer, level.Vertices);
                    WriteBlock(writer, level.Indices);
                });
            });
            writer.Write(Skeleton is not null);
            if (Skeleton is not null)
            {
                WriteMany(writer, Skeleton.Names, writer.Write);
                WriteBlock(writer, Skeleton.Parents);
                WriteBlock(writer, Skeleton.Rest);
            }

            WriteMany(writer, Clips, clip =>
            {
                writer.Write(clip.Name);
                writer.Write(clip.FramesPerSecond);
                writer.Write(clip.IsLoop);
                clip.Frames.Save(writer);
                WriteMany(writer, clip.Events, happening =>
                {
                    writer.Write(happening.Seconds);
                    writer.Write(happening.Operation);
                    writer.Write(happening.Argument);
                });
                writer.Write(clip.Pace);
            });
        }

        SafeFile.WriteAllBytes(path, stream.ToArray());
    }

    internal static T[] ReadBlock<T>(BinaryReader reader)
        where T : unmanaged
    {
        var items = new T[reader.ReadInt32()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
        return items;
    }

    internal static void WriteBlock<T>(BinaryWriter writer, T[] items)
        where T : unmanaged
    {
        writer.Write(items.Length);
        writer.Write(MemoryMarshal.AsBytes(items.AsSpan()));
    }

    private static T[] ReadMany<T>(BinaryReader reader, Func<T> readOne)
    {
        var items = new T[reader.ReadInt32()];
        for (var index = 0; index < items.Length; index++)
        {
            items[index] = readOne();
        }

        return items;
    }

    private static void WriteMany<T>(BinaryWriter writer, T[] items, Action<T> writeOne)
    {
        writer.Write(items.Length);
        foreach (var item in items)
        {
            writeOne(item);
        }
    }
}
