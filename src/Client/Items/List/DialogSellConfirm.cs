namespace Quorlane.Client.Items;

/// <summary>The part of a dialog that shows the items to sell, and what the player would get for them.</summary>
public sealed class DialogSellConfirm : DialogContent<DialogSellConfirm.Param>
{
    /// <param name="getKozeni_">The money for all items.</param>
    /// <param name="getGarakuta_">The junk points for all items.</param>
    public sealed record Param(IReadOnlyList<Item> listItems_, int getKozeni_, int getGarakuta_);

    public ItemGrid Content { get; set; } = null!;
    public ItemGrid ContentResult { get; set; } = null!;
    public Label KozeniText { get; set; } = null!;
    public Label GarakutaText { get; set; } = null!;
    public SceneObject NoSozaiText { get; set; } = null!;

    protected override void Fill(Param param)
    {
        // "Kozeni" is money, "Garakuta" are junk points, and "Sozai" are materials.
        KozeniText.Text = $"{param.getKozeni_:#,0}";
        GarakutaText.Text = $"{param.getGarakuta_:#,0}";
        Content.Show(Stacked(param.listItems_));
        var materials = ItemYield.SumByKind(param.listItems_.SelectMany(MaterialsFor));
        ContentResult.Show(materials);
        bool hasNoMaterials = materials.Count == 0;
        NoSozaiText.Active = hasNoMaterials;
    }

    /// <summary>Returns the materials that the player would get for an item.</summary>
    static IEnumerable<Item> MaterialsFor(Item item)
    {
        var forecast = GameData.Instance.ForecastItemBreak(item.XId);
        return ItemYield.MaterialsFrom(forecast);
    }

    /// <summary>Returns the items to show. Consumables of the same kind become a single item whose <c>Count</c> says how many there are.</summary>
    static IEnumerable<Item> Stacked(IEnumerable<Item> items) => items.GroupBy(KeyOf).Select(pieces =>
    {
        var item = pieces.First().Copy();
        if (!item.IsCrystal) item.Count = pieces.Count();
        return item;
    });

    /// <summary>Returns the key by which items are grouped: one for all consumables of a kind, and one for every other item.</summary>
    static (uint XId, dg.item.Index Kind) KeyOf(Item item)
    {
        bool isStackable = item.IsConsumable && !item.IsCrystal;
        return (isStackable ? 0 : item.XId, item.Id);
    }
}
