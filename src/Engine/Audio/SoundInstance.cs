using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>One playing of a <see cref="SoundEvent"/>, which can be moved, changed and stopped. Released, it frees itself at its end.</summary>
public sealed class SoundInstance
{
    private readonly SoundEvent _event;
    private readonly Dictionary<string, float> _parameters = [];
    private readonly List<(Voice Voice, float Weight)> _voices = [];
    private readonly float _pitch;
    private Transform? _carrier;
    private bool _isReleased;
    private bool _isStopping;
    private float _fade;

    internal SoundInstance(SoundEvent soundEvent)
    {
        _event = soundEvent;
        _pitch = soundEvent.Pitch.Pick(Chance.Source);
    }

    /// <summary>False when it was released and has ended; nothing can be done with it then.</summary>
    public bool IsValid => !_isReleased || IsPlaying;

    public bool IsPlaying => _voices.Count > 0;

    public float Volume { get; set; } = 1;

    /// <summary>Where it sounds; null sounds everywhere alike.</summary>
    public Vector3? Position { get; set; }

    public void Start()
    {
        if (_isReleased)
        {
            return;
        }

        End();
        _isStopping = false;
        _fade = _event.IsEndless ? 0 : 1;
        if (_event.IsEndless && Position is null && Sounds.FindFading(_event) is { } fading)
        {
            // Two places with the same music: it goes on, instead of beginning anew over its own end.
            _fade = fading._fade;
            _voices.AddRange(fading._voices);
            fading._voices.Clear();
        }
        else if (_event.Choose(ParameterValue) is { } recording)
        {
            Begin(recording, 1);
        }

        Sounds.Follow(this);
        Update(0);
    }

    /// <summary>Lets it fade out, or cuts it off.</summary>
    public void Stop(bool fadeOut = true)
    {
        if (fadeOut && _event.Fade > 0)
        {
            _isStopping = true;
        }
        else
        {
            End();
        }
    }

    /// <summary>Gives it up: it plays to its end, or to its stop, and is gone.</summary>
    public void Release() => _isReleased = true;

    public void SetParameter(string name, float value) => _parameters[name] = value;

    public float GetParameter(string name) => _parameters.TryGetValue(name, out var own) ? own : Sounds.GetParameter(name);

    /// <summary>Lets it sound wherever the object is, for as long as that lives, and then where it was last.</summary>
    public void AttachTo(Transform carrier)
    {
        _carrier = carrier;
        Position = carrier.Position;
    }

    private float ParameterValue => _event.By.Length == 0 ? 0 : GetParameter(_event.By);

    internal bool IsFading(SoundEvent soundEvent) => _event == soundEvent && _isStopping && IsPlaying && Position is null;

    /// <summary>Called in every step while it plays. False when it has ended.</summary>
    internal bool Update(float seconds)
    {
        if (_carrier is not null)
        {
            _carrier = _carrier.SceneObject.IsAlive() ? _carrier : null;
            Position = _carrier?.Position ?? Position;
        }

        var step = _event.Fade <= 0 ? 1 : seconds / _event.Fade;
        _fade = Math.Clamp(_fade + (_isStopping ? -step : step), 0, 1);
        if (_isStopping && _fade <= 0)
        {
            End();
        }

        ChangeRecording(step);
        var (left, right) = SoundListener.Hear(_event, Position);
        var loudness = Volume * _event.Volume * _fade * Sounds.GetVolume(_event.Group);
        for (var index = _voices.Count - 1; index >= 0; index--)
        {
            var (voice, weight) = _voices[index];
            if (voice.HasEnded)
            {
                SoundMixer.Remove(voice);
                _voices.RemoveAt(index);
                continue;
            }

            // Two recordings that fade into each other are together as loud as one alone.
            var share = MathF.Sin(weight * MathF.PI / 2) * loudness;
            voice.Loudness = (left * share, right * share);
        }

        return IsPlaying;
    }

    internal void End()
    {
        foreach (var (voice, _) in _voices)
        {
            SoundMixer.Remove(voice);
        }

        _voices.Clear();
    }

    private void ChangeRecording(float step)
    {
        if (!_event.IsEndless || _event.Choices.Count == 0 || !IsPlaying)
        {
            return;
        }

        var wanted = _event.Choose(ParameterValue);
        if (wanted is not null && !_voices.Exists(entry => entry.Voice.Recording == wanted))
        {
            Begin(wanted, 0);
        }

        for (var index = _voices.Count - 1; index >= 0; index--)
        {
            var (voice, weight) = _voices[index];
            weight = Math.Clamp(weight + (voice.Recording == wanted ? step : -step), 0, 1);
            _voices[index] = (voice, weight);
            if (weight <= 0 && voice.Recording != wanted)
            {
                SoundMixer.Remove(voice);
                _voices.RemoveAt(index);
            }
        }
    }

    private void Begin(SoundRecording recording, float weight)
    {
        var voice = new Voice(recording, _pitch, _event.Group != SoundGroup.Effects);
        _voices.Add((voice, weight));
        SoundMixer.Add(voice);
    }
}
