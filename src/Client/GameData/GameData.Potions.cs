using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>The index of the button with which the player agrees to use up an item.</summary>
    const int AgreeButton = 1;

    /// <summary>Asks whether the player wants to drink a stamina potion, and uses it up.</summary>
    /// <param name="isDungeonEnter">Whether the question says that the stamina is needed for a dungeon.</param>
    /// <returns>Whether the player has drunk the potion.</returns>
    public Promise<bool> ExcuteItemStaminaPotion(Item item, bool isDungeonEnter)
    {
        var question = isDungeonEnter
            ? MESSAGE_MD_COMMON.HOME_ITEM_WINDOW__DIALOG_CONFIRM_USE_FOR_DUNGEON_ENTER : MESSAGE_MD_COMMON.HOME_ITEM_WINDOW__DIALOG_CONFIRM_USE;
        return AskToUse(item, Words.Of(question)).Then(isAgreed => isAgreed ? Drink(item.Id) : Promise.Resolved(false));
    }

    /// <summary>Asks whether the player wants to use up an item, and shows how many pieces would be left.</summary>
    public Promise<bool> AskToUse(Item item, string question)
    {
        int count = GetHomeItemNum(item.Id);
        var option = CommonDialog.Option.CONFIRM_OK_CANCEL;
        // The back key presses the button with the index 0, which does not use up the item.
        option.backKeyCloseType = 0;
        var param = new CommonDialogHomeItem.Param
        {
            effectText = item.Name, beforeItemText = $"{count}", afterItemText = $"{count - 1}", item = item,
        };
        return CommonDialogHomeItem.Open("System/CommonDialogHomeItemExcute", param, question, option).Then(button => button == AgreeButton);
    }

    static Promise<bool> Drink(dg.item.Index potion)
    {
        var drunk = new Promise<bool>();
        UiaData.Instance.StaminaRecoverByHomeItem(potion).Done(() => drunk.Resolve(true), _ => drunk.Resolve(false));
        return drunk;
    }
}
