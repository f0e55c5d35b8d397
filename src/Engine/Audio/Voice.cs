namespace Bramblemane.Engine;

/// <summary>One recording being played. The game's thread sets the loudness, the audio thread reads the samples.</summary>
internal sealed class Voice(SoundRecording recording, float speed, bool isBackground)
{
    /// <summary>
    /// Seconds after which a short sound that had to be synthesised first is dropped, because it would come too late.
    /// </summary>
    private const float LongestDelay = 0.25f;

    private readonly int _variant = Chance.Source.Next(recording.Variants);
    private readonly double _length = recording.Duration * Wave.Rate;
    private short[]? _samples;
    private double _place;
    private float _left;
    private float _right;
    private int _waited;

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
        var frames = output.Length / 2;
        _samples ??= SoundStudio.Find(recording, _variant);
        if (_samples is not { } samples)
        {
            _waited += frames;
            HasEnded = !recording.Loop && _waited > LongestDelay * Wave.Rate;
            return;
        }

        if (_place == 0 && !recording.Loop)
        {
            // What is struck is loudest at its very beginning.
            (_left, _right) = Loudness;
        }

        var (leftStep, rightStep) = ((Loudness.Left - _left) / frames, (Loudness.Right - _right) / frames);
        if (_left == 0 && _right == 0 && leftStep == 0 && rightStep == 0)
        {
            Move(frames * speed);
            return;
        }

        var count = samples.Length / 2;
        var place = _place;
        for (var frame = 0; frame < frames; frame++)
        {
            var index = (int)place;
            if (index >= count)
            {
                if (!recording.Loop)
                {
                    break;
                }

                place -= count;
                index = (int)place;
            }

            var next = index + 1 < count ? index + 1 : recording.Loop ? 0 : index;
            var share = (float)(place - index);
            _left += leftStep;
            _right += rightStep;
            output[frame * 2] += float.Lerp(samples[index * 2], samples[next * 2], share) * _left / short.MaxValue;
            output[(frame * 2) + 1] += float.Lerp(samples[(index * 2) + 1], samples[(next * 2) + 1], share) * _right / short.MaxValue;
            place += speed;
        }

        (_left, _right) = Loudness;
        Move(frames * speed);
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
