namespace Bramblemane.Game;

/// <summary>Tells which horse an object of the world is.</summary>
public sealed class HorseData : Component
{
    public HorseDataInstance? Data { get; private set; }

    public void Setup(HorseDataInstance dataInstance) => Data = dataInstance;
}
