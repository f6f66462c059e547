using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>Shows the level of an item, and how far a crystal would raise its maximum level.</summary>
public sealed class ItemLimitBreakPanel : Component
{
    public ItemThumbnail limitbreakThumbnail_ { get; set; } = null!;
    public Label limitbreakNowLevel_ { get; set; } = null!;
    public Label limitbreakBeforeLimit_ { get; set; } = null!;
    public Label limitbreakAfterLimit_ { get; set; } = null!;
    public Label limitbreakNeedKozeni_ { get; set; } = null!;

    /// <param name="crystalXid">The id of the chosen crystal; 0 if there is none.</param>
    public void Show(int xid, int crystalXid)
    {
        var data = GameData.Instance;
        var item = new Item();
        item.ReadBaseParameterByXid(xid);
        int maxLevelAfter = crystalXid > 0 ? data.CheckItemEnhanceMaxLevel(xid, crystalXid).newItemMaxLevel : item.MaxLevel;
        // The list of usable crystals also contains the price. Vellin is the money of the game.
        int price = data.ReadItemEnhanceMaxLevelCrystalXIDList(xid).vellinCount;
        limitbreakThumbnail_.Item = item;
        limitbreakNowLevel_.Text = $"{item.Level}";
        limitbreakBeforeLimit_.Text = $"/{item.MaxLevel}";
        limitbreakAfterLimit_.Text = $"{maxLevelAfter}";
        limitbreakNeedKozeni_.Text = $"{price:#,0}";
    }
}
