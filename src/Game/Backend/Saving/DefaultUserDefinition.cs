/*
 * Holds the starting models of a new player in three storage groups, with finished quests and open
 * areas chosen as assets. Check requires a complete outfit and an active horse that is in the
 * list. Copy makes separate models and enters the chosen areas and quests in them by id.
 */
namespace Bramblemane.Game;

/// <summary>What a new player starts with.</summary>
public sealed class DefaultUserDefinition : DataAsset
{
    public UserDataLocalStorage LocalStorage = new();
    public UserDataKeyValueStorage KeyValueStorage = new();
    public UserDataFileObjectStorage FileObjectStorage = new();

    /// <summary>They count as done and have paid nothing.</summary>
    public Quest2Asset[] FinishedQuests = [];

    /// <summary>Open besides those that are so for everybody.</summary>
    public SceneAsset[] Areas = [];

    protected override void Check(ContentCheck check)
    {
        var outfit = KeyValueStorage.CustomizationModel;
        check.Require(
            new[] { outfit.Body, outfit.Head, outfit.Eyes, outfit.Hair, outfit.Shirt, outfit.Pants }.All(slot => slot.Id.Length > 0),
            "keyValueStorage.customizationModel",
            "must name body, head, eyes, hair, shirt and pants: nobody goes without");
        var horses = FileObjectStorage.HorsesModel;
        // Without horses, Active is not looked at; with horses 1 and 2, an Active of 3 is
        // reported.
        check.Require(
            horses.Horses.Count == 0 || horses.Horses.Exists(horse => horse.Id == horses.Active),
            "fileObjectStorage.horsesModel.active",
            "must be the id of one of the horses");
    }

    /// <summary>Play changes the models, and must not change the definition.</summary>
    public DefaultUserDefinition Copy()
    {
        // Going through JSON text gives the copy objects of its own.
        var copy = new DefaultUserDefinition();
        ModelJson.ReadInto(copy.LocalStorage, ModelJson.Write(LocalStorage));
        ModelJson.ReadInto(copy.KeyValueStorage, ModelJson.Write(KeyValueStorage));
        ModelJson.ReadInto(copy.FileObjectStorage, ModelJson.Write(FileObjectStorage));
        // Added to what the model already lists, with no look for duplicates. The copy's own Areas
        // and FinishedQuests stay empty, so copying a copy does not add them again.
        copy.FileObjectStorage.AreasModel.Unlocked.AddRange(Areas.Select(area => area.Id));
        copy.FileObjectStorage.Quests2Model.Quests.AddRange(
            FinishedQuests.Select(quest => new Quests2Model.QuestEntry { Id = quest.Id, State = Quests2Model.QuestState.Finished }));
        return copy;
    }
}
