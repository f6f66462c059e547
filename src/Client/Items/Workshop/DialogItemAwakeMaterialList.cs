using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Shows in a dialog which materials an item needs to awaken. An item can awaken for one of several terrains, each with other materials.</summary>
public sealed class DialogItemAwakeMaterialList : DialogContent<Item>
{
    public AwakeMaterialPane[] areaPanes_ { get; set; } = [];

    public static Promise<int> Open(Item item)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.ScreenLockerOption = ScreenLocker.Option.NONE;
        return Open("system/DialogItemAwakeMaterialList", item, Words.Of(EQUIP_AWAKENING__DIALOG_MATERIALS), option);
    }

    protected override void Fill(Item item)
    {
        foreach (var pane in areaPanes_) pane.Show(item);
    }
}

/// <summary>Shows the materials that an item needs to awaken for one terrain. The name of the scene object says which terrain.</summary>
public sealed class AwakeMaterialPane : Component
{
    public Label AreaName { get; set; } = null!;
    public MaterialSlot[] Materials { get; set; } = [];

    public void Show(Item item)
    {
        // This object has the name of its terrain.
        var terrain = ItemDetailBaseSelectArea.TerrainFromName(Object);
        var awakening = GearGrowth.PreviewAwakening(item, terrain);
        // Only show this part if the awakening needs materials. If it needs none, the item cannot awaken for this terrain.
        Object.Active = awakening.Materials.Any(material => material != 0);
        AreaName.Text = GameData.Instance.GetTerrainName(terrain);
        foreach (var (i, slot) in Materials.Index())
        {
            slot.Object.Active = awakening.Materials[i] != 0 && awakening.Counts[i] != 0;
            if (slot.Object.Active) slot.Show(awakening.Materials[i], (int)awakening.Counts[i]);
        }
    }
}
