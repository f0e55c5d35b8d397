namespace Bramblemane.Game;

/// <summary>How strongly and how fast a camera trembles.</summary>
public sealed class CameraShakeAsset : DataAsset
{
    public float Amplitude = 1;

    public float Frequency = 1;
}
