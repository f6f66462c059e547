using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    public xd.MissionGroup.DataInfo GetMissionGroupData(xd.MissionGroup.Index index) =>
        Read<xd.MissionGroup.DataInfo>(MsgV8.ReadMissionGroupDataInfo, callSite: 2323, (int)index);
    public xd.MissionItem.DataInfo GetMissionItemData(xd.MissionItem.Index index) =>
        Read<xd.MissionItem.DataInfo>(MsgV8.ReadMissionItemDataInfo, callSite: 2323, (int)index);
    public KorvoMissionStateString GetMissionStateString(int missionStateXid) =>
        Read<KorvoMissionStateString>(MsgV8.ReadMissionStateString, callSite: 2323, missionStateXid);
    public void ClearMissionNewFlag(int missionStateXid) => Send(MsgV8.ClearMissionStateNewIconFlag, callSite: 2323, missionStateXid);

    public KorvoRewardParameter GetMissionRewardItem(xd.MissionItem.Index index) =>
        Read<KorvoRewardParameter>(MsgV8.ReadMissionRewardEx, callSite: 2323, (int)index);
    public KorvoGiftRewardResult GetMissionRewardItemByXID(int missionStateXid) =>
        Read<KorvoGiftRewardResult>(MsgV8.ReadMissionRewardStateByXID, callSite: 2323, missionStateXid);

    /// <summary>Returns 0 if the player can receive the reward of a mission now; otherwise the error code of the reason.</summary>
    public int CheckMissionReward(int missionStateXid) => Send(MsgV8.CheckMissionReward, callSite: 2323, missionStateXid, GetNowQelTime());

    public int GiftMissionReward(int missionStateXid, out KorvoGiftRewardResult giftResult)
    {
        giftResult = new();
        var now = new KorvoMissionDateParameter { datetime = GetNowQelTime() };
        return Send(MsgV8.GiftMissionReward, callSite: 2323, new object[] { now, giftResult }, missionStateXid);
    }

    /// <summary>Returns the missions of all bingo cards, by their ids.</summary>
    public Dictionary<uint, KorvoMissionStateParameter> ReadBingoMissionStates()
    {
        var missions = ReadList<KorvoMissionStateParameter>(MsgV8.ReadMissionState, callSite: 5151, Const.GameData.MissionIndexMax,
            ReadMissionStateMode.Bingo, GetNowQelTime());
        return missions.ToDictionary(mission => mission.xid);
    }

    public List<KorvoMissionBingoState> ReadMissionBingoStates() =>
        [.. ReadList<KorvoMissionBingoState>(MsgV8.ReadMissionBingoState, callSite: 5353, Const.ArrayLimit.MissionBingoState)];

    /// <summary>Replaces a bingo card with the next one of its season, if the player has received all of its rewards.</summary>
    public void StepMissionBingo(uint group) => Send(MsgV8.StepMissionBingo, callSite: 5353, (int)group, GetNowQelTime());

    /// <summary>Saves which completed lines of a bingo card the player has seen.</summary>
    public void WriteMarkMissionBingoState(KorvoMissionBingoState card)
    {
        var mark = new KorvoMarkMissionBingoState();
        card.hitLineState.CopyTo(mark.hitLineState, 0);
        Send(MsgV8.WriteMarkMissionBingoState, callSite: 5354, mark, (int)card.groupIndex);
    }

    /// <summary>Gives a reward directly to the player, without a mission or a present.</summary>
    public KorvoGiftRewardResult GiftRewardByIndex(dg.reward.Index index) =>
        ReadOrFail<KorvoGiftRewardResult>(MsgV8.GiftRewardByIndex, callSite: 187, (int)index);
    public KorvoLoginBonusResult ReceiveLoginBonus() => Read<KorvoLoginBonusResult>(MsgV8.GiftLoginBonusGoods, callSite: 189);
    public int ReadLoginCounter() => Send(MsgV8.ReadLoginCounter, callSite: 19801);

    /// <summary>Returns the gifts of premium currency that the server still has to give. Despite its name, does not remove them.</summary>
    public List<KorvoBrennikGiftItem> ReadAndClearBrennikGiftItemForMagics() => ReadGifts(BrennikGift.Type.Magic);
    /// <summary>Returns the gifts of guild points that the server still has to give. Despite its name, does not remove them.</summary>
    public List<KorvoBrennikGiftItem> ReadAndClearBrennikGiftItemForGuildPoints() => ReadGifts(BrennikGift.Type.GuildPoint);

    /// <summary>Makes the game core forget a gift, after the server has given it to the player or has refused it for good.</summary>
    public void ClearBrennikGiftItem(KorvoBrennikGiftItem gift) => ReadGifts((BrennikGift.Type)gift.type, valueToRemove: gift.value);

    // Report actions of the player to the game core, which counts them for missions.
    public void MissionProgressLogin(bool addFriendDungeonPoint) =>
        Send(MsgV8.MissionProgress_Login, callSite: 2325, GetNowQelTime(), addFriendDungeonPoint ? 1 : 0);
    public void MissionProgressFriendApply() => Send(MsgV8.MissionProgress_FriendApply, callSite: 2326);
    public void MissionProgressGachaSingle() => Send(MsgV8.MissionProgress_Gacha, callSite: 2327, (int)Const.GachaMode.Single);
    public void MissionProgressGachaEleven() => Send(MsgV8.MissionProgress_Gacha, callSite: 2328, (int)Const.GachaMode.Eleven);
    public void MissionProgressWriteFriendCount(int cnt) => Send(MsgV8.MissionProgress_WriteFriendCount, callSite: 2329, cnt);
    public void MissionProgressWriteMaxFriendCount(int max) => Send(MsgV8.MissionProgress_WriteMaxFriendCount, callSite: 2330, max);
    public void MissionProgressFreeGacha() => Send(MsgV8.MissionProgress_FreeGacha, callSite: 2331);
    public void MissionProgressGuestApply() => Send(MsgV8.MissionProgress_GuestApply, callSite: 2323);
    public void MissionProgressProfileApply() => Send(MsgV8.MissionProgress_ProfileApply, callSite: 2332);
    public void MissionProgressPresentBox() => Send(MsgV8.MissionProgress_PresentBox, callSite: 2333);
    public void MissionProgressFriendCount() => Send(MsgV8.MissionProgress_FriendCount, callSite: 2334);
    public void MissionProgressAddChosenGuestCounter(int guestWorkCount) => Send(MsgV8.MissionProgress_AddChosenGuestCounter, callSite: 2335, guestWorkCount);
    public void MissionProgressAddDungeonChosenGuestCounter(dg.dungeon.Index dungeonIndex, int guestWorkCount) =>
        Send(MsgV8.MissionProgress_AddDungeonChosenGuestCounter, callSite: 2335, (int)dungeonIndex, guestWorkCount);

    /// <summary>Returns the gifts of a type that the server still has to give to the player.</summary>
    /// <param name="valueToRemove">The value of a gift to remove from the list first, because the server has given or refused it; 0 to remove none.</param>
    static List<KorvoBrennikGiftItem> ReadGifts(BrennikGift.Type type, uint valueToRemove = 0) =>
        [.. ReadList<KorvoBrennikGiftItem>(
            MsgV8.ReadAndClearBrennikGiftItem, callSite: 2335, Const.GameData.BrennikGiftItemMax, (int)type, (int)valueToRemove)];
}
