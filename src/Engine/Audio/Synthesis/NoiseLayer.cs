namespace Bramblemane.Engine;

/// <summary>Rushing, hissing and crunching: noise between two frequencies.</summary>
public sealed class NoiseLayer : SoundLayer
{
    /// <summary>What lies below fades away.</summary>
    public SoundCurve Above = 20;

    /// <summary>What lies above fades away.</summary>
    public SoundCurve Below = 16000;

    /// <summary>How much it whistles at the upper limit, from 0 to 1.</summary>
    public float Whistle;

    /// <summary>Breaks it up into so many crackles a second; 0 leaves it smooth.</summary>
    public float Crackle;

    protected override void Fill(Span<float> samples, float length, float pitch, Random random)
    {
        var (low, high) = (new Filter(), new Filter());
        var damping = 1.4f - (1.3f * Math.Clamp(Whistle, 0, 1));
        var grain = 0f;
        for (var start = 0; start < samples.Length; start += Block)
        {
            var second = start / (float)Wave.Rate;
            low.Tune(Below.At(second, length) * pitch, damping);
            high.Tune(Above.At(second, length) * pitch, 1.4f);
            var end = Math.Min(start + Block, samples.Length);
            for (var index = start; index < end; index++)
            {
                var noise = (random.NextSingle() * 2) - 1;
                if (Crackle > 0)
                {
                    grain = random.NextSingle() < Crackle / Wave.Rate ? 0.4f + (0.6f * random.NextSingle()) : grain * 0.994f;
                    noise *= grain;
                }

                samples[index] = high.High(low.Low(noise));
            }
        }
    }

    /// <summary>A filter that stays stable when its frequency changes while sound runs through it.</summary>
    private struct Filter
    {
        private float _gain;
        private float _damping;
        private float _scale;
        private float _one;
        private float _two;

        public void Tune(float frequency, float damping)
        {
            _gain = MathF.Tan(MathF.PI * Math.Clamp(frequency, 10, Wave.Rate * 0.45f) / Wave.Rate);
            _damping = damping;
            _scale = 1 / (1 + (_gain * (_gain + _damping)));
        }

        public float Low(float input)
        {
            Run(input, out var low, out _);
            return low;
        }

        public float High(float input)
        {
            Run(input, out _, out var high);
            return high;
        }

        private void Run(float input, out float low, out float high)
        {
            high = (input - ((_gain + _damping) * _one) - _two) * _scale;
            var band = (_gain * high) + _one;
            _one = (_gain * high) + band;
            low = (_gain * band) + _two;
            _two = (_gain * band) + low;
        }
    }
}
