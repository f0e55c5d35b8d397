namespace Bramblemane.Game;

/// <summary>Where the cameras of a scene say that they are there.</summary>
public interface ICameraManagerRegistry
{
    void RegisterCamera(MainCamera camera);

    void UnregisterCamera(MainCamera camera);
}
