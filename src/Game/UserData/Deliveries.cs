namespace Bramblemane.Game;

/// <summary>How often the game has handed over each product. It is saved with the animals, so the two never disagree.</summary>
public sealed class DeliveriesModel
{
    public DeliveryCounts Counts = [];
}

public sealed class DeliveryCounts : SerializableDictionary<string, int>;

public class DeliveriesView(DeliveriesModel model)
{
    protected DeliveriesModel Model => model;

    /// <summary>The id of a product, once for each time that it was paid for and not handed over.</summary>
    public IReadOnlyList<string> Missed(IReadOnlyDictionary<string, int> paid) =>
        [.. paid.SelectMany(product => Enumerable.Repeat(product.Key, Math.Max(0, product.Value - model.Counts.GetValueOrDefault(product.Key))))];
}

public sealed class DeliveriesController(DeliveriesModel model, DataMonitor monitor) : DeliveriesView(model)
{
    public void Record(string productId)
    {
        Model.Counts[productId] = Model.Counts.GetValueOrDefault(productId) + 1;
        monitor.SetChanged();
    }
}
