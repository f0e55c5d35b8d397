namespace Bramblemane.Game;

/// <summary>What a new player starts with.</summary>
public sealed class DefaultUserDefinition : DataAsset
{
    public UserDataLocalStorage LocalStorage = new();
    public UserDataKeyValueStorage KeyValueStorage = new();
    public UserDataFileObjectStorage FileObjectStorage = new();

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
