using System.Numerics;
using MessagePack;
using MessagePack.Resolvers;

namespace Bramblemane.Protocol;

/// <summary>What one game tells the others of one of its units. Nothing in it can be trusted.</summary>
[Union(NetworkConst.OpEvSpawn, typeof(Spawn))]
[Union(NetworkConst.OpEvDestroyView, typeof(DestroyView))]
[Union(10, typeof(RemoteCall))]
[Union(11, typeof(StreamRecord))]
public abstract record RoomMessage
{
    private static readonly MessagePackSerializerOptions Untrusted = MessagePackSerializerOptions.Standard
        .WithResolver(ContractlessStandardResolver.Instance)
        .WithSecurity(MessagePackSecurity.UntrustedData);

    [Key(NetworkConst.KeyViewId)]
    public int ViewId { get; init; }

    public static byte[] Pack(params RoomMessage[] messages) => MessagePackSerializer.Serialize(messages, Untrusted);

    /// <summary>What cannot be read holds no messages.</summary>
    public static IEnumerable<RoomMessage> Unpack(byte[] parcel)
    {
        try
        {
            return MessagePackSerializer.Deserialize<RoomMessage?[]?>(parcel, Untrusted)?.OfType<RoomMessage>() ?? [];
        }
        catch (MessagePackSerializationException)
        {
            return [];
        }
    }

    /// <summary>All it takes to build a replica.</summary>
    [MessagePackObject]
    public sealed record Spawn : RoomMessage
    {
        [Key(NetworkConst.KeySpawnType)]
        public byte SpawnType { get; init; }

        [Key(NetworkConst.KeySceneId)]
        public string? SceneId { get; init; }

        [Key(NetworkConst.KeyPosition)]
        public Vector3 Position { get; init; }

        /// <summary>Degrees about the vertical axis.</summary>
        [Key(NetworkConst.KeyRotation)]
        public float Rotation { get; init; }

        [Key(NetworkConst.KeyBreed)]
        public string? Breed { get; init; }

        [Key(NetworkConst.KeyDNA1)]
        public string? DNA1 { get; init; }

        [Key(NetworkConst.KeyDNA2)]
        public string? DNA2 { get; init; }

        [Key(NetworkConst.KeySkill)]
        public string? Skill { get; init; }
    }

    [MessagePackObject]
    public sealed record DestroyView : RoomMessage;

    /// <summary>Calls the replica's method of that name; flags travel as 0 and 1.</summary>
    [MessagePackObject]
    public sealed record RemoteCall : RoomMessage
    {
        [Key(2)]
        public string? Method { get; init; }

        [Key(3)]
        public int[]? Numbers { get; init; }

        [Key(4)]
        public string?[]? Texts { get; init; }
    }

    /// <summary>What a unit means to do: walk to a point, head a way (radians), or stand at a point facing a way (degrees).</summary>
    [MessagePackObject]
    public sealed record StreamRecord : RoomMessage
    {
        public enum Tags : byte
        {
            Destination = 1,
            NewHeading = 2,
            SteadyHeading = 3,
            Pose = 4,
        }

        [Key(2)]
        public Tags Tag { get; init; }

        [Key(3)]
        public Vector3 Point { get; init; }

        [Key(4)]
        public float Heading { get; init; }
    }
}
