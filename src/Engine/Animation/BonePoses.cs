/*
 * Finds the clips that fit a skeleton and makes buffers in which their frames are sampled, mixed
 * and copied. Each buffer owns one pose per bone, and the model's own bones change only in Show.
 * Clips and other buffers are cast to the types made for bones, so they must not come from another
 * kind of source.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The clips of a model and the postures of its bones.</summary>
internal sealed class BonePoses(SkeletonPose target, Skeleton skeleton, IReadOnlyList<ClipData> clips) : IPoseSource
{
    public IClip? Find(string clipName)
    {
        foreach (var clip in clips)
        {
            // A clip for another number of bones, or without frames, counts as missing. Sample
            // relies on this, as its clamp needs at least one frame.
            if (clip.Name == clipName && clip.Frames.BoneCount == skeleton.Count && clip.Frames.Count > 0)
            {
                return clip;
            }
        }

        return null;
    }

    public IPoseBuffer NewBuffer() => new Buffer(target, [.. skeleton.Rest]);

    /// <summary>
    /// Null means that every bone counts fully.
    /// </summary>
    public float[]? MaskOf(IReadOnlyList<string> bones)
    {
        if (bones.Count == 0)
        {
            return null;
        }

        var mask = new float[skeleton.Count];
        for (var bone = 0; bone < mask.Length; bone++)
        {
            var parent = skeleton.Parents[bone];
            // A named bone brings along all below it. One pass is enough only while parents have
            // lower numbers than their children.
            mask[bone] = bones.Contains(skeleton.Names[bone]) || (parent >= 0 && mask[parent] > 0) ? 1 : 0;
        }

        return mask;
    }

    private sealed class Buffer(SkeletonPose target, BonePose[] bones) : IPoseBuffer
    {
        public void Sample(IClip clip, float seconds)
        {
            var data = (ClipData)clip;
            var place = seconds * data.FramesPerSecond;
            var last = data.Frames.Count - 1;
            var frame = Math.Clamp((int)place, 0, last);
            // After the last frame a loop blends into its first. With 10 frames at 30 a second,
            // 0.31 seconds is place 9.3: frame 9 goes 0.3 of the way to frame 0. Other clips hold
            // their last frame.
            var next = frame < last ? frame + 1 : data.IsLoop ? 0 : last;
            data.Frames.Read(frame, next, Math.Clamp(place - frame, 0, 1), bones);
        }

        public void Mix(IPoseBuffer other, float share, float[]? mask)
        {
            var to = ((Buffer)other).Bones;
            for (var bone = 0; bone < bones.Length; bone++)
            {
                var weight = mask is null ? share : share * mask[bone];
                if (weight > 0)
                {
                    Mix(ref bones[bone], bones[bone], to[bone], weight);
                }
            }
        }

        public void CopyFrom(IPoseBuffer other) => ((Buffer)other).Bones.CopyTo(bones, 0);

        public void Show()
        {
            // Bones are matched by number alone, so a posture of another length is not shown.
            if (target.Bones.Length == bones.Length)
            {
                bones.CopyTo(target.Bones);
                target.Changed();
            }
        }

        private BonePose[] Bones => bones;

        /// <summary>
        /// The result may be the same array element as "from"; all three parts are worked out
        /// before it is overwritten. Quaternion.Lerp takes the shorter way round and normalizes.
        /// </summary>
        private static void Mix(ref BonePose result, in BonePose from, in BonePose to, float share) => result = new BonePose(
            Vector3.Lerp(from.Position, to.Position, share),
            Quaternion.Lerp(from.Rotation, to.Rotation, share),
            Vector3.Lerp(from.Scale, to.Scale, share));
    }
}
