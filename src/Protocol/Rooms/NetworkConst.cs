namespace Bramblemane.Protocol;

/// <summary>The numbers that the games in a room and their server agree on.</summary>
public static class NetworkConst
{
    public const byte OpEvSpawn = 1;
    public const byte OpEvDestroyView = 3;

    public const byte KeyViewId = 1;
    public const byte KeySpawnType = 2;
    public const byte KeySceneId = 3;
    public const byte KeyPosition = 4;
    public const byte KeyRotation = 5;
    public const byte KeyBreed = 6;
    public const byte KeyDNA1 = 7;
    public const byte KeyDNA2 = 8;
    public const byte KeySkill = 9;

    public const byte SpawnTypePlayer = 1;
    public const byte SpawnTypeHorse = 2;
    public const byte SpawnTypeCompanion = 3;

    public const string PropPlayerColor = "pc";

    public const int MaxPlayers = 10;

    /// <summary>Records of movement in a second, for each unit.</summary>
    public const int SerializationRate = 10;

    /// <summary>A view id divided by this is the actor number of its owner.</summary>
    public const int ViewsPerActor = 1000;

    public const int MostParcelBytes = 16 * 1024;

    public const string HubPath = "/rooms";

    public const string ApplicationId = "b7a3c1de-52f0-4c8e-9d14-6e0a8f3b27c5";
}
