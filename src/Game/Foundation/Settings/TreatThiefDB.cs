namespace Bramblemane.Game;

/// <summary>A treat thief that waits where it is put.</summary>
public sealed class StaticTreatThiefAsset : IdentifiedAsset
{
    [Authored]
    private WeakTemplate? _template;

    public Template? Template => _template?.Template;
}

/// <summary>The thieves that may wait in the world, and the entry that stands for no thief.</summary>
public sealed class TreatThiefDB : DataAsset
{
    [Required]
    public StaticTreatThiefAsset? NothingObject;

    [Authored]
    private List<StaticTreatThiefAsset> _treatThieves = [];

    public IReadOnlyList<StaticTreatThiefAsset> TreatThives => _treatThieves;

    public bool IsNothingObject(string id) => NothingObject?.Id == id;

    public StaticTreatThiefAsset? Get(string id) =>
        IsNothingObject(id) ? NothingObject : _treatThieves.Find(thief => thief.Id == id);

    protected override void Check(ContentCheck check)
    {
        foreach (var thief in _treatThieves.Where(thief => thief.Template?.Pattern.Get<StaticTreatThief>() is null))
        {
            check.Problem("treatThieves", $"{thief.Name} needs a template with a {nameof(StaticTreatThief)}");
        }
    }
}
