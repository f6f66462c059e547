using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>After a run with somebody else's help the player can ask to become friends.</summary>
public static class FriendRequest
{
    const int Yes = 0, No = 2;

    /// <summary>Does nothing when they are friends already, or when there is no room for more. It never fails.</summary>
    public static async Routine Offer(UiaOtherPlayer player)
    {
        if (!player.IsFriendSendable) return;
        var option = new CommonDialog.Option
        {
            Mode = CommonDialog.Mode.CUSTOM, ScreenLockerOption = ScreenLocker.Option.FULL_MODAL, PrefabName = "System/CommonDialogFriendRequest", backKeyCloseType = No,
            ButtonTexts = [Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_NO), Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_YES)],
        };
        string question = Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_CAPTION) + "\n" + Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_CONFIRM, ("name", player.PublicData.Name));
        if (await CommonDialog.OpenFriendRequest(option, question, player, bgVisible: true) == Yes) await UiaData.Instance.SendFriendRequest(player.PlayerId).Settled();
    }
}
