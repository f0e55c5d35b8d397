namespace Bramblemane.Game;

/// <summary>A material with the picture that was made for it alone, which goes with it.</summary>
public sealed record MergedMaterial(Material Material, Texture Picture) : IDisposable
{
    public void Dispose() => Picture.Dispose();
}
