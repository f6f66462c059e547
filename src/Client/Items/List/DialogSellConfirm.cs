namespace Quorlane.Client.Items;

/// <summary>Shows what is to be sold, and what it brings.</summary>
public sealed class DialogSellConfirm : DialogContent<DialogSellConfirm.Param>
{
    /// <param name="getKozeni_">Money.</param>
    /// <param name="getGarakuta_">Junk points.</param>
    public sealed record Param(IReadOnlyList<Item> listItems_, int getKozeni_, int getGarakuta_);

    public ItemGrid Content { get; set; } = null!;
    public ItemGrid ContentResult { get; set; } = null!;
    public Label KozeniText { get; set; } = null!;
    public Label GarakutaText { get; set; } = null!;
    public SceneObject NoSozaiText { get; set; } = null!;

    protected override void Fill(Param param)
    {
        KozeniText.Text = $"{param.getKozeni_:#,0}";
        GarakutaText.Text = $"{param.getGarakuta_:#,0}";
        Content.Show(Stacked(param.listItems_));
        var left = ItemYield.Together(param.listItems_.SelectMany(item => ItemYield.Of(GameData.Instance.ForecastItemBreak(item.XId))));
        ContentResult.Show(left);
        NoSozaiText.Active = left.Count == 0;
    }

    /// <summary>Consumables of a kind lie together; everything else by itself.</summary>
    static IEnumerable<Item> Stacked(IEnumerable<Item> items) =>
        items.GroupBy(item => item is { IsConsumable: true, IsCrystal: false } ? (0u, item.Id) : (item.XId, item.Id)).Select(pieces =>
    {
        var item = pieces.First().Copy();
        if (!item.IsCrystal) item.Count = pieces.Count();
        return item;
    });
}
