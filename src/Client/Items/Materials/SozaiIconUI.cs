namespace Quorlane.Client.Items;

/// <summary>Shows a material, and how many pieces of it the player has. A tap can open the exchange dialog.</summary>
public sealed class SozaiIconUI : Component
{
    SozaiItemWindow.ItemViewListDataInfo itemViewListData_ = null!;

    public Label value_ { get; set; } = null!;
    public SceneObject newImg_ { get; set; } = null!;
    public Image icon_ { get; set; } = null!;
    public IngotBgListUI Ground { get; set; } = null!;
    public AppButton btn_ { get; set; } = null!;

    public void ShowMaterial(SozaiItemWindow.ItemViewListDataInfo data, bool canChoose)
    {
        itemViewListData_ = data;
        value_.Text = $"{data.count_:D4}";
        newImg_.Active = data.isNew_;
        var material = data.korvo_;
        icon_.Sprite = IconManager.GetItemIcon(Item.FromIndex((int)material.itemIndex).IconImage);
        // ingotStatus is the grade of the material. Each grade has a background of its own.
        Ground.SetIngotStatusBg(material.ingotStatus);
        bool canBeExchanged = MaterialExchange.CanExchangeForHigherGrade(data) || MaterialExchange.CanExchangeForLowerGrade(data);
        btn_.Object.Active = canChoose && canBeExchanged;
    }

    public void OnSelect() => DialogDisassemblyResult.Open(itemViewListData_);
}
