using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

// Parties that need help, and room and strength for more.
public sealed partial class UiaData
{
    [Pending]
    public void ShutdownResources() { }

    /// <summary>Tells the game core which event points have been spent.</summary>
    [Pending]
    public void SendUsedEventPointToNative() { }

    /// <summary>Fails when the player's request for rescue is no longer open.</summary>
    [Pending]
    public Promise CheckRescueCancel() => Promise.Resolved();

    [Pending]
    public Promise RescueGiveUp() => Promise.Resolved();

    /// <summary>Says that a dungeon costs more stamina than there is, and offers ways to it.</summary>
    [Pending]
    public Promise<int> DialogShortageStamina(int useStamina) => Promise.Resolved(0);

    /// <summary>Offers ways to a full bar of stamina.</summary>
    [Pending]
    public Promise<int> DialogConfirmRestoreStaminaFromHeader() => Promise.Resolved(0);

    /// <summary>Uses up an item for a whole bar of stamina. Fails when there would be too much of it.</summary>
    [Pending]
    public Promise StaminaRecoverByHomeItem(dg.item.Index itemIndex)
    {
        var stamina = Player.Stamina;
        if (stamina.GetCurrent() + stamina.Max > UiaPlayer.CStamina.Limit)
        {
            Tell(MESSAGE_MD_COMMON.SHOP_FANCTION_STAMINA_FULL__WARNING_DIALOG);
            return Promise.Rejected<int>(new InvalidOperationException("There would be too much stamina."));
        }
        GameData.Instance.DeleteHomeItem([new() { index = (uint)itemIndex, count = 1 }]);
        stamina.AddStamina(stamina.Max);
        SaveGameDataJSONtoServer();
        SoundSystem.Instance.PlaySe("SE_ST_HEAL_HARA");
        return Tell(MESSAGE_MD_COMMON.MAP_DUNGEON_LIST_DETAILS__DIALOG_STAMINA_FULL);

        static Promise<int> Tell(MESSAGE_MD_COMMON notice) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(notice));
    }

    /// <summary>Offers ways to make room for items, or for characters.</summary>
    [Pending]
    public Promise<int> DialogLimitOverItem(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(mmc, tags));
    [Pending]
    public Promise<int> DialogLimitOverCharacter(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => DialogLimitOverItem(mmc, tags);
}
