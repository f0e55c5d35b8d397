namespace Bramblemane.Engine;

/// <summary>One posture of something that clips move: bones of a model, or properties of a group of objects.</summary>
internal interface IPoseBuffer
{
    void Sample(IClip clip, float seconds);

    /// <summary>Goes a share of the way to another posture; <paramref name="mask"/> weighs the bones one by one.</summary>
    void Mix(IPoseBuffer other, float share, float[]? mask = null);

    void CopyFrom(IPoseBuffer other);

    /// <summary>Applies this posture to the bones or properties themselves.</summary>
    void Show();
}

/// <summary>Where an animator finds its clips, and room for the postures they make.</summary>
internal interface IPoseSource
{
    IClip? Find(string clipName);

    IPoseBuffer NewBuffer();

    float[]? MaskOf(IReadOnlyList<string> bones);
}
