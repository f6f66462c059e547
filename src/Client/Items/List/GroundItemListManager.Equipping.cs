using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Items;

// This part of the class lets the player choose an item for a character to wear. The screen before gets the chosen item, or an item with the id 0 if
// the player has removed the old one.
public partial class GroundItemListManager
{
    PartyStatus equipPartyStatus_ = new();
    /// <summary>The place of the item on the character, one of <see cref="KorvoConst.ItemEquipMethod"/>.</summary>
    int equip_filter_method;
    /// <summary>Whether the party screen has opened the list. That screen then puts the item on the character itself.</summary>
    bool equipPartyEdit_;
    /// <summary>
    /// The item or title that the player has chosen; null if there is none. The buttons that confirm the choice are only enabled if it is not null.
    /// </summary>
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

    /// <summary>Reads from the request which character and which place the item is for.</summary>
    /// <returns>False if there is no such character or place.</returns>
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

    /// <summary>Chooses an item, and shows how it would change the character. If the character cannot wear the item, the player is told so.</summary>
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
