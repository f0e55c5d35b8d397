namespace Bramblemane.Engine;

/// <summary>One recording being played. The game's thread sets the loudness, the audio thread reads the samples.</summary>
internal sealed class Voice(SoundRecording recording, float speed, bool isBackground)
{
    private readonly int _length = recording.Length;
    private readonly int _start = recording.Length * Chance.Source.Next(recording.Variants);
    private SoundReader? _reader;
    private double _place;
    private float _left;
    private float _right;

    public SoundRecording Recording => recording;

    /// <summary>Music and the air of places, which may be heard a little later than they are asked for.</summary>
    public bool IsBackground => isBackground;

    /// <summary>How loud it is to become, left and right.</summary>
    public (float Left, float Right) Loudness { get; set; }

    public bool HasEnded { get; private set; }

    /// <summary>Moves on without any output.</summary>
    public void Skip(double seconds) => Move(seconds * Wave.Rate * speed);

    /// <summary>Adds what is heard next to <paramref name="output"/>, left and right by turns.</summary>
    public void Mix(Span<float> output)
    {
        var (left, right) = Loudness;
        if (_place == 0 && !recording.Loop)
        {
            // What is struck is loudest at its very beginning.
            (_left, _right) = (left, right);
        }

        var frames = output.Length / 2;
        if ((_left, _right, left, right) != (0, 0, 0, 0) && (_reader ??= new SoundReader(recording)).IsReady)
        {
            Mix(output, _reader, (left - _left) / frames, (right - _right) / frames);
            (_left, _right) = (left, right);
        }

        Move(frames * speed);
    }

    private void Mix(Span<float> output, SoundReader samples, float leftStep, float rightStep)
    {
        var place = _place;
        for (var frame = 0; frame < output.Length; frame += 2)
        {
            if (place >= _length)
            {
                if (!recording.Loop)
                {
                    break;
                }

                place -= _length;
            }

            var index = (int)place;
            var next = index + 1 < _length ? index + 1 : recording.Loop ? 0 : index;
            var share = (float)(place - index);
            var (left, right) = samples[_start + index];
            var (nextLeft, nextRight) = samples[_start + next];
            _left += leftStep;
            _right += rightStep;
            output[frame] += float.Lerp(left, nextLeft, share) * _left / short.MaxValue;
            output[frame + 1] += float.Lerp(right, nextRight, share) * _right / short.MaxValue;
            place += speed;
        }
    }

    private void Move(double frames)
    {
        _place += frames;
        if (_place < _length)
        {
            return;
        }

        _place = recording.Loop ? _place % _length : _length;
        HasEnded = !recording.Loop;
    }
}
