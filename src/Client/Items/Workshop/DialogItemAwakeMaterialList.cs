using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The part of a dialog that shows which materials an item needs to awaken. They are different for each terrain.</summary>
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

/// <summary>Shows the materials that an item needs to awaken to one terrain. The name of the scene object says which terrain.</summary>
public sealed class AwakeMaterialPane : Component
{
    public Label AreaName { get; set; } = null!;
    public MaterialSlot[] Materials { get; set; } = [];

    public void Show(Item item)
    {
        var terrain = ItemDetailBaseSelectArea.TerrainOf(Object);
        var need = GearGrowth.Awakening(item, terrain, carriesOut: false);
        Object.Active = need.Materials.Any(material => material != 0);
        AreaName.Text = GameData.Instance.GetTerrainName(terrain);
        foreach (var (i, slot) in Materials.Index())
        {
            slot.Object.Active = need.Materials[i] != 0 && need.Counts[i] != 0;
            if (slot.Object.Active) slot.Show(need.Materials[i], (int)need.Counts[i]);
        }
    }
}
