namespace Bramblemane.Game;

/// <summary>
/// Makes a model part of the storage group whose holder has the field, under this key for all time. A new domain needs
/// no more than that and its controller in <see cref="User.Setup"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute(string key) : Attribute
{
    public string Key => key;
}
