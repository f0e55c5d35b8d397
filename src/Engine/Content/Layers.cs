namespace Bramblemane.Engine;

/// <summary>Names of the 32 layers that rays, triggers and cameras choose by.</summary>
public static class Layers
{
    private const int Most = 32;

    public static int Default => 0;

    /// <summary>Everything.</summary>
    public static int All => ~0;

    /// <summary>The layer's number, or null for a name that the content's layer table lacks.</summary>
    public static int? Find(string name) => Assets.AllOf<LayerTable>()
        .Select(table => table.Names.TryGetValue(name, out var number) ? number : (int?)null)
        .FirstOrDefault(number => number is not null) ?? (name == "Default" ? 0 : null);

    public static int Number(string name)
    {
        if (Find(name) is { } number)
        {
            return number;
        }

        EngineLog.Error($"There is no layer named \"{name}\".");
        return Default;
    }

    /// <summary>A mask of the named layers, for queries and cameras.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
        {
            mask |= 1 << Number(name);
        }

        return mask;
    }

    public static bool Contains(int mask, int layer) => (mask & (1 << layer)) != 0;

    /// <summary>The one entry that names the layers.</summary>
    public sealed class LayerTable : DataAsset
    {
        public Dictionary<string, int> Names = [];

        protected internal override void Check(ContentCheck check) =>
            check.Require(Names.Values.All(number => number is >= 0 and < Most), nameof(Names), $"layers go from 0 to {Most - 1}");
    }
}
