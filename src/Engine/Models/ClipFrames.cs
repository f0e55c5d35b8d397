/*
 * Stores an animation clip as one full first pose plus, for the bones that change, their rotations
 * or their positions and scales in every frame. The public constructor sorts the bones into these
 * two groups, and a bone may be in both or neither. Read rebuilds a pose by copying the first one
 * and overwriting what changes. Save and the private constructor behind Load carry the same arrays
 * to and from a model file.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>The poses of a clip, one after the other. Most bones only turn, and many not even that, so what stays is kept once.</summary>
public sealed class ClipFrames
{
    private readonly BonePose[] _first;
    /// <summary>
    /// Bone numbers; _turns holds one rotation for each of them, frame after frame. With two
    /// turning bones, the second one's rotation in frame 3 is at 3 * 2 + 1 = 7.
    /// </summary>
    private readonly int[] _turning;
    private readonly Quaternion[] _turns;
    private readonly int[] _moving;
    private readonly Placement[] _moves;

    /// <param name="poses">One for each bone, frame after frame.</param>
    public ClipFrames(int boneCount, IReadOnlyList<BonePose> poses)
    {
        BoneCount = boneCount;
        // Whole division: poses left over after the last full frame are not counted.
        Count = boneCount == 0 ? 0 : poses.Count / boneCount;
        _first = [.. poses.Take(boneCount)];
        _turning = FindBones((pose, first) => pose.Rotation != first.Rotation);
        _moving = FindBones((pose, first) => pose.Position != first.Position || pose.Scale != first.Scale);
        _turns = [.. Pick(_turning, pose => pose.Rotation)];
        _moves = [.. Pick(_moving, pose => new Placement(pose.Position, pose.Scale))];

        // Compares every frame with the first, exactly, so a bone that differs in a single frame
        // is stored for all of them.
        int[] FindBones(Func<BonePose, BonePose, bool> isOther) =>
            [.. Enumerable.Range(0, boneCount).Where(bone => Enumerable.Range(0, Count).Any(frame => isOther(poses[(frame * boneCount) + bone], poses[bone])))];

        IEnumerable<T> Pick<T>(int[] bones, Func<BonePose, T> part) =>
            Enumerable.Range(0, Count).SelectMany(frame => bones.Select(bone => part(poses[(frame * boneCount) + bone])));
    }

    private ClipFrames(BinaryReader reader)
    {
        // Must read in the order in which Save writes. The number of bones is not stored, but
        // follows from the length of the first pose.
        Count = reader.ReadInt32();
        _first = ModelFile.ReadBlock<BonePose>(reader);
        BoneCount = _first.Length;
        (_turning, _turns) = (ModelFile.ReadBlock<int>(reader), ModelFile.ReadBlock<Quaternion>(reader));
        (_moving, _moves) = (ModelFile.ReadBlock<int>(reader), ModelFile.ReadBlock<Placement>(reader));
    }

    public int BoneCount { get; }

    public int Count { get; }

    public BonePose[] this[int frame]
    {
        get
        {
            // Allocates a new array on each call; Read fills one that the caller already has.
            // Passing the same frame twice with a share of 0 gives that frame itself.
            var pose = new BonePose[BoneCount];
            Read(frame, frame, 0, pose);
            return pose;
        }
    }

    /// <summary>Fills a pose that lies by a <paramref name="share"/> of the way between two frames.</summary>
    public void Read(int from, int to, float share, BonePose[] pose)
    {
        // Gives the unchanging bones their values and clears what an earlier call left in the
        // array, which needs room for BoneCount poses.
        _first.CopyTo(pose, 0);
        for (var index = 0; index < _turning.Length; index++)
        {
            // Lerp also normalizes and takes the shorter way round, so the result stays a
            // rotation.
            pose[_turning[index]].Rotation = Quaternion.Lerp(_turns[(from * _turning.Length) + index], _turns[(to * _turning.Length) + index], share);
        }

        for (var index = 0; index < _moving.Length; index++)
        {
            var (start, end) = (_moves[(from * _moving.Length) + index], _moves[(to * _moving.Length) + index]);
            ref var moved = ref pose[_moving[index]];
            (moved.Position, moved.Scale) = (Vector3.Lerp(start.Position, end.Position, share), Vector3.Lerp(start.Scale, end.Scale, share));
        }
    }

    internal static ClipFrames Load(BinaryReader reader) => new(reader);

    internal void Save(BinaryWriter writer)
    {
        writer.Write(Count);
        ModelFile.WriteBlock(writer, _first);
        ModelFile.WriteBlock(writer, _turning);
        ModelFile.WriteBlock(writer, _turns);
        ModelFile.WriteBlock(writer, _moving);
        ModelFile.WriteBlock(writer, _moves);
    }

    /// <summary>Lies in a model file as it lies in memory.</summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private readonly record struct Placement(Vector3 Position, Vector3 Scale);
}
