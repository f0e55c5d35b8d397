namespace Bramblemane.Game;

/// <summary>The kind of spawner that an area or a table is meant for.</summary>
public enum SpawnerType
{
    Undefined,
    HorseSpawner,
    GroundLootSpawner,
    LootContainerSpawner,
    TrapSpawner,
    QuestLootSpawner,
}
