using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Items;

// This part of the class lets the player choose an item for a character to wear.
public partial class GroundItemListManager
{
    PartyStatus characterToEquip = new();
    /// <summary>The equipment slot of the character, one of <see cref="KorvoConst.ItemEquipMethod"/>.</summary>
    int equipPlace;
    /// <summary>Whether the party screen has opened the list. That screen then puts the chosen item on the character.</summary>
    bool isOpenedByPartyScreen;
    /// <summary>The item that the player has selected in the list, or the title if the list shows titles; null for none.</summary>
    Item? chosenItem
    {
        get;
        set
        {
            field = value;
            TitleButton.Interactable = value != null;
            EquipButton.Interactable = value != null;
        }
    }

    public ItemEquipPanel EquipPanel { get; set; } = null!;
    public SceneObject EquipFooter_ { get; set; } = null!;
    public Button RemoveButton { get; set; } = null!;
    public Button EquipButton { get; set; } = null!;

    int WornItemId => characterToEquip.GetItemXidArray()[equipPlace];

    /// <summary>Reads the character and the equipment slot from the request.</summary>
    /// <returns>False if there is no such character or slot.</returns>
    bool BeginEquip(FrameOption opt, bool isForParty)
    {
        equipPlace = opt.GetIntParam("target", 0);
        isOpenedByPartyScreen = isForParty;
        chosenItem = null;
        characterToEquip = new();
        characterToEquip.readStatusByUniqueIdOfBase(opt.GetIntParam("uniqueid", 0));
        bool isSlotValid = equipPlace >= 0 && equipPlace < Const.GameData.ItemEquipMax;
        if (!isSlotValid || !characterToEquip.IsCharacterEnable()) return false;
        EquipPanel.Show(characterToEquip, characterAfter: null);
        RemoveButton.Interactable = WornItemId > 0;
        return true;
    }

    IEnumerable<Item> ReadWearable() => FindInWarehouse([(uint)WornItemId, .. Data.GetItemEquipEnableList(characterToEquip.GetUniqueId(), equipPlace)]);

    /// <summary>Chooses an item and shows how it would change the character, or why he cannot wear it.</summary>
    void ChooseToWear(Item item)
    {
        // If the character already wears the item, nothing changes, and characterAfter stays null.
        KorvoCreatureAttrParameterOnGround? characterAfter = null;
        if (item.XId != WornItemId)
        {
            characterAfter = Data.CheckItemEquip((int)item.XId, characterToEquip.GetUniqueId(), equipPlace);
            if (characterAfter == null)
            {
                ShowRefusal();
                return;
            }
        }
        EquipPanel.Show(characterToEquip, characterAfter);
        chosenItem = item;
        RedrawAllItems();
    }

    public void OnEquipDecide()
    {
        if (IsForTitles) DecideTitle();
        else if (isOpenedByPartyScreen) GroundMain.Back(chosenItem);
        else if (chosenItem != null) PutOn(chosenItem);
    }

    void PutOn(Item item)
    {
        bool isWorn = Data.SetItemEquip((int)item.XId, characterToEquip.GetUniqueId(), updateflag: true);
        if (isWorn) SaveAndGoBack(item);
        else ShowRefusal();
    }

    public void RemoveRquipBtn()
    {
        if (IsForTitles) RemoveTitle();
        else TakeOff();
    }

    void TakeOff()
    {
        bool isTakenOff = Data.RemoveItemEquip(characterToEquip.GetUniqueId(), equipPlace, updateflag: false);
        if (!isTakenOff)
        {
            ShowRefusal();
            return;
        }
        // Read the characters again, because their values have changed.
        Data.UpdatePartyWarehouse(detail: true);
        // An item with the id 0 tells the previous screen that the slot is empty now.
        SaveAndGoBack(new Item());
    }

    static void SaveAndGoBack(Item result) =>
        UiaData.Instance.SaveGameDataJSONtoServer().WithScreenLock().Finally(() => GroundMain.Back(result));

    static void ShowRefusal() => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.ITEM_LIST__DIALOG_EQUIP_REFUSED));
}
