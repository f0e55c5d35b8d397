using Bramblemane.Game;

namespace Bramblemane.Endurance;

/// <summary>Something that a player does again and again, and what the save tells of it.</summary>
/// <param name="name">Its results, in the plural.</param>
internal abstract class Deed(string name, string area)
{
    /// <summary>Long enough for a window to slide in.</summary>
    private const int StepsToLook = 40;

    public string Name => name;

    public string Area => area;

    /// <summary>How often it has been done.</summary>
    public abstract int Count { get; }

    /// <summary>All that it has brought and, below zero, cost.</summary>
    public virtual IEnumerable<Entry> Entries => [];

    public virtual bool CanDo => true;

    public virtual bool AsksServer => false;

    protected static User User => Core.Get<UserManager>()!.LocalUser;

    public abstract IEnumerable<string> Do();

    /// <summary>What is wrong in the area just entered, beyond counts and books.</summary>
    public virtual string? FindMistake() => null;

    protected static AssetDBEntryAsset Item(string item) => Assets.Get<AssetDBEntryAsset>(item);

    protected static IEnumerable<string> Look() => Verbs.Wait(StepsToLook);

    /// <summary>Taps the widgets that say so or are called so, one after the other.</summary>
    protected static IEnumerable<string> Tap(params string[] widgets) => widgets.SelectMany(widget => Verbs.Tap(widget).Concat(Look()));

    protected static string Text(LocalizationEnum key) => new LocalizationKey(key).Text;
}
