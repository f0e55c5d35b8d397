namespace Bramblemane.Game;

/// <summary>The kinds of card that special offers are shown on; an offer asks for one by its number.</summary>
public sealed class IAPLayoutsAsset : DataAsset
{
    public Template[] Layouts = [];

    public Template? GetLayoutById(int id) => Array.Find(Layouts, layout => IdOf(layout) == id);

    protected override void Check(ContentCheck check)
    {
        foreach (var layout in Layouts)
        {
            if (IdOf(layout) is not { } id)
            {
                check.Problem(nameof(Layouts), $"{layout.Name} has no {nameof(IAPOfferButton)}");
            }
            else if (GetLayoutById(id) is { } first && first != layout)
            {
                check.Problem(nameof(Layouts), $"{layout.Name} has the number of {first.Name}");
            }
        }
    }

    private static int? IdOf(Template layout) => layout.Pattern.Get<IAPOfferButton>()?.LayoutId;
}
