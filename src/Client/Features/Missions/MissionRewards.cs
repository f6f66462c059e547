using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Missions;

/// <summary>Receives the rewards of missions and shows them, or tells the player why a reward is refused.</summary>
static class MissionRewards
{
    static UiaData Online => UiaData.Instance;

    /// <summary>Gives the player the reward of a mission, and shows it. If that is not possible, tells the player why.</summary>
    public static async Routine Receive(KorvoMissionStateParameter mission)
    {
        // Set the clock by the server, because some rewards can only be taken until a certain time.
        var timeRequest = Online.AdjustClientTime();
        await timeRequest.Settled();
        if (!timeRequest.IsResolved) return;
        var hindrance = MissionList.IsReceived(mission) ? MISSION_SELECT_SYSTEM__DIALOG_ERROR_ALREADY_GET : HindranceOf(mission);
        if (hindrance != null)
        {
            await Tell(hindrance.Value);
            return;
        }
        var request = Online.GetMissionReward((int)mission.xid);
        await request.Settled();
        if (request.IsResolved) await ShowReceived(mission, request.Value);
    }

    /// <summary>Shows the reward that the player has received.</summary>
    /// <param name="isFollowed">Whether another reward follows. If so, the dialog closes without a tap.</param>
    public static async Routine ShowReceived(KorvoMissionStateParameter mission, KorvoGiftRewardResult reward, bool isFollowed = false)
    {
        Online.SendLogMissionClear(mission.index, reward);
        if (IsRefusedTitle(reward)) await Tell(MISSION_SELECT_SYSTEM__DIALOG_ERROR_TITLE_WAREHOUSE_FULL);
        else await MissionSub.DialogOpen(mission, reward, isFollowed);
        if (IsLost(reward)) await TellLost();
    }

    public static KorvoGiftRewardResult RewardOf(KorvoMissionStateParameter mission) => GameData.Instance.GetMissionRewardItemByXID((int)mission.xid);

    /// <param name="isDim">Whether to darken the icon, because the player has already received the reward.</param>
    public static void Show(this RewardThumbnail icon, KorvoGiftRewardResult reward, bool isDim = false)
    {
        icon.ShowDisable = isDim;
        if (reward.magicRequestID != 0) icon.Vestrel = reward.itemCount;
        else icon.Gift = reward;
        icon.Object.Active = true;
    }

    /// <summary>Returns a text with the name and the amount of the reward. A reward always has only one type.</summary>
    public static string TextOf(KorvoGiftRewardResult reward) => reward switch
    {
        { creatureXID: not 0 } or { creatureIndex: not 0 } =>
            Words.Of(MISSION_SELECT_SYSTEM__DIALOG_CHARA_GET_DONE, ("c0", GameData.KorvoCharToString(reward.creatureName))),
        { vellin: not 0 } => Words.Of(MISSION_SELECT_SYSTEM__DIALOG_MONEY_GET_DONE, ("n0", reward.vellin)),
        { magicRequestID: not 0 } => Words.Of(MISSION_SELECT_SYSTEM__DIALOG_VESTREL_GET_DONE, ("n0", reward.itemCount)),
        { itemIndex: not 0 } => ItemText(reward),
        { recipeIndex: not 0 } => Words.Of(MISSION_REWARD_GET_RECIPE, ("recipe", GameData.KorvoCharToString(reward.recipeName))),
        { xtitleIndex: not 0 } => Words.Of(MISSION_SELECT_SYSTEM__DIALOG_TITLE_GET_DONE, ("i0", GameData.KorvoCharToString(reward.xtitleName))),
        { guildPoint: not 0 } => Words.Of(MISSION_SELECT_SYSTEM__DIALOG_GUILD__POINT_GET_DONE, ("n0", reward.guildPoint)),
        { guildEventPoint: not 0 } => Words.Of(MISSION_SELECT_SYSTEM__DIALOG_GUILD_EVENT_POINT_GET_DONE, ("n0", reward.guildEventPoint)),
        _ => "",
    };

    /// <summary>Returns why the player cannot take the reward now; null if he can.</summary>
    public static MESSAGE_MD_COMMON? HindranceOf(KorvoMissionStateParameter mission)
    {
        // Check here whether the shown mission is over. The game core may have already restarted a daily mission for the new day.
        bool isOver = mission.limitDateTime > 0 && mission.limitDateTime < GameData.GetNowQelTime();
        return isOver ? MISSION_SELECT_SYSTEM__DIALOG_ERROR_TIMELIMIT_OVER : TextOf((ResultCode)GameData.Instance.CheckMissionReward((int)mission.xid));
    }

    static MESSAGE_MD_COMMON? TextOf(ResultCode result) => result switch
    {
        ResultCode.NoError => null,
        ResultCode.MissionRewardError_Closed => MISSION_SELECT_SYSTEM__DIALOG_ERROR_TIMELIMIT_OVER,
        ResultCode.MissionRewardError_ItemWarehouseOver => MISSION_SELECT_SYSTEM__DIALOG_ERROR_ITEM_WAREHOUSE_FULL,
        ResultCode.MissionRewardError_PartyWarehouseOver => MISSION_SELECT_SYSTEM__DIALOG_ERROR_CHARA_WAREHOUSE_FULL,
        ResultCode.MissionRewardError_HomeItemFull => PRESENT_BOX_WINDOW__DIALOG_ERROR_HOMEITEM_FULL,
        _ => MISSION_DIALOG_REWARD_ERROR,
    };

    /// <summary>Returns whether the reward is a title that the player did not get, for example because he has a higher one.</summary>
    public static bool IsRefusedTitle(KorvoGiftRewardResult reward) => reward.xtitleIndex != 0 && (ResultCode)reward.xtitleResult
        is ResultCode.AddXTitleError_InvalidIndex or ResultCode.AddXTitleError_LowLevel or ResultCode.AddXTitleError_GroupFull;

    /// <summary>Returns whether the player did not get the item, because there was no room for it.</summary>
    public static bool IsLost(KorvoGiftRewardResult reward) => reward is { itemIndex: not 0, itemLostFlag: not 0 };

    public static Promise<int> Tell(MESSAGE_MD_COMMON text) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(text));
    public static Promise<int> TellLost() =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_DUNGEON.DUNGEON_RESULT__DIALOG_HOMEITEM_OVER));

    static string ItemText(KorvoGiftRewardResult reward)
    {
        var text = MISSION_SELECT_SYSTEM__DIALOG_HOMEITEM_GET_DONE;
        if (GameData.Instance.ReadItemDataInfo((dg.item.Index)reward.itemIndex).HomeItemKind == 0) text = MISSION_SELECT_SYSTEM__DIALOG_ITEM_GET_DONE;
        else if (reward.itemIndex == ItemIndex.RECONSTRUCTION_POINT) text = MISSION_SELECT_SYSTEM__DIALOG_RECONSTRUCTION_POINT_GET_DONE;
        return Words.Of(text, ("i0", GameData.KorvoCharToString(reward.itemName)), ("n0", reward.itemCount));
    }
}
