namespace Bramblemane.Engine;

/// <summary>For components that have something to do when their rectangle's size changes.</summary>
public interface IMindsSize
{
    bool IsActiveAndEnabled { get; }

    void OnResized();
}
