namespace Bramblemane.Game;

/// <summary>What a new player starts with.</summary>
public sealed class DefaultUserDefinition : DataAsset
{
    public UserDataLocalStorage LocalStorage = new();
    public UserDataKeyValueStorage KeyValueStorage = new();
    public UserDataFileObjectStorage FileObjectStorage = new();

    protected override void Check(ContentCheck check)
    {
        var outfit = KeyValueStorage.CustomizationModel;
        check.Require(
            new[] { outfit.Body, outfit.Head, outfit.Eyes, outfit.Hair, outfit.Shirt, outfit.Pants }.All(slot => slot.Id.Length > 0),
            "keyValueStorage.customizationModel",
            "must name body, head, eyes, hair, shirt and pants: nobody goes without");
        var horses = FileObjectStorage.HorsesModel;
        check.Require(
            horses.Horses.Exists(horse => horse.Id == horses.Active), "fileObjectStorage.horsesModel.active", "must be the id of one of the horses");
    }

    /// <summary>Play changes the models, and must not change the definition.</summary>
    public DefaultUserDefinition Copy()
    {
        var copy = new DefaultUserDefinition();
        ModelJson.ReadInto(copy.LocalStorage, ModelJson.Write(LocalStorage));
        ModelJson.ReadInto(copy.KeyValueStorage, ModelJson.Write(KeyValueStorage));
        ModelJson.ReadInto(copy.FileObjectStorage, ModelJson.Write(FileObjectStorage));
        return copy;
    }
}
