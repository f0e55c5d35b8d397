/*
 * Plays property clips on the objects below one root. TracksOf resolves a clip's track names to
 * channels once and keeps the result; a Buffer then samples a clip into one slot for each channel,
 * may mix in another buffer, and writes to the objects only in Show. Buffers of one source share
 * its channel list, so a slot's index means the same property in each of them.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Clips of objects and their components, and the values they give to them.</summary>
internal sealed class PropertyPoses(Transform root) : IPoseSource
{
    /// <summary>
    /// Only ever appended to, because tracks and buffers hold indices into it.
    /// </summary>
    private readonly List<(string Name, PropertyChannel Channel)> _channels = [];
    private readonly Dictionary<PropertyClip, Track[]> _tracks = [];

    public IClip? Find(string clipName) => Assets.Find<PropertyClip>(clipName);

    public IPoseBuffer NewBuffer() => new Buffer(this);

    public float[]? MaskOf(IReadOnlyList<string> bones) => null;

    private Track[] TracksOf(PropertyClip clip)
    {
        if (_tracks.TryGetValue(clip, out var known))
        {
            return known;
        }

        var tracks = new List<Track>();
        foreach (var (name, track) in clip.Tracks)
        {
            if (ChannelOf(name) is not (>= 0 and var channel))
            {
                // Happens once for each clip, as the result is cached without this track; an
                // object that appears later is not picked up for that clip.
                EngineLog.Warning($"{clip} moves \"{name}\", which is not there.", root.SceneObject);
                continue;
            }

            tracks.Add(new Track(
                channel,
                [.. track.Keys.Select(key => key.Seconds)],
                [.. track.Keys.Select(key => _channels[channel].Channel.Read(key.Value))]));
        }

        known = [.. tracks];
        _tracks.Add(clip, known);
        return known;
    }

    private int ChannelOf(string name)
    {
        // Clips that use the same name share a channel, which is what lets their values be mixed.
        // A name that leads nowhere returns -1 and is not added.
        var index = _channels.FindIndex(entry => entry.Name == name);
        if (index >= 0 || PropertyChannel.Find(root, name) is not { } channel)
        {
            return index;
        }

        _channels.Add((name, channel));
        return _channels.Count - 1;
    }

    private readonly record struct Track(int Channel, float[] Seconds, PropertyValue[] Values)
    {
        public PropertyValue At(float seconds, Ease ease)
        {
            var next = 0;
            while (next < Seconds.Length && Seconds[next] <= seconds)
            {
                next++;
            }

            // Before the first key its value holds, and after the last key the last one. An object
            // stays until the next key is reached.
            if (next == 0 || next == Seconds.Length || Values[next].Thing is not null)
            {
                return Values[Math.Max(0, next - 1)];
            }

            // With keys at 1 and 3 seconds, second 2 gives a share of 0.5, which the ease then
            // bends. The divisor is above 0, since the loop stopped between a key at or before
            // this second and one after it.
            var share = (seconds - Seconds[next - 1]) / (Seconds[next] - Seconds[next - 1]);
            return new PropertyValue(Vector4.Lerp(Values[next - 1].Number, Values[next].Number, ease.At(share)));
        }
    }

    private sealed class Buffer(PropertyPoses owner) : IPoseBuffer
    {
        private PropertyValue?[] _values = [];

        public void Sample(IClip clip, float seconds)
        {
            // Takes only clips of the kind that Find returns; another kind fails at the cast.
            var moved = (PropertyClip)clip;
            // Must come before the resize, as resolving a new clip can add channels.
            var tracks = owner.TracksOf(moved);
            Array.Resize(ref _values, owner._channels.Count);
            // Slots without a track in this clip have to be empty, or Show would write values of
            // the clip sampled before.
            Array.Clear(_values);
            foreach (var track in tracks)
            {
                _values[track.Channel] = track.At(seconds, moved.Ease);
            }
        }

        public void Mix(IPoseBuffer other, float share, float[]? mask)
        {
            var to = ((Buffer)other)._values;
            Array.Resize(ref _values, owner._channels.Count);
            for (var index = 0; index < to.Length; index++)
            {
                if (to[index] is not { } added)
                {
                    continue;
                }

                // A property that only one of the two postures sets keeps that value unmixed.
                _values[index] = _values[index] is not { } own ? added
                    : added.Thing is not null ? share >= 0.5f ? added : own
                    : new PropertyValue(Vector4.Lerp(own.Number, added.Number, share));
            }
        }

        /// <summary>
        /// Copies the array, so that sampling one buffer later leaves the other as it was.
        /// </summary>
        public void CopyFrom(IPoseBuffer other) => _values = [.. ((Buffer)other)._values];

        public void Show()
        {
            for (var index = 0; index < _values.Length; index++)
            {
                if (_values[index] is { } value)
                {
                    owner._channels[index].Channel.Write(value);
                }
            }
        }
    }
}
