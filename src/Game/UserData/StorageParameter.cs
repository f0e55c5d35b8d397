namespace Bramblemane.Game;

/// <summary>A variable of the game that content names: to read or write it is to refer to this asset.</summary>
public abstract class StorageParameter : IdentifiedAsset
{
    public StorageParameterStorageType Storage;

    /// <summary>From now on it reads as its default.</summary>
    public void ResetToDefault() => Core.Get<StorageParametersManager>()?.ClearValue(this);

    internal abstract bool ClearIn(StorageParametersModel store);

    protected override void Check(ContentCheck check) =>
        check.Require(Storage != StorageParameterStorageType.NotSet, nameof(Storage), "must say where the value lives");
}

/// <summary>A variable that holds a <typeparamref name="T"/>.</summary>
public abstract class StorageParameter<T> : StorageParameter
{
    /// <summary>What it reads as while nothing is stored.</summary>
    public abstract T Default { get; }

    internal abstract Dictionary<string, T> ValuesIn(StorageParametersModel store);

    internal override bool ClearIn(StorageParametersModel store) => ValuesIn(store).Remove(Id);
}

/// <summary>Where a value lives and when it is forgotten.</summary>
public enum StorageParameterStorageType
{
    NotSet,

    /// <summary>Until another place is entered.</summary>
    Scene,

    /// <summary>Until the game ends.</summary>
    Session,

    /// <summary>For ever, on all devices of the player.</summary>
    Permanent,

    /// <summary>Until the next day, on all devices.</summary>
    Daily,

    /// <summary>Until the next week, on all devices.</summary>
    Weekly,

    /// <summary>For ever, on this device.</summary>
    Local,

    /// <summary>Until the next day, on this device.</summary>
    LocalDaily,
}

/// <summary>A flag.</summary>
public sealed class StorageParameterBool : StorageParameter<bool>
{
    public bool DefaultValue;

    public override bool Default => DefaultValue;

    internal override Dictionary<string, bool> ValuesIn(StorageParametersModel store) => store.bools;
}

/// <summary>A number.</summary>
public sealed class StorageParameterInt : StorageParameter<int>
{
    public int DefaultValue;

    public override int Default => DefaultValue;

    internal override Dictionary<string, int> ValuesIn(StorageParametersModel store) => store.ints;
}

/// <summary>A text. Texts are not saved.</summary>
public sealed class StorageParameterString : StorageParameter<string>
{
    public string DefaultValue = "";

    /// <summary>The default in the player's language.</summary>
    public LocalizationKey? Localization;

    public override string Default => Localization?.Text ?? DefaultValue;

    internal override Dictionary<string, string> ValuesIn(StorageParametersModel store) => store.Texts;

    protected override void Check(ContentCheck check) =>
        check.Require(
            Storage is StorageParameterStorageType.Scene or StorageParameterStorageType.Session,
            nameof(Storage),
            "of a text can only be Scene or Session");
}

/// <summary>31 flags in one number.</summary>
public sealed class StorageParameterBitmask : StorageParameter<int>
{
    private const int AllFlags = int.MaxValue;

    /// <summary>-1 stands for all flags set.</summary>
    public int DefaultValue;

    public override int Default => DefaultValue == -1 ? AllFlags : DefaultValue;

    public static bool IsSet(int value, int index) => (value & (1 << index)) != 0;

    public static int SetBit(int value, int index) => value | (1 << index);

    public static int ClearBit(int value, int index) => value & ~(1 << index);

    public static bool IsSet(int value, BitFields flag) => (value & (int)flag) != 0;

    public static int SetBit(int value, BitFields flag) => value | (int)flag;

    public static int ClearBit(int value, BitFields flag) => value & ~(int)flag;

    /// <summary>An X for each flag that is set and an O for the others, the lowest first.</summary>
    public static string DebugValue(int value) => string.Concat(Enum.GetValues<BitFields>().Select(flag => IsSet(value, flag) ? 'X' : 'O'));

    internal override Dictionary<string, int> ValuesIn(StorageParametersModel store) => store.bitmasks;
}

/// <summary>A stopwatch.</summary>
public sealed class StorageParameterTimer : StorageParameter<Timer>
{
    public override Timer Default => new();

    internal override Dictionary<string, Timer> ValuesIn(StorageParametersModel store) => store.timers;
}
