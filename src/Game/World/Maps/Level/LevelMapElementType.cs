namespace Bramblemane.Game;

/// <summary>What something is to the map; it decides the marker.</summary>
public enum LevelMapElementType
{
    None,
    Player,
    QuestGiver,
    PlaceOfInterest,
    House,
    QuestArea,
    Cave,
    Vendor,
    MultiplayerFriend,
    AlpacaVillageClosed,
    AlpacaVillageOpen,
    SquirrelAreaClosed,
    SquirrelAreaOpen,
    FoxAreaClosed,
    FoxAreaOpen,
    HorseAreaClosed,
    HorseAreaOpened,
    SimpleQuestArea,
    Objective,
}
