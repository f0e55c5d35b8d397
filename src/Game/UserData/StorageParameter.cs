namespace Bramblemane.Game;

/// <summary>A variable of the game that content names: whoever reads or writes it refers to this asset.</summary>
public abstract class StorageParameter : IdentifiedAsset
{
    public StorageParameterStorageType Storage;

    protected override void Check(ContentCheck check) =>
        check.Require(Storage != StorageParameterStorageType.NotSet, nameof(Storage), "must say where the value lives");
}

/// <summary>Where a value lives and when it is forgotten.</summary>
public enum StorageParameterStorageType
{
    NotSet = 0,
    Scene = 1,
    Session = 2,
    Permanent = 3,
    Daily = 4,
    Weekly = 5,
    Local = 6,
    LocalDaily = 7,
}

/// <summary>A flag.</summary>
public sealed class StorageParameterBool : StorageParameter
{
    public bool DefaultValue;
}

/// <summary>A number.</summary>
public sealed class StorageParameterInt : StorageParameter
{
    public int DefaultValue;
}

/// <summary>Texts are not saved.</summary>
public sealed class StorageParameterString : StorageParameter
{
    public string DefaultValue = "";

    protected override void Check(ContentCheck check) =>
        check.Require(
            Storage is StorageParameterStorageType.Scene or StorageParameterStorageType.Session,
            nameof(Storage),
            "of a text can only be Scene or Session");
}

/// <summary>31 flags in one number.</summary>
public sealed class StorageParameterBitmask : StorageParameter
{
    private const int AllFlags = int.MaxValue;

    /// <summary>-1 stands for all flags set.</summary>
    public int DefaultValue;

    public int Default => DefaultValue == -1 ? AllFlags : DefaultValue;

    public static bool IsSet(int value, int index) => (value & (1 << index)) != 0;

    public static int SetBit(int value, int index) => value | (1 << index);

    public static int ClearBit(int value, int index) => value & ~(1 << index);
}

/// <summary>A stopwatch.</summary>
public sealed class StorageParameterTimer : StorageParameter;
