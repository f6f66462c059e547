using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>Asks the player whether he wants to be friends with another player, and sends the friend request.</summary>
public static class FriendRequest
{
    const int Yes = 0, No = 2;

    /// <summary>Offers the player to become friends with another one, whose character has helped him in a run.</summary>
    public static async Routine Offer(UiaOtherPlayer player)
    {
        if (!player.IsFriendSendable) return;
        string caption = Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_CAPTION);
        string question = Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_CONFIRM, ("name", player.PublicData.Name));
        await Ask(player, $"{caption}\n{question}", bgVisible: true);
    }

    /// <returns>Whether the request was sent.</returns>
    public static async Routine<bool> Ask(UiaOtherPlayer player, string question, bool bgVisible)
    {
        var option = new CommonDialog.Option
        {
            Mode = CommonDialog.Mode.CUSTOM, ScreenLockerOption = ScreenLocker.Option.FULL_MODAL, PrefabName = "System/CommonDialogFriendRequest",
            // With ComesUnasked, the dialog ignores touches for a moment. They may be meant for the screen behind it.
            backKeyCloseType = No, ComesUnasked = true,
            ButtonTexts = [Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_NO), Words.Of(DUNGEON_RESULT__FRIEND_REQUEST_YES)],
        };
        bool agrees = await CommonDialog.OpenFriendRequest(option, question, player, bgVisible) == Yes;
        if (!agrees) return false;
        var request = UiaData.Instance.SendFriendRequest(player.PlayerId);
        await request.Settled();
        return request.IsResolved;
    }
}
