using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Items;

// Something for a character to wear. The screen before hears of the choice: an item without a number when the place was emptied.
public partial class GroundItemListManager
{
    PartyStatus equipPartyStatus_ = new();
    /// <summary>The place that it is for, one of <see cref="KorvoConst.ItemEquipMethod"/>.</summary>
    int equip_filter_method;
    /// <summary>Who asks for it puts it on.</summary>
    bool equipPartyEdit_;
    /// <summary>What the player has chosen to wear, be it a title. Until then there is nothing to decide.</summary>
    Item? equipItem_
    {
        get;
        set => EquipButton.Interactable = TitleButton.Interactable = (field = value) != null;
    }

    public ItemEquipPanel EquipPanel { get; set; } = null!;
    public SceneObject EquipFooter_ { get; set; } = null!;
    public Button RemoveButton { get; set; } = null!;
    public Button EquipButton { get; set; } = null!;

    int WornNow => equipPartyStatus_.GetItemXidArray()[equip_filter_method];

    /// <returns>False when there is no such character or place.</returns>
    bool BeginEquip(FrameOption opt, bool isForParty)
    {
        equip_filter_method = opt.GetIntParam("target", 0);
        equipPartyEdit_ = isForParty;
        equipItem_ = null;
        equipPartyStatus_ = new();
        equipPartyStatus_.readStatusByUniqueIdOfBase(opt.GetIntParam("uniqueid", 0));
        if (!equipPartyStatus_.IsCharacterEnable() || (uint)equip_filter_method >= Const.GameData.ItemEquipMax) return false;
        EquipPanel.Show(equipPartyStatus_, null);
        RemoveButton.Interactable = WornNow > 0;
        return true;
    }

    IEnumerable<Item> ReadWearable() => Owned([(uint)WornNow, .. Data.GetItemEquipEnableList(equipPartyStatus_.GetUniqueId(), equip_filter_method)]);

    /// <summary>Shows what the character would be like with it. What cannot be worn cannot be chosen.</summary>
    void TryOn(Item item)
    {
        KorvoCreatureAttrParameterOnGround? then = null;
        if (item.XId != WornNow)
        {
            then = Data.CheckItemEquip((int)item.XId, equipPartyStatus_.GetUniqueId(), equip_filter_method);
            if (then == null)
            {
                TellRefusal();
                return;
            }
        }
        EquipPanel.Show(equipPartyStatus_, then);
        equipItem_ = item;
        RedrawAllItems();
    }

    public void OnEquipDecide()
    {
        if (IsForTitles) DecideTitle();
        else if (equipPartyEdit_) GroundMain.Back(equipItem_);
        else if (equipItem_ is not { } chosen) return;
        else if (Data.SetItemEquip((int)chosen.XId, equipPartyStatus_.GetUniqueId(), true)) SaveAndGoBack(chosen);
        else TellRefusal();
    }

    public void RemoveRquipBtn()
    {
        if (IsForTitles) RemoveTitle();
        else TakeOff();
    }

    void TakeOff()
    {
        if (!Data.RemoveItemEquip(equipPartyStatus_.GetUniqueId(), equip_filter_method, false))
        {
            TellRefusal();
            return;
        }
        Data.UpdatePartyWarehouse(true);
        SaveAndGoBack(new Item());
    }

    static void SaveAndGoBack(Item result) =>
        UiaData.Instance.SaveGameDataJSONtoServer().WithScreenLock().Finally(() => GroundMain.Back(result));

    static void TellRefusal() => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.ITEM_LIST__DIALOG_EQUIP_REFUSED));
}
